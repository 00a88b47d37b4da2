import type { AvailableCategory, AvailableStation, Booking, VehicleCategory } from '#/foundation/records';
import { Network, type RequestOptions, silently, unasked } from '../network';
import { path, type QueryParameters } from '../network/path';
import type { Fields, Id } from './types';

export type BookingView = 'ACTIVE' | 'UPCOMING';

/** What is free at a station on one day, by the station's calendar and clock: "2024-06-05", "08:00". */
export interface AvailableDay {
  date: string;
  availableState: 'AVAILABLE' | 'UNAVAILABLE' | 'PARTIALLY_AVAILABLE';
  availableSlots: { startTime: string; endTime: string }[];
}

export const bookingVehicleApi = (request: Fields, options?: RequestOptions) =>
  Network.post<Booking>('/bookings', request, options);
export const editBookingApi = (
  { bookingId, params }: { bookingId: Id; params: Fields },
  options?: RequestOptions,
) => Network.patch<Booking>(path`/bookings/${bookingId}`, params, options);
export const getBookingByIdApi = (bookingId: Id, options?: RequestOptions) =>
  Network.get<Booking>(path`/bookings/${bookingId}`, undefined, options);
/**
 * A pick-up may be refused although it has worked: a broken line can send the request twice. So the caller
 * explains a failure, after it has looked at the booking.
 */
export const pickUpVehicleApi = ({ bookingId }: { bookingId: Id }) =>
  Network.post<Booking>(path`/bookings/${bookingId}`, undefined, silently);
export const checkInVehicleApi = ({ bookingId }: { bookingId: Id }) =>
  Network.post<Booking>(path`/bookings/${bookingId}/check-in`);
export const cancelBookingApi = ({ bookingId }: { bookingId: Id }, options?: RequestOptions) =>
  Network.delete<Booking>(path`/bookings/${bookingId}`, undefined, options);
/** The rider's active booking; an empty text when there is none. */
export const getActiveBookingVehicleApi = () =>
  Network.get<Booking | ''>('/bookings?active', undefined, unasked);
export const getApprovedBookingVehicleApi = (options?: RequestOptions) =>
  Network.get<Booking[]>('/bookings/?view=UPCOMING', undefined, options);
export const getCanceledBookingVehicleApi = ({ page }: { page: number }) =>
  Network.get<Booking[]>(path`/bookings/?page=${page}&size=10&state=CANCELED&state=EXPIRED`);
export const getBookingsViewByState = (view: BookingView) =>
  Network.get<Booking[]>(path`/bookings?view=${view}`);
export const getAvailableStationsApi = (query: QueryParameters) =>
  Network.get<AvailableStation[]>('/bookings/available-stations', query);
export const getAvailableCategoriesApi = (query: QueryParameters) =>
  Network.get<AvailableCategory[]>('/bookings/available-categories', query);
/** What is free at a station on each day. */
export const getBookingAvailabilityApi = (query: QueryParameters) =>
  Network.get<AvailableDay[]>('/bookings/availability', query);
/** @public */
export const bookableVehicleCategoriesApi = (query: QueryParameters) =>
  Network.get<VehicleCategory[]>('/bookings/bookable-categories', query);
export const bookingPriceCalculatorApi = (query: QueryParameters) =>
  Network.get<Fields>('/booking-price-calculator', query);
/** The price of a later return. */
export const estimateProlongation = (bookingId: Id, endTime: string) =>
  Network.get<Fields>(path`/bookings/${bookingId}/estimate-extension?endTime=${endTime}`);
