import { createAction } from '@reduxjs/toolkit';
import type { BookingFilters } from '#/foundation/actions/map';
import type {
  AvailableCategory,
  AvailableStation,
  Booking,
  Rental,
  RentalAddition,
  Viewport,
} from '#/foundation/records';
import { failureAction } from '#/foundation/state/slice';

/** A booking with the whole records of its additions in place of their codes. */
export type ListedBooking = Booking<RentalAddition>;
/** A page of a list, counted from 0. */
interface Page {
  page: number;
}

export const getBookings = createAction('[BOOKINGS] get all bookings');
export const getBookingsSuccess = createAction<ListedBooking[]>('[BOOKINGS] get all bookings success');
export const getBookingsFail = failureAction('[BOOKINGS] get all bookings fail');
export const clearBookings = createAction('[BOOKINGS] clear bookings');
/** The booking behind the current ride. */
export const getBookingById = createAction('[BOOKINGS] get booking by id', (bookingId: number) => ({
  payload: { bookingId },
}));
export const getBookingByIdSuccess = createAction<Booking>('[BOOKINGS] get booking by id success');
export const getBookingByIdFail = failureAction('[BOOKINGS] get booking by id fail');
/** Forgets the booking behind the current ride, once that has ended. */
export const removeActiveBooking = createAction('[BOOKINGS] get all bookings remove active booking');
/** The next booking, with the vehicle that stands ready. */
export const getDetailedActiveBooking = createAction('[BOOKINGS] get detailed active booking');
export const getDetailedActiveBookingSuccess = createAction<Booking>(
  '[BOOKINGS] get detailed active booking success',
);
export const getDetailedActiveBookingFail = failureAction('[BOOKINGS] get detailed active booking fail');

export const getCanceledBookings = createAction<Page>('[BOOKINGS] get all canceled bookings');
export const getCanceledBookingsSuccess = createAction<ListedBooking[] | undefined>(
  '[BOOKINGS] get all canceled bookings success',
);
export const getCanceledBookingsFail = failureAction('[BOOKINGS] get all canceled bookings fail');
export const clearCanceledBookings = createAction('[BOOKINGS] clear canceled bookings');
export const getRentalHistory = createAction<Page>('[BOOKINGS] get Rental History');
export const getRentalHistorySuccess = createAction<Rental[] | undefined>(
  '[BOOKINGS] get Rental History success',
);
export const getRentalHistoryFail = failureAction('[BOOKINGS] get Rental History fail');
export const clearRentalHistory = createAction('[BOOKINGS] clear rental history');

export interface Cancellation {
  bookingId: number;
  resetCanceledBookingsPage?: () => void;
  /** The caller tells the rider itself why the request failed. */
  silentErrors?: boolean;
}
export const cancelBooking = createAction<Cancellation>('[BOOKINGS] cancel booking');
export const cancelBookingSuccess = createAction<unknown>('[BOOKINGS] cancel booking success');
export const cancelBookingFail = failureAction('[BOOKINGS] cancel booking fail');
export const clearCancelBookingErrors = createAction('[BOOKINGS] cancel booking clearErrors');

// What can be booked

/**
 * The search for what can be booked. The filter by vehicle attributes may add more members. Times are ISO texts in
 * UTC.
 */
export interface AvailabilityQuery {
  branchId?: number;
  endBranchId?: number;
  endTime: string;
  startTime: string;
  lng?: number;
  lat?: number;
  excludeBookingId?: number;
  [attributes: string]: unknown;
}
export const getAvailableCategories = createAction<AvailabilityQuery>('[BOOKINGS] get available categories');
export const getAvailableCategoriesSuccess = createAction<AvailableCategory[]>(
  '[BOOKINGS] get available categories success',
);
export const getAvailableCategoriesFail = failureAction('[BOOKINGS] get available categories fail');
export const getAvailableStations = createAction<BookingFilters>('[BOOKINGS] get available stations');
export const getAvailableStationsSuccess = createAction<{
  data: AvailableStation[];
  lastFetchedArea: Viewport;
}>('[BOOKINGS] get available stations success');
export const getAvailableStationsFail = failureAction('[BOOKINGS] get available stations fail');
export const clearAvailableStations = createAction('[BOOKINGS] clear available stations');
/** Disables the legacy booking dialog's button to the next step, or enables it again. */
export const setDisabledNextButton = createAction<boolean>('[BOOKINGS] set disabled next button');
