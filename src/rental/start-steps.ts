import { call, put, select } from 'typed-redux-saga';
import { getTermsAndConditionsByVehicleCode } from '#/backend/endpoints';
import { getTermsAndConditionsByVehicleSuccess, getTermsAndConditionsFail } from '#/foundation/actions/auth';
import { bodyOf } from '#/foundation/failure';
import type { Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { openCleanlinessRatingDialog } from './actions';
import { getActiveRental$ } from './active-rental';
import { selectSelectedVehicle, selectVehicleCategories } from './selectors';

// The steps that every start of a ride has in common, be it from a hold, at once or from a booking.

/** Asks for the terms of a scanned vehicle's branch, which the rider has not seen yet. */
export const getTermsAndConditionsByVehicleCode$ = failingWith(
  getTermsAndConditionsFail,
  function* ({ payload }: { payload: { vehicleCode: string } }) {
    const terms = bodyOf(yield* call(getTermsAndConditionsByVehicleCode, payload));
    yield* put(getTermsAndConditionsByVehicleSuccess(terms));
  },
);

const isListedActiveRental = ({ map }: RootState, { id, state }: Rental) =>
  (state === 'ACTIVE' || state === 'RESERVATION') &&
  map.allRentals.some((listed) => listed.id === id && listed.state === state);

/** Where the category asks for it, the rider says how clean the vehicle is. */
export function* checkCleanlinessRating$(rental: Rental) {
  const categories = yield* select(selectVehicleCategories);
  const categoryId = rental.vehicle?.categoryId ?? (yield* select(selectSelectedVehicle)).categoryId;
  const category = categories.find(({ id }) => id === categoryId);
  if (category?.appProperties?.requestCleanlinessRatingAtRentalStart !== true) return;

  if (!(yield* select(isListedActiveRental, rental))) {
    yield* call(getActiveRental$);
    if (!(yield* select(isListedActiveRental, rental))) return;
  }
  yield* put(openCleanlinessRatingDialog({ rentalId: rental.id }));
}
