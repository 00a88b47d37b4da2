/*
 * Adds a query for a branch's terms and a mutation that accepts them to the shared API. The query
 * provides no tag, so accepting leaves its cached terms alone and touches just the selected
 * vehicle.
 */
import type { Terms } from '#/foundation/records';
import type { TermsRefusal } from '#/foundation/state/terms-refusal';
import { baseApi } from './base';
import { VehicleCacheTags } from './cache-tags';

export const TermsService = baseApi
  .enhanceEndpoints({ addTagTypes: [VehicleCacheTags.SELECTED_VEHICLE] })
  .injectEndpoints({
    endpoints: (build) => ({
      getBranchTerms: build.query<Terms, NonNullable<TermsRefusal['locator']>>({
        query: (params) => ({ url: '/termsandconditions', requestParams: { params: { ...params } } }),
      }),
      /**
       * Accepts a branch's terms. Whether a vehicle can be rented may depend on them, so the one on screen is
       * fetched again.
       */
      acceptBranchTerms: build.mutation<unknown, { branchId: number; termsAndConditionsId: number }>({
        query: ({ branchId, termsAndConditionsId }) => ({
          url: '/termsandconditions',
          requestParams: { method: 'post', params: { branchId, id: termsAndConditionsId } },
        }),
        // The tag has no `id`, so it covers cached vehicles whatever their number. After a failure
        // nothing was accepted, and the vehicle isn't fetched again.
        invalidatesTags: (_, failure) => (failure ? [] : [VehicleCacheTags.SELECTED_VEHICLE]),
      }),
    }),
  });

export const { useGetBranchTermsQuery, useAcceptBranchTermsMutation } = TermsService;
