/*
 * Checks that `ReturnInfo` stops asking for the way to the return station while the rider has
 * something else selected, and starts again afterwards. A small store stands in for the app's, and
 * the mocked distance function serves as the probe: calls within ten seconds of fake time mean
 * that the way is being followed.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { Rental } from '#/foundation/records';
import { connectStore } from '#/foundation/store';
import { ReturnInfo } from './return-info';

// Jest lifts these mocks above the imports, so `ReturnInfo` already gets the mocked modules.
jest.mock('#/foundation/places/position', () => ({ getDirectionAndDistance: jest.fn() }));
jest.mock('#/bookings/parts/pick-up-return-info-card', () => ({ PickUpReturnInfoCard: () => null }));

test('the way back to the station gives way to what the rider looks for, and comes again afterwards', async () => {
  jest.useFakeTimers();
  const at = (...coordinates: number[]) => ({ type: 'Point', coordinates });
  const ride = {
    id: 1,
    bookingId: 7,
    state: 'ACTIVE',
    phaseState: 'DRIVING',
    vehicle: { id: 10, position: at(16, 48) },
  };
  // Vehicle and branch lie one degree of longitude apart, some 74 km at this latitude, so the ride
  // is far from its end.
  const start = {
    auth: { settings: { rental: { rentalsWithEndStations: { minDistanceEndStation: 500 } } } },
    bookings: { activeRentalBooking: { booking: { id: 7, endBranchId: 12 } } },
    docking: { selectedDockingStation: null },
    map: {
      branch: [{ id: 12, position: at(17, 48) }],
      rental: ride,
      selectedSharingVehicle: {},
      selectedBranch: {},
      chooseEndStationOperation: {},
      OCPIStations: { selectedPoint: null },
    },
  };
  const store = configureStore({
    // The state is built from `start` and the action alone, without the previous state. A choice
    // thus replaces the one before it, and an empty action clears them.
    reducer: (_, { docking, map }: { type: string; docking?: object; map?: object }) => ({
      ...start,
      docking: { ...start.docking, ...docking },
      map: { ...start.map, ...map },
    }),
  });
  connectStore(store as never);
  await render(
    <Provider store={store}>
      <ReturnInfo rental={ride as Rental} />
    </Provider>,
  );
  const asked = async (chosen: object) => {
    await act(async () => void store.dispatch({ type: 'choose', ...chosen }));
    // Cleared after the choice has been rendered, so calls that the change itself caused don't
    // count, just those of the following ten seconds.
    jest.mocked(getDirectionAndDistance).mockClear();
    await act(async () => void jest.advanceTimersByTime(10_000));
    return jest.mocked(getDirectionAndDistance).mock.calls.length > 0;
  };
  expect(await asked({})).toBe(true);
  expect(await asked({ map: { OCPIStations: { selectedPoint: { id: 5 } } } })).toBe(false);
  expect(await asked({ docking: { selectedDockingStation: { id: 6 } } })).toBe(false);
  expect(await asked({ map: { navigateToStart: true } })).toBe(false);
  // Without this last step, a component that stopped for good would pass too.
  expect(await asked({})).toBe(true);
});
