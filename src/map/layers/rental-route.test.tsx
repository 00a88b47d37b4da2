import { configureStore } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { RootState } from '#/foundation/store';
import { looksAround, useRentalActiveRoute } from './rental-route';

jest.mock('#/foundation/places/position', () => ({ getDirectionAndDistance: jest.fn() }));

test('the way leads to where the vehicle was parked, though it is still chosen where the ride began', async () => {
  const at = (...coordinates: number[]) => ({ type: 'Point', coordinates });
  const state = {
    auth: { settings: { map: {} } },
    bookings: { activeRentalBooking: {} },
    docking: { selectedDockingStation: null, getDockingStations: { dockingStations: [] } },
    map: {
      branch: [],
      rental: { id: 1, state: 'ACTIVE', phaseState: 'PARKING', vehicle: { id: 10, position: at(17, 48) } },
      // The older sheets leave it so.
      selectedSharingVehicle: { id: 10, position: at(16, 48) },
      selectedBranch: {},
      chooseEndStationOperation: {},
      OCPIStations: { selectedPoint: null },
      isEnabledLocation: true,
    },
  };
  const store = configureStore({ reducer: () => state });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  await renderHook(useRentalActiveRoute, { wrapper });
  expect(getDirectionAndDistance).toHaveBeenCalledWith(
    expect.objectContaining({ position: at(17, 48) }),
    expect.anything(),
  );
  expect(looksAround(state as unknown as RootState)).toBe(false);
});
