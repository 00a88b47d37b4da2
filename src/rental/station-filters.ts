import { put } from 'typed-redux-saga';
import { clearAvailableStations, getAvailableStations } from '#/bookings/actions';
import { deepEqual } from '#/foundation/values';
import type { setBookingFilters } from './actions';

/** After a change of the place the map moves there and asks for the stations itself. */
export function* setBookingFilters$({
  payload: { filters, oldFilters },
}: ReturnType<typeof setBookingFilters>) {
  const place = filters.map?.place_name;
  if (!place || place === oldFilters?.map?.place_name) return yield* put(getAvailableStations(filters));
  // There the map would keep what was free at the time before, if it had been there already.
  const isSame =
    deepEqual(filters.calendar, oldFilters?.calendar) &&
    deepEqual(filters.additionalFilters, oldFilters?.additionalFilters);
  if (!isSame) yield* put(clearAvailableStations());
}

export function* clearBookingFilters$() {
  yield* put(clearAvailableStations());
}
