import { configureStore } from '@reduxjs/toolkit';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { Rental } from '#/foundation/records';
import { connectStore } from '#/foundation/store';
import { ReturnInfo } from './return-info';

jest.mock('#/foundation/places/position', () => ({ getDirectionAndDistance: jest.fn() }));
jest.mock('#/bookings/parts/pick-up-return-info-card', () => ({ PickUpReturnInfoCard: () => null }));

test('the way back to the station gives way to that to a charger, and comes again afterwards', async () => {
  jest.useFakeTimers();
  const at = (...coordinates: number[]) => ({ type: 'Point', coordinates });
  const ride = { id: 1, state: 'ACTIVE', phaseState: 'DRIVING', vehicle: { id: 10, position: at(16, 48) } };
  const start = {
    auth: { settings: { rental: { rentalsWithEndStations: { minDistanceEndStation: 500 } } } },
    bookings: { activeRentalBooking: { booking: { endBranchId: 12 } } },
    docking: { selectedDockingStation: null },
    map: {
      branch: [{ id: 12, position: at(17, 48) }],
      rental: ride,
      selectedSharingVehicle: {},
      selectedBranch: {},
      chooseEndStationOperation: {},
      OCPIStations: { selectedPoint: null as object | null },
    },
  };
  const store = configureStore({
    reducer: (state = start, { type, charger }: { type: string; charger?: object | null }) =>
      type === 'select'
        ? { ...state, map: { ...state.map, OCPIStations: { selectedPoint: charger ?? null } } }
        : state,
  });
  connectStore(store as never);
  await render(
    <Provider store={store}>
      <ReturnInfo rental={ride as Rental} />
    </Provider>,
  );
  const asked = async (charger: object | null) => {
    await act(async () => void store.dispatch({ type: 'select', charger }));
    jest.mocked(getDirectionAndDistance).mockClear();
    await act(async () => void jest.advanceTimersByTime(10_000));
    return jest.mocked(getDirectionAndDistance).mock.calls.length > 0;
  };
  expect([await asked(null), await asked({ id: 5 }), await asked(null)]).toEqual([true, false, true]);
});
