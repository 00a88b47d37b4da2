import { useEffect } from 'react';
import { askingOnce, VehicleService } from '#/backend/queries';
import { FREE_FLOATING } from '#/foundation/constants';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Vehicle } from '#/foundation/records';
import type { AppDispatch } from '#/foundation/store';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import { openLinkedVehicle, setModeApp } from '#/rental/actions';
import { selectAllRentals, selectAppMode } from '#/rental/selectors';
import type { MapActions } from '../sheets';

type Link = ReturnType<typeof openLinkedVehicle>['payload'];

const { getVehicleByCode, getSelectedVehicle } = VehicleService.endpoints;

/** The linked vehicle as it is now, or nothing if the operator doesn't give it. */
async function findVehicle({ vehicleCode, vehicleId }: Link, dispatch: AppDispatch) {
  const options = { ...askingOnce, forceRefetch: true };
  const request = vehicleCode
    ? dispatch(getVehicleByCode.initiate({ code: vehicleCode, silentErrors: true }, options))
    : vehicleId && dispatch(getSelectedVehicle.initiate({ vehicleId }, options));
  if (!request) return;
  const { data, error }: { data?: Vehicle; error?: unknown } = await request;
  if (!vehicleCode) explainFailure(error);
  return data;
}

/** Opens the vehicle that a link names. Who rides isn't taken away from the ride. */
export function useVehicleDeepLinkWatcher({ openVehicle }: Pick<MapActions, 'openVehicle'>) {
  useEffect(() => {
    const stop = listenerMiddleware.startListening({
      actionCreator: openLinkedVehicle,
      effect: async ({ payload }, { dispatch, getState, pause, cancelActiveListeners }) => {
        // The latest link wins.
        cancelActiveListeners();
        const vehicle = await pause(findVehicle(payload, dispatch));
        const state = getState();
        if (!vehicle?.id || selectAllRentals(state).some((ride) => ride.state === 'ACTIVE')) return;
        if (selectAppMode(state) !== FREE_FLOATING) dispatch(setModeApp(FREE_FLOATING));
        openVehicle(vehicle);
      },
    });
    return () => stop({ cancelActive: true });
  }, [openVehicle]);
}
