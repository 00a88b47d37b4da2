/*
 * Checks the loading hook inside the running app, once with vehicle requests that fail and once
 * with an answer that is held back. A shared helper gives each test a fresh, signed-in app, a
 * wrapper around its store and the vehicles of its tenant.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { loadKnownVehicle } from '#/backend/queries';
import type { Vehicle } from '#/foundation/records';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../../sandbox/fleet/vehicles';
import { useVehiclePreviewLoading } from './loading';

const openPhone = async () => {
  // Comes before the app opens, so that the timers it starts are already the fake ones. Only
  // setImmediate stays real.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={app.store}>
      <BottomSheetStack>{children}</BottomSheetStack>
    </Provider>
  );
  return { ...app, wrapper, vehicles: vehiclesOf(app.operator.control.tenant()) };
};

test('a sheet that opens on a bad line shows the vehicle that is known, and an unknown one as missing', async () => {
  const { intercept, wrapper, vehicles } = await openPhone();
  const [known, unknown] = vehicles;
  // Mounts the hook, lets ten seconds pass and gives back its last result, which can still be read
  // after unmounting.
  const open = async (vehicleId?: number) => {
    const { result, unmount } = await renderHook(() => useVehiclePreviewLoading(vehicleId), { wrapper });
    await act(() => pass(10_000));
    await unmount();
    return result.current;
  };
  const shown = { isSheetLoading: false, hasFailed: false, isUnconfirmed: false };
  // This opening must come before the line goes bad: it loads the first vehicle, which the next
  // opening then still knows.
  expect(await open(known?.id)).toEqual(shown);
  intercept(async ({ url }) => (url.includes('/vehicles/') ? Response.json({}, { status: 503 }) : undefined));
  expect(await open(known?.id)).toEqual(shown);
  // Nothing was loaded for this vehicle, so the error counts as a failure. It isn't unconfirmed
  // either, as that needs a vehicle to show.
  expect(await open(unknown?.id)).toEqual({ ...shown, hasFailed: true });
});

test.each([
  ['confirms it', undefined, { hasFailed: false, isUnconfirmed: false }],
  ['has given it to somebody else', 404, { hasFailed: true }],
])('a tapped vehicle stands in its sheet at once, until the operator %s', async (_, status, then) => {
  const { store, intercept, wrapper, vehicles } = await openPhone();
  const [vehicle] = vehicles as unknown as Vehicle[];
  if (!vehicle) throw new Error('The town has no vehicle');
  // Keeps the promise's resolve within reach, so the vehicle request stays open until the test
  // answers it.
  let answer: (response?: Response) => void = () => {};
  const answered = new Promise<Response | undefined>((resolve) => {
    answer = resolve;
  });
  intercept(async ({ url }) => (url.includes('/vehicles/') ? answered : undefined));
  store.dispatch(loadKnownVehicle(vehicle));
  const { result } = await renderHook(() => useVehiclePreviewLoading(vehicle.id), { wrapper });
  // The vehicle is there but has no pricing options yet, so the sheet doesn't load, and yet the
  // vehicle is unconfirmed.
  expect(result.current).toEqual({ isSheetLoading: false, hasFailed: false, isUnconfirmed: true });
  // Without a status the promise resolves to undefined, which replaces no response, just as for
  // other requests. With 404 the hook has an error and still no pricing options, hence the
  // failure.
  answer(status ? Response.json({}, { status }) : undefined);
  await act(() => pass(1000));
  expect(result.current).toMatchObject(then);
});
