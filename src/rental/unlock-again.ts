import { call, select, spawn, take } from 'typed-redux-saga';
import { logoutUser } from '#/foundation/actions/auth';
import { isFailure, isUnanswered, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { dispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { rentalOperation } from './actions';
import { forgetEndedRide$ } from './active-rental';
import { lookUpRentals$ } from './change-rides';
import { selectAllRentals } from './selectors';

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

/** Lets the rider open the vehicle again. To drive on opens it first, and needs no operator for that. */
export function* offerUnlocking$(rentalId: number, error: unknown) {
  const rides = yield* select(selectAllRentals);
  if (!rides.some(({ id }) => id === rentalId)) return;
  const isLineDead = isFailure(error) && error.status === null;
  if (!isLineDead) explainFailure(error);
  const reason = isLineDead ? [strings('Alert.slowInternetConnectionMessage')] : [];
  const takeBack = showAlert({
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
  yield* spawn(function* () {
    yield* take(logoutUser);
    takeBack();
  });
}
