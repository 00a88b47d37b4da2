import { call, put } from 'typed-redux-saga';
import { setError } from '#/foundation/actions/error';
import { checkLocationPermission, getPosition } from '#/foundation/places/position';
import { setPositionFail, setPositionSuccess } from '../actions';

/** Keeps where the rider is; empty without the permission, which is never asked for here. */
export function* setPosition$() {
  try {
    const isAllowed = yield* call(checkLocationPermission);
    if (!isAllowed) {
      yield* put(setPositionSuccess(''));
      return;
    }
    const { latitude, longitude } = yield* call(getPosition);
    yield* put(setPositionSuccess(`${latitude};${longitude}`));
  } catch (error) {
    // A phone in a garage finds no position: nothing to report.
    yield* put(setError({ error, action: setPositionFail, reThrow: false }));
  }
}
