import { put } from 'typed-redux-saga';
import { clearAvailableStations, getAvailableStations } from '#/bookings/actions';
import type { setBookingFilters } from './actions';

/** After a change of the place the map moves there and asks for the stations itself. */
export function* setBookingFilters$({
  payload: { filters, oldFilters },
}: ReturnType<typeof setBookingFilters>) {
  const place = filters.map?.place_name;
  if (!place || place === oldFilters?.map?.place_name) yield* put(getAvailableStations(filters));
}

export function* clearBookingFilters$() {
  yield* put(clearAvailableStations());
}
