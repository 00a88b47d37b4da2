import { call, select } from 'typed-redux-saga';
import { isFailure, isUnanswered, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Rental } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { noteLock, rentalOperation } from './actions';
import { forgetEndedRide$ } from './active-rental';
import { askInRide } from './ask-in-ride';
import { lookUpRentals$ } from './change-rides';
import { lockKeyOf } from './ride-records';
import { allows } from './selected-vehicle-category';
import { selectAllRentals, selectVehicleCategories } from './selectors';

// The phone closes a vehicle's own lock before it tells the operator of a park or an end. If that never arrives,
// the ride goes on with a closed vehicle.

/** The ride whose end got no answer. Whether its vehicle is still the rider's, only the operator can say. */
let uncertainEnd: number | null = null;

export function noteFailedEnd(rentalId: number, error: unknown) {
  if (isFailure(error) && isUnanswered(error)) uncertainEnd = rentalId;
}

/** Before a vehicle opens: fails when an end of its ride got lost, and the operator doesn't list it as running. */
export function* makeSureItGoesOn$(rentalId: number) {
  if (uncertainEnd !== rentalId) return;
  const listed = yield* lookUpRentals$();
  if (!listed) throw toFailure('No answer in time');
  uncertainEnd = null;
  if (listed.some(({ id }) => id === rentalId)) return;
  yield* call(forgetEndedRide$, rentalId);
  throw new Error('The ride has ended meanwhile');
}

/**
 * The phone couldn't open the vehicle, and to the operator it isn't parked. Where it may be, parking comes next: to drive
 * on then opens it by either of them, and who rides it without Bluetooth can park it all the same.
 */
export function offerParking(rental: Rental, error: unknown) {
  const category = selectVehicleCategories(getState()).find(({ id }) => id === rental.vehicle?.categoryId);
  const isRefused = isFailure(error) && !isUnanswered(error);
  if (isRefused && allows(category, 'PARK')) dispatch(noteLock({ key: lockKeyOf(rental), isOpen: true }));
}

/**
 * Lets the rider open the vehicle again. To drive on opens it first, and needs no operator for that. Who has just tried
 * that knows already why it failed.
 */
export function* offerUnlocking$(rentalId: number, error: unknown, isSecondTry: boolean) {
  const rides = yield* select(selectAllRentals);
  if (!rides.some(({ id }) => id === rentalId)) return;
  const isLineDead = isFailure(error) && error.status === null;
  if (!isLineDead && !isSecondTry) explainFailure(error);
  const reason = isLineDead ? [strings('Alert.slowInternetConnectionMessage')] : [];
  askInRide(rentalId, {
    title: isLineDead ? strings('Alert.slowInternetConnectionTitle') : '',
    message: [...reason, strings('Bluetooth.lockedInRide')].join('\n'),
    buttons: [
      { text: strings('Alert.ok') },
      {
        text: strings('Bluetooth.unlock'),
        onPress: () => dispatch(rentalOperation({ rentalId, state: 'DRIVE' })),
      },
    ],
  });
}
