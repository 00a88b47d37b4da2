import { dispatch } from '#/foundation/store';
import { addAppListener } from '#/foundation/workflow/listeners';
import { type AlertRequest, showAlert } from '#/platform/alert';

/**
 * Asks the rider something about a ride. The question closes with the ride, whoever ends that, and when its rider signs
 * out: it must not lie over the bill, nor wait for the next rider.
 */
export function askInRide(rentalId: number, question: AlertRequest) {
  const takeBack = showAlert(question);
  const stop = dispatch(
    addAppListener({
      predicate: (_, { map }) =>
        !map.allRentals.some(({ id, state }) => id === rentalId && state === 'ACTIVE'),
      effect: () => {
        stop();
        takeBack();
      },
    }),
  ) as unknown as () => void;
}
