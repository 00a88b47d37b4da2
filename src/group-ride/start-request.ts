import { type AppDispatch, getState } from '#/foundation/store';
import { awaitAction } from '#/foundation/workflow/await-action';
import { addAppListener } from '#/foundation/workflow/listeners';
import {
  createReservation,
  createReservationFail,
  createReservationSuccess,
  getActiveRentalFail,
  getActiveRentalSuccess,
} from '#/rental/actions';
import { vehicleStarted } from './state';

const LISTING_LIMIT = 30_000;

/** Waits until the ride is in the rider's list, or there is no use in waiting longer. */
export const waitForListedRental = (dispatch: AppDispatch, rentalId: number, limit = LISTING_LIMIT) =>
  new Promise<void>((resolve) => {
    const finish = () => {
      clearTimeout(timer);
      stopListening();
      resolve();
    };
    const timer = setTimeout(finish, limit);
    const stopListening = dispatch(
      addAppListener({
        predicate: (action) =>
          getActiveRentalFail.match(action) ||
          (getActiveRentalSuccess.match(action) && action.payload.some(({ id }) => id === rentalId)),
        effect: finish,
      }),
    ) as unknown as () => void;
  });

type RentalRequest = Parameters<typeof createReservation>[0];

/** Begins the ride of a vehicle that waits in the group under this number. Done once the ride is listed. */
export async function requestGroupRental(dispatch: AppDispatch, number: number, request: RentalRequest) {
  const answers = {
    action: createReservation,
    success: createReservationSuccess,
    fail: createReservationFail,
  };
  try {
    const rental = await awaitAction(dispatch, answers, [{ ...request, insurancePromptViaAlert: true }]);
    if (rental?.id) {
      dispatch(vehicleStarted({ number, rentalId: rental.id }));
      await waitForListedRental(dispatch, rental.id);
    }
    return rental;
  } catch (error) {
    const hasTimedOut = error instanceof Error && error.message === 'timed out';
    // The progress is ended here, or the group would stay busy for good.
    if (hasTimedOut && getState().map.createReservation.inProgress) dispatch(createReservationFail());
    throw error;
  }
}
