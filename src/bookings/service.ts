import { type BookingView, editBookingApi } from '#/backend/endpoints';
import { path } from '#/backend/network';
import { baseApi, resultOf, withBasePath } from '#/backend/queries';
import { bodyOf } from '#/foundation/failure';
import type { Booking } from '#/foundation/records';
import { BookingCacheTags } from './booking-enums';
import { changeBooking, findExtended } from './lost-answer';

export interface BookingCity {
  city: string;
  stationCount: number;
}

const BOOKING = 'Booking';
const { MY_TRIPS, BOOKING_AVAILABILITY } = BookingCacheTags;

/**
 * The rider's bookings. Requests for new ones have a service of their own in the same cache, so no endpoint
 * there may have a name from here; by their tags the two refresh each other.
 */
export const BookingService = baseApi
  .enhanceEndpoints({ addTagTypes: [BOOKING, MY_TRIPS, BOOKING_AVAILABILITY] })
  .injectEndpoints({
    endpoints: (build) =>
      withBasePath('/bookings', {
        getBookingById: build.query<Booking, number>({
          query: (id) => ({ url: path`${id}` }),
          providesTags: (_booking, _failure, id) => [{ type: BOOKING, id }],
        }),
        getBookingCities: build.query<BookingCity[], void>({
          query: () => ({ url: 'cities', isList: true }),
        }),
        getBookingsByViewState: build.query<Booking[], BookingView>({
          query: (view) => ({ requestParams: { params: { view } }, isList: true }),
          providesTags: [BOOKING, MY_TRIPS],
        }),
        editBooking: build.mutation<Booking, { bookingId: number; params: { endTime: string } }>({
          queryFn: (change) =>
            resultOf(
              changeBooking(change.bookingId, {
                wish: change.params,
                send: async (options) => bodyOf(await editBookingApi(change, options)),
                find: () => findExtended(change.bookingId, change.params.endTime),
              }),
            ),
          invalidatesTags: (_booking, failure, { bookingId }) =>
            failure ? [] : [{ type: BOOKING, id: bookingId }, BOOKING, BOOKING_AVAILABILITY],
        }),
      }),
  });

export const {
  useGetBookingByIdQuery,
  useGetBookingCitiesQuery,
  useGetBookingsByViewStateQuery,
  useEditBookingMutation,
} = BookingService;
