import { createReducer, isDraft, original } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { Errors } from '#/foundation/failure';
import type { AvailableCategory, AvailableStation, Booking, Rental, Viewport } from '#/foundation/records';
import { idle, type RequestState, trackRequest } from '#/foundation/state/slice';
import * as bookings from './actions';

declare module '#/foundation/store' {
  interface RootState {
    bookings: BookingsState;
  }
}

interface BookingsState {
  /** The upcoming bookings, earliest first. */
  getBookings: { bookings: bookings.ListedBooking[]; errors: Errors; inProgressBookings: boolean };
  /** The booking behind the current ride. */
  activeRentalBooking: { booking: Booking | null; errors: Errors; inProgressActiveBooking: boolean };
  /** The earliest upcoming booking, with the vehicle that stands ready. */
  detailedActiveBooking: RequestState<'booking', Booking | null>;
  /** The cancelled and expired bookings, page after page, as the rider scrolls. */
  getCanceledBookings: {
    canceledBookings: bookings.ListedBooking[];
    errors: Errors;
    inProgressCanceledBookings: boolean;
  };
  /** The past rides, page after page. */
  getRentals: RequestState<'rentals', Rental[]>;
  /** The rider is told of `errors` for as long as they are there. */
  cancelBooking: { errors?: Errors; inProgressCancelBooking: boolean };
  availableCategories: RequestState<'categories', AvailableCategory[]>;
  /** The stations for the filters. The area is what the map showed; all zeros while nothing was fetched. */
  availableStations: RequestState<'stations', AvailableStation[]> & { lastFetchedArea: Viewport };
  /** The legacy booking dialog's button to the next step can't be pressed. */
  disabledButton: boolean;
}

const nowhere: Viewport = { ne: [0, 0], sw: [0, 0] };

const initial: BookingsState = {
  getBookings: { bookings: [], errors: {}, inProgressBookings: false },
  activeRentalBooking: { booking: null, errors: {}, inProgressActiveBooking: false },
  detailedActiveBooking: idle('booking', null),
  getCanceledBookings: { canceledBookings: [], errors: {}, inProgressCanceledBookings: false },
  getRentals: idle('rentals', []),
  cancelBooking: { inProgressCancelBooking: false },
  availableCategories: idle('categories', []),
  availableStations: { ...idle('stations', []), lastFetchedArea: nowhere },
  disabledButton: false,
};

/**
 * Adds a page to a list. Each trip that is added meanwhile moves the others towards the next page, where they come
 * once more. The list stays the same one while a page brings nothing new.
 */
function append<Name extends string, Trip extends { id: number }>(
  list: { [name in Name]: Trip[] },
  name: Name,
  page: readonly Trip[] = [],
  isNewer: (trip: Trip, than: Trip) => boolean = () => false,
) {
  // The list is taken out of its draft: a draft of thousands of rides would make a copy of each.
  const kept = (isDraft(list) ? original(list as object) : list) as typeof list;
  const [first] = kept[name];
  const known = new Set(kept[name].map(({ id }) => id));
  const added = page.filter(({ id }) => !known.has(id));
  const newer = first ? added.filter((trip) => isNewer(trip, first)) : [];
  const older = added.filter((trip) => !newer.includes(trip));
  if (!added.length) return;
  // A frozen list isn't searched for drafts: with thousands of rides each page would make the rider's finger wait.
  list[name] = Object.freeze([...newer, ...kept[name], ...older]) as (typeof list)[Name];
}

const hasEndedLater = ({ endTime }: Rental, than: Rental) =>
  Date.parse(endTime ?? '') > Date.parse(than.endTime ?? '');

export const bookingsReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [bookings.getBookings, bookings.getBookingsSuccess, bookings.getBookingsFail],
    (state) => state.getBookings,
    'bookings',
    { mark: 'inProgressBookings' },
  );
  trackRequest(
    builder,
    [bookings.getBookingById, bookings.getBookingByIdSuccess, bookings.getBookingByIdFail],
    (state) => state.activeRentalBooking,
    'booking',
    { mark: 'inProgressActiveBooking' },
  );
  trackRequest(
    builder,
    [
      bookings.getDetailedActiveBooking,
      bookings.getDetailedActiveBookingSuccess,
      bookings.getDetailedActiveBookingFail,
    ],
    (state) => state.detailedActiveBooking,
    'booking',
  );
  trackRequest(
    builder,
    [bookings.getCanceledBookings, bookings.getCanceledBookingsSuccess, bookings.getCanceledBookingsFail],
    (state) => state.getCanceledBookings,
    ({ getCanceledBookings }, page) => append(getCanceledBookings, 'canceledBookings', page),
    { mark: 'inProgressCanceledBookings' },
  );
  trackRequest(
    builder,
    [bookings.getRentalHistory, bookings.getRentalHistorySuccess, bookings.getRentalHistoryFail],
    (state) => state.getRentals,
    ({ getRentals }, page) => append(getRentals, 'rentals', page, hasEndedLater),
  );
  trackRequest(
    builder,
    [bookings.cancelBooking, bookings.cancelBookingSuccess, bookings.cancelBookingFail],
    (state) => state.cancelBooking,
    ({ cancelBooking }) => {
      delete cancelBooking.errors;
    },
    { mark: 'inProgressCancelBooking' },
  );
  trackRequest(
    builder,
    [
      bookings.getAvailableCategories,
      bookings.getAvailableCategoriesSuccess,
      bookings.getAvailableCategoriesFail,
    ],
    (state) => state.availableCategories,
    'categories',
  );
  trackRequest(
    builder,
    [bookings.getAvailableStations, bookings.getAvailableStationsSuccess, bookings.getAvailableStationsFail],
    (state) => state.availableStations,
    ({ availableStations }, payload) => {
      availableStations.stations = payload.data;
      availableStations.lastFetchedArea = payload.lastFetchedArea;
    },
  );

  builder
    .addCase(bookings.clearBookings, (state) => {
      state.getBookings.bookings = [];
    })
    .addCase(bookings.removeActiveBooking, (state) => {
      state.activeRentalBooking = initial.activeRentalBooking;
    })
    .addCase(bookings.clearCanceledBookings, (state) => {
      state.getCanceledBookings = initial.getCanceledBookings;
    })
    .addCase(bookings.clearRentalHistory, (state) => {
      state.getRentals = initial.getRentals;
    })
    .addCase(bookings.clearCancelBookingErrors, (state) => {
      state.cancelBooking = initial.cancelBooking;
    })
    .addCase(bookings.clearAvailableStations, (state) => {
      Object.assign(state.availableStations, { stations: [], lastFetchedArea: nowhere, inProgress: false });
    })
    .addCase(bookings.setDisabledNextButton, (state, { payload }) => {
      state.disabledButton = payload;
    })
    .addCase(logoutUser, () => initial);
});
