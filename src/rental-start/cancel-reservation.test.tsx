/*
 * Holds back the phone's position while a cancellation waits for it, changes the ride's state
 * meanwhile, and then lets the position arrive. A ride that is still a reservation must get the
 * cancellation sheet, and one that has become active must get none.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import type { RentalState } from '#/foundation/records';
import { useSheetStackContext } from '#/map/sheets';
import { type DevicePosition, getCurrentPosition } from '#/platform/location';
import { getActiveRentalSuccess } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { useCancelReservation } from './cancel-reservation';

// By default the position can't be found; the test replaces that for a single call.
jest.mock('#/platform/location', () => ({
  ...jest.requireActual('#/platform/location'),
  getCurrentPosition: jest.fn(async () => Promise.reject(new Error('In a garage'))),
}));

test.each<[RentalState, string | undefined]>([
  ['RESERVATION', 'CancelReservation'],
  ['ACTIVE', undefined],
])('once the phone has found its place, a vehicle that is %s by then opens %s', async (state, sheet) => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  app.operator.control.setSetting('rental', { cancelReservationFeedback: true });
  await app.start();
  await app.signIn('holding');
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={app.store}>
      <BottomSheetStack>{children}</BottomSheetStack>
    </Provider>
  );
  // The hook and the name of the topmost sheet are read together, since both must be right at the
  // end.
  const { result } = await renderHook(
    () => ({ ...useCancelReservation(), open: useSheetStackContext().state?.routes.at(-1)?.name }),
    { wrapper },
  );
  await act(() => pass(100));

  let find: (place: DevicePosition) => void = () => {};
  // Stays pending until find is called, which leaves time to change the ride in between.
  const found = new Promise<DevicePosition>((resolve) => {
    find = resolve;
  });
  jest.mocked(getCurrentPosition).mockReturnValueOnce(found);
  // The cancellation isn't awaited: it can't end before find is called further down.
  await act(async () => void result.current.cancel());
  expect(result.current.isLocating).toBe(true);
  // The same rides with only the state replaced, so the id that the cancellation looks for is
  // still there.
  const rides = app.state().map.allRentals.map((rental) => ({ ...rental, state }));
  await act(async () => void app.dispatch(getActiveRentalSuccess(rides)));
  await act(async () => find({ latitude: 0, longitude: 0 } as DevicePosition));
  expect(result.current).toMatchObject({ isLocating: false, open: sheet });
});
