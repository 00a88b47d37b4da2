import { useEffect } from 'react';
import { RentalService } from '#/backend/queries';
import { listenerMiddleware } from '#/foundation/listeners';
import { getActiveRentalSuccess, pickUpVehicleSuccess } from '#/rental/actions';
import { useSheetNavigation } from './context';

const { upsertQueryEntries } = RentalService.util;
const { startListening } = listenerMiddleware;

/** Hands what the map learns of the rider's holds and rides to the sheets, which read it from cached queries. */
export function useRentalsSync() {
  const { dismiss } = useSheetNavigation();

  useEffect(
    () =>
      startListening({
        actionCreator: getActiveRentalSuccess,
        effect: ({ payload }, { dispatch }) => {
          const rentals = payload ?? [];
          // A ride may go on beside a hold that has ended; its sheet can't be closed by hand.
          if (!rentals.some(({ state }) => state === 'RESERVATION')) dismiss('ActiveReservation');
          const running = rentals.filter(({ state }) => state === 'ACTIVE');
          // At one go and without a request's marks: where nothing is new, nothing is drawn.
          dispatch(
            upsertQueryEntries([
              { endpointName: 'getActiveRentals', arg: undefined, value: running },
              { endpointName: 'getActiveReservations', arg: undefined, value: rentals },
            ]),
          );
        },
      }),
    [dismiss],
  );

  useEffect(
    () =>
      startListening({
        actionCreator: pickUpVehicleSuccess,
        effect: ({ payload: { rental } }, { dispatch, getState }) => {
          if (!rental) return;
          const { data: known = [] } = RentalService.endpoints.getActiveRentals.select()(getState());
          // Without the others, their rides would seem to have ended until the next list comes.
          const others = known.filter(({ id }) => id !== rental.id);
          const value = [rental, ...others];
          dispatch(upsertQueryEntries([{ endpointName: 'getActiveRentals', arg: undefined, value }]));
        },
      }),
    [],
  );
}
