import { useEffect } from 'react';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import { getActiveRentalSuccess } from '#/rental/actions';
import { useSheetNavigation } from './context';

/** The sheet of a hold closes with it. Nobody can close it by hand. */
export function useRentalsSync() {
  const { dismiss } = useSheetNavigation();
  useEffect(
    () =>
      listenerMiddleware.startListening({
        actionCreator: getActiveRentalSuccess,
        effect: ({ payload }) => {
          // A ride may go on beside a hold that has ended.
          if (!payload?.some(({ state }) => state === 'RESERVATION')) dismiss('ActiveReservation');
        },
      }),
    [dismiss],
  );
}
