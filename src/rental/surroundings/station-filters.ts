import { delay, put, select } from 'typed-redux-saga';
import { clearAvailableStations, getAvailableStations } from '#/bookings/actions';
import { doesContainViewport } from '#/foundation/places/geometry';
import type { RootState } from '#/foundation/store';
import { deepEqual } from '#/foundation/values';
import type { setBookingFilters } from '../actions';

/** Milliseconds after which the map has come to the place. */
const ARRIVAL = 3000;

/**
 * Applies the filters for stations. After a change of the place, the map moves there and asks for the stations
 * itself.
 */
export function* setBookingFilters$({
  payload: { filters, oldFilters },
}: ReturnType<typeof setBookingFilters>) {
  const place = filters.map?.place_name;
  if (!place || place === oldFilters?.map?.place_name) return yield* put(getAvailableStations(filters));
  // A map that is already at the place doesn't ask again, and would keep what was free at the time before.
  const isSame =
    deepEqual(filters.calendar, oldFilters?.calendar) &&
    deepEqual(filters.additionalFilters, oldFilters?.additionalFilters);
  if (isSame) return;
  yield* put(clearAvailableStations());
  yield* delay(ARRIVAL);
  // A map that showed the place before hasn't moved, and every station would look free.
  const { map, bookings } = yield* select((state: RootState) => state);
  const { inProgress, lastFetchedArea } = bookings.availableStations;
  if (!inProgress && !doesContainViewport(map.regionInfo.viewport, lastFetchedArea))
    yield* put(getAvailableStations(map.bookingFilters));
}

export function* clearBookingFilters$() {
  yield* put(clearAvailableStations());
}
