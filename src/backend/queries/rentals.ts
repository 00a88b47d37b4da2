import { getRentalAdditionsFail, getRentalAdditionsSuccess } from '#/foundation/actions/map';
import type { Rental, RentalAddition } from '#/foundation/records';
import { path, unasked } from '../network';
import { baseApi, failureOf, withBasePath } from './base';

export type CleanlinessRating = 'NOT_CLEAN' | 'CLEAN_ENOUGH' | 'CLEAN';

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
        query: () => ({ url: '?state=ACTIVE&state=RESERVATION', requestParams: unasked, isList: 'with ids' }),
      }),
      /** Additions for a ride. The map keeps the latest answer, whoever asked. */
      getRentalAdditions: build.query<RentalAddition[], { branchId?: number; vehicleCategoryId?: number }>({
        query: (params) => ({ url: 'additions', requestParams: { params, ...unasked }, isList: true }),
        async onQueryStarted(_, { dispatch, queryFulfilled }) {
          try {
            dispatch(getRentalAdditionsSuccess((await queryFulfilled).data));
          } catch (rejection) {
            dispatch(getRentalAdditionsFail(failureOf(rejection)));
          }
        },
      }),
      updateRental: build.mutation<Rental, { id: number; data: Record<string, unknown> }>({
        query: ({ id, data }) => ({ url: path`${id}`, requestParams: { method: 'patch', body: data } }),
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
