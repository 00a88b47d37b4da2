import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { checkLocationPermissionMap } from '#/foundation/actions/map';
import type { Vehicle, VehicleCategory } from '#/foundation/records';
import { setUserPosition } from '#/foundation/state/home';
import { buildNearbyVehicles, listVehicleTypes } from '#/map/nearby/entries';
import { RETRY, useNearbyVehicles } from '#/map/nearby/vehicles';
import { setRegionInfo } from '#/rental/actions';
import { center, openApp, pass, uninstallApp } from '#tests/app';

const here = { latitude: 50, longitude: 10 };
const at = (id: number, coordinates: unknown[], more = {}) =>
  ({ id, categoryId: 1, position: { coordinates }, ...more }) as unknown as Vehicle;

test('vehicles are named as the rider reads them, nearest first, and those without a place are left out', () => {
  const categories = [
    { id: 1, name: 'Bikes', appProperties: { type: 'BIKE', name: 'City bike' } },
    { id: 2, name: 'Cars', sharedProperties: { imageUrl: 'car.png' } },
    { id: 3, name: 'More bikes', appProperties: { type: 'BIKE' } },
  ] as VehicleCategory[];
  const vehicles = [
    at(1, [10, 50.01]),
    at(2, ['10', '50'], { categoryId: 2, code: 'C2', stateOfCharge: 0 }),
    at(3, [10]),
    at(4, [10, 'north']),
    at(5, [10, 50.001], { categoryId: 9, name: 'Blue one', licensePlate: 'F 5', code: 'C5' }),
  ];
  const listed = buildNearbyVehicles(here, vehicles, categories);
  expect(
    listed.map(({ name, identifier, type, imageUrl, stateOfCharge, distanceFormatted }) =>
      [name, identifier, type, imageUrl, stateOfCharge, distanceFormatted].join('|'),
    ),
  ).toEqual(['Cars|C2||car.png|0|0 m', 'Blue one|F 5||||111 m', 'City bike|1|BIKE|||1.1 km']);
  expect(listVehicleTypes(categories)).toEqual(['BIKE']);
});

test('a list that fails says so and comes back by itself; what was there stays', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.signIn();
  const [longitude, latitude] = center;
  app.dispatch(checkLocationPermissionMap(true));
  app.dispatch(setUserPosition({ latitude, longitude }));
  app.dispatch(setRegionInfo({ latitude, longitude, rad: 2 }));
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={app.store}>{children}</Provider>;

  const fail = () => app.operator.control.fail({ path: '/vehicles', status: 503 });
  fail();
  const { result } = await renderHook(() => useNearbyVehicles(null), { wrapper });
  await act(() => pass(100));
  expect(result.current).toMatchObject({ isError: true, isLoading: false, vehicles: [] });

  await act(() => pass(RETRY));
  expect(result.current).toMatchObject({ isError: false, isLoading: false });
  const shown = result.current.vehicles;
  expect(shown.length).toBeGreaterThan(0);

  fail();
  await act(async () => {
    app.dispatch(setRegionInfo({ latitude: latitude + 0.01, longitude, rad: 2 }));
    await pass(100);
  });
  expect(result.current).toMatchObject({ isError: true, vehicles: shown });
});
