import type { Action } from '@reduxjs/toolkit';
import { call, put, select } from 'typed-redux-saga';
import { selectTenantFeatures } from '#/backend/auth/selectors';
import {
  cancelBookingApi,
  getApprovedBookingVehicleApi,
  getAvailableCategoriesApi,
  getAvailableStationsApi,
  getBookingByIdApi,
  getCanceledBookingVehicleApi,
  getRentalAdditionsApi,
  getRentalsApi,
} from '#/backend/endpoints';
import { getBookingFlowVariant, isFeatureEnabled, TenantFeatures } from '#/backend/features';
import { getFilterIdsForQueryString, unasked } from '#/backend/network';
import { setError } from '#/foundation/actions/error';
import { getActivebookingVehicleSuccess, getActiveRental, setBookingFilters } from '#/foundation/actions/map';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { toEpochMs } from '#/foundation/dates/time-spans';
import { bodyOf, listOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { addBufferToViewPortSize, doesContainViewport } from '#/foundation/places/geometry';
import type { Booking, Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import * as bookings from './actions';
import { BookingStates } from './booking-enums';
import { isCalendarFilterExpired } from './calendar-filter';
import { changeBooking } from './lost-answer';

const startOf = ({ startTime }: Booking) => toEpochMs(startTime) ?? 0;

/** The bookings with the records of their additions, which they name only by code. */
function* withAdditions$(listed: Booking[]) {
  const known = (yield* call(getRentalAdditionsApi)).data || [];
  return listed.map(
    (booking): bookings.ListedBooking => ({
      ...booking,
      additions: booking.additions?.flatMap((code) => known.find((addition) => addition.code === code) ?? []),
    }),
  );
}

const getApprovedBookings$ = failingWith(bookings.getBookingsFail, function* () {
  // Riders hear of a failure only on the screen of their trips: the map and the end of a ride ask for this list,
  // too.
  const options = NavigationService.isOpen('Bookings') ? {} : unasked;
  const upcoming = (yield* call(getApprovedBookingVehicleApi, options)).data || [];
  const sorted = [...upcoming].sort((a, b) => startOf(a) - startOf(b));
  yield* put(bookings.getBookingsSuccess(yield* call(withAdditions$, sorted)));
  yield* call(getDetailedActiveBooking$);
});

/** Loads the next booking by itself: only so does it come with the vehicle that stands ready. */
const getDetailedActiveBooking$ = failingWith(bookings.getDetailedActiveBookingFail, function* () {
  const [next] = yield* select(({ bookings }: RootState) => bookings.getBookings.bookings);
  if (!next) return;
  yield* put(
    bookings.getDetailedActiveBookingSuccess(bodyOf(yield* call(getBookingByIdApi, next.id, unasked))),
  );
});

const getBookingById$ = failingWith(
  bookings.getBookingByIdFail,
  function* ({ payload }: ReturnType<typeof bookings.getBookingById>) {
    yield* put(bookings.getBookingByIdSuccess(bodyOf(yield* call(getBookingByIdApi, payload.bookingId))));
  },
);

/**
 * Loads the next page that brings something new. Trips that were added meanwhile move the others on, and a page
 * with nothing but known trips would keep the list from ever asking for more.
 */
function* nextPage$<Trip extends { id: number }>(
  ask: (asked: { page: number }) => Promise<{ data?: Trip[] }>,
  listed: readonly { id: number }[],
  { page }: { page: number },
) {
  const known = new Set(listed.map(({ id }) => id));
  let before: Trip | undefined;
  for (let at = page; ; at++) {
    const trips = (yield* call(ask, { page: at })).data || [];
    const isMoved = page > 0 && trips.some(({ id }) => known.has(id));
    // Some backends answer with the last page again when asked for more pages than there are.
    const isLast = trips[0]?.id === before?.id;
    if (!isMoved || isLast || trips.some(({ id }) => !known.has(id))) {
      return { trips, isMoved: isMoved || at > page };
    }
    [before] = trips;
  }
}

const getCanceledBookings$ = failingWith(
  bookings.getCanceledBookingsFail,
  function* ({ payload }: ReturnType<typeof bookings.getCanceledBookings>) {
    const { canceledBookings } = yield* select(({ bookings }: RootState) => bookings.getCanceledBookings);
    const { trips } = yield* nextPage$(getCanceledBookingVehicleApi, canceledBookings, payload);
    yield* put(bookings.getCanceledBookingsSuccess(yield* call(withAdditions$, trips)));
  },
);

const getEndedRides = ({ page }: { page: number }) =>
  getRentalsApi({ page, size: 5, state: ['ENDED', 'ENDED_NO_MOVEMENT'] });

/** The rides from the top of the list down to the first one that is listed already. */
function* ridesSince$(listed: readonly { id: number }[]) {
  const known = new Set(listed.map(({ id }) => id));
  const latest: Rental[] = [];
  for (let page = 0; ; page++) {
    const rides = (yield* call(getEndedRides, { page })).data || [];
    latest.push(...rides);
    if (!rides.length || rides.some(({ id }) => known.has(id))) return latest;
  }
}

const getRentalHistory$ = failingWith(
  bookings.getRentalHistoryFail,
  function* ({ payload }: ReturnType<typeof bookings.getRentalHistory>) {
    const { rentals } = yield* select(({ bookings }: RootState) => bookings.getRentals);
    const { trips, isMoved } = yield* nextPage$(getEndedRides, rentals, payload);
    const latest = isMoved ? yield* call(ridesSince$, rentals) : [];
    yield* put(bookings.getRentalHistorySuccess([...latest, ...trips]));
  },
);

const cancel = ({ bookingId, silentErrors }: bookings.Cancellation) =>
  changeBooking(bookingId, {
    wish: BookingStates.CANCELED,
    send: async (options) => (await cancelBookingApi({ bookingId }, options)).data,
    async find() {
      const { data } = await getBookingByIdApi(bookingId, { silentErrors: true });
      return data?.state === BookingStates.CANCELED ? data : undefined;
    },
    tell: silentErrors ? () => {} : undefined,
  });

function* cancelBooking$({ payload }: ReturnType<typeof bookings.cancelBooking>) {
  const { bookingId, resetCanceledBookingsPage } = payload;
  const features = yield* select(selectTenantFeatures);
  const flow = getBookingFlowVariant(isFeatureEnabled(TenantFeatures.NEW_BOOKING_FLOW, features));
  try {
    yield* put(bookings.cancelBookingSuccess(yield* call(cancel, payload)));
    analytics.track(AnalyticsEvent.BookingCancelled, { bookingId, flow });
    yield* put(bookings.clearBookings());
    yield* put(bookings.clearCanceledBookings());
    yield* put(bookings.getBookings());
    yield* put(getActiveRental());
    yield* put(bookings.getCanceledBookings({ page: 0 }));
    resetCanceledBookingsPage?.();
    const active = yield* select(({ map }: RootState) => map.activeBooking.booking);
    if (active?.id === bookingId) yield* put(getActivebookingVehicleSuccess(null));
  } catch (error) {
    analytics.track(AnalyticsEvent.BookingCancelFailed, { bookingId, flow });
    yield* put(setError({ error, action: bookings.cancelBookingFail }));
  }
}

const getAvailableCategories$ = failingWith(
  bookings.getAvailableCategoriesFail,
  function* ({ payload }: ReturnType<typeof bookings.getAvailableCategories>) {
    const categories = listOf(yield* call(getAvailableCategoriesApi, payload));
    yield* put(bookings.getAvailableCategoriesSuccess(categories));
  },
);

const toUtc = (time: string) => new Date(time).toISOString();

/** Looks around the map for stations that can lend what the rider has filtered for. */
const getAvailableStations$ = failingWith(
  bookings.getAvailableStationsFail,
  function* ({ payload: filters }: ReturnType<typeof bookings.getAvailableStations>) {
    const { calendar = {}, additionalFilters = [] } = filters;
    if (isCalendarFilterExpired(calendar)) {
      // The changed filters lead back here, without the time.
      yield* put(setBookingFilters({ filters: { ...filters, calendar: {} }, oldFilters: filters }));
      return;
    }
    const { startTime, endTime } = calendar;
    if (!startTime && !endTime && !additionalFilters.length) {
      yield* put(bookings.clearAvailableStations());
      return;
    }
    const lastFetchedArea = yield* select(({ map }: RootState) => map.regionInfo.viewport);
    const answer = yield* call(getAvailableStationsApi, {
      ...(startTime && endTime && { startTime: toUtc(startTime), endTime: toUtc(endTime) }),
      ...getFilterIdsForQueryString(additionalFilters),
      ...addBufferToViewPortSize(lastFetchedArea),
    });
    yield* put(bookings.getAvailableStationsSuccess({ data: listOf(answer), lastFetchedArea }));
    // While a search runs, the map asks for nothing more, wherever the rider moves it.
    const { regionInfo, bookingFilters } = yield* select(({ map }: RootState) => map);
    const { viewport } = regionInfo;
    if (viewport !== lastFetchedArea && !doesContainViewport(viewport, lastFetchedArea))
      yield* put(bookings.getAvailableStations(bookingFilters));
  },
);

interface Trigger {
  type: string;
}
/** Loads a list until it is cleared: what arrives after that would stand in the next one. */
const watchList = (get: Trigger, clear: Trigger, load$: (action: never) => Generator) =>
  watch('latest', [get.type, clear.type], function* (action: Action) {
    if (action.type === get.type) yield* call(load$, action as never);
  });

export const bookingsRoot$ = endedByLogout(function* () {
  yield* watch('latest', bookings.getBookings, getApprovedBookings$);
  // Cancelling runs once: a second tap would be refused, as if nothing had been cancelled.
  yield* watch('first', bookings.cancelBooking, cancelBooking$);
  yield* watchList(bookings.getRentalHistory, bookings.clearRentalHistory, getRentalHistory$);
  yield* watchList(bookings.getCanceledBookings, bookings.clearCanceledBookings, getCanceledBookings$);
  yield* watchList(bookings.getAvailableStations, bookings.clearAvailableStations, getAvailableStations$);
  yield* watch('latest', bookings.getAvailableCategories, getAvailableCategories$);
  yield* watch('every', bookings.getBookingById, getBookingById$);
});
