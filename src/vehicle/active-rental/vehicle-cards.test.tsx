/*
 * Checks that a 404 for the vehicle cards leads to one request in all and to no alert.
 */
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { forgetAlerts, openAlert } from '#/platform/alert';
import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { ActiveRentalVehicleCards } from './vehicle-cards';

test('at an operator without vehicle cards, the ride shows none and says nothing', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const { store, start, operator } = await openSignedIn(undefined, 'riding');
  // More failures are in store than the one request that is expected, so a retry would meet a 404
  // as well and show up in the count below.
  operator.control.fail({ path: '/vehicle-cards', status: 404, times: 9 });
  await start();
  await pass(5000);
  // Drops alerts from the app's start, so that the last check sees what came after it.
  forgetAlerts();
  await render(
    <Provider store={store}>
      <BottomSheetStack>
        <ActiveRentalVehicleCards />
      </BottomSheetStack>
    </Provider>,
  );
  await act(() => pass(5000));
  expect(operator.control.received('GET /vehicle-cards')).toHaveLength(1);
  expect(openAlert()).toBeNull();
});
