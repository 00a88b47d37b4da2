import { getIntersectableBranchesFail, getIntersectableBranchesSuccess } from '#/foundation/actions/map';
import type { Branch } from '#/foundation/records';
import { path, silently } from '../network';
import { baseApi, failureOf, withBasePath } from './base';

export const BranchService = baseApi.injectEndpoints({
  endpoints: (build) =>
    withBasePath('/branches', {
      /** Stations that can be booked. The lists that ask for them say themselves when that failed. */
      searchBookableBranches: build.query<Branch[], string>({
        query: (searchText) => ({
          requestParams: { params: { bookingAvailable: true, searchText }, ...silently },
          isList: 'with ids',
        }),
      }),
      getBranchById: build.query<Branch, number>({
        query: (branchId) => ({ url: path`${branchId}` }),
      }),
      /** Where a trip that starts at this station may end. The map keeps the latest answer. */
      getIntersectableBranches: build.query<Branch[], { branchId: number }>({
        query: ({ branchId }) => ({ url: path`${branchId}/intersectable`, isList: 'with ids' }),
        async onQueryStarted({ branchId }, { dispatch, queryFulfilled, getCacheEntry }) {
          try {
            const { data } = await queryFulfilled;
            // A rider who has signed out meanwhile leaves nothing behind.
            if (getCacheEntry().isSuccess)
              dispatch(getIntersectableBranchesSuccess({ intersectableBranches: data, branchId }));
          } catch (rejection) {
            if (getCacheEntry().isError) dispatch(getIntersectableBranchesFail(failureOf(rejection)));
          }
        },
      }),
    }),
});

export const {
  useGetBranchByIdQuery,
  useGetIntersectableBranchesQuery,
  useSearchBookableBranchesQuery,
  useLazySearchBookableBranchesQuery,
} = BranchService;
