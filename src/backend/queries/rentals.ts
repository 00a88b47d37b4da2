/*
 * Reads and changes rentals through `baseApi`, with urls relative to `/rentals`. The queries cache
 * their answers; the additions are also passed on to the map by action, on success and on failure.
 * Changing the additions takes another way than the rest: it goes through `sendChange`, which gets
 * one function to send the change and another to find out whether it has been made.
 */
import { getRentalAdditionsFail, getRentalAdditionsSuccess } from '#/foundation/actions/map';
import { bodyOf } from '#/foundation/failure';
import type { Rental, RentalAddition } from '#/foundation/records';
import { deepEqual } from '#/foundation/values';
import { sendChange } from '../changes';
import { getRentalByIdApi, updateRentalApi } from '../endpoints';
import { path, unasked } from '../network';
import { baseApi, failureOf, resultOf, withBasePath } from './base';

export type CleanlinessRating = 'NOT_CLEAN' | 'CLEAN_ENOUGH' | 'CLEAN';

/** Asks for the additions of all vehicles together. */
export const ANY_VEHICLE = {};

export const RentalService = baseApi.injectEndpoints({
  endpoints: (build) =>
    withBasePath('/rentals', {
      submitCleanlinessRating: build.mutation<
        unknown,
        { rentalId: number; cleanlinessRating: CleanlinessRating }
      >({
        query: ({ rentalId, cleanlinessRating }) => ({
          url: path`${rentalId}/cleanliness-rating`,
          requestParams: { method: 'post', body: { cleanlinessRating } },
        }),
      }),
      getActiveRentals: build.query<Rental[], void>({
        query: () => ({ requestParams: { params: { state: 'ACTIVE' }, ...unasked }, isList: 'with ids' }),
      }),
      /** The reservations and the running rides, in one list. */
      getActiveReservations: build.query<Rental[], void>({
        // The state is repeated in the url itself, and the leading `?` follows the base path
        // directly, giving `/rentals?state=ACTIVE&state=RESERVATION`.
        query: () => ({ url: '?state=ACTIVE&state=RESERVATION', requestParams: unasked, isList: 'with ids' }),
      }),
      /** Additions for a ride. The map keeps the latest answer, whoever asked. */
      getRentalAdditions: build.query<RentalAddition[], { branchId?: number; vehicleCategoryId?: number }>({
        query: (params) => ({ url: 'additions', requestParams: { params, ...unasked }, isList: true }),
        async onQueryStarted(_, { dispatch, queryFulfilled, getCacheEntry }) {
          try {
            const { data } = await queryFulfilled;
            // A rider who has signed out meanwhile leaves nothing behind.
            if (getCacheEntry().isSuccess) dispatch(getRentalAdditionsSuccess(data));
          } catch (rejection) {
            // An entry that sign-out has removed is neither a success nor an error, so a late
            // failure is dropped as well.
            if (getCacheEntry().isError) dispatch(getRentalAdditionsFail(failureOf(rejection)));
          }
        },
      }),
      updateRental: build.mutation<Rental, { id: number; data: { additions: string[] } }>({
        queryFn: ({ id: rentalId, data: { additions } }) =>
          resultOf(
            sendChange({
              subject: `rental ${rentalId}`,
              wish: additions,
              send: async (options) => bodyOf(await updateRentalApi({ rentalId, additions }, options)),
              async find() {
                const rental = bodyOf(await getRentalByIdApi({ rentalId }));
                // Copies are sorted, so order doesn't matter and the arguments stay as they were:
                // `['b', 'a']` matches a rental with `['a', 'b']`. Duplicates do count. A rental
                // without additions matches an empty wish, and undefined says that the change
                // isn't there.
                return deepEqual([...(rental.additions ?? [])].sort(), [...additions].sort())
                  ? rental
                  : undefined;
              },
            }),
          ),
      }),
    }),
});

export const {
  useSubmitCleanlinessRatingMutation,
  useGetActiveRentalsQuery,
  useGetActiveReservationsQuery,
  useGetRentalAdditionsQuery,
  useUpdateRentalMutation,
} = RentalService;
