/*
 * Adds to the shared `baseApi` a query for the pricing options, narrowed to one vehicle where its
 * id is given.
 */
import type { PricingOption } from '#/foundation/records';
import { baseApi } from './base';

export const PricingService = baseApi.injectEndpoints({
  endpoints: (build) => ({
    getPricingOptions: build.query<PricingOption[], { vehicleId?: number }>({
      query: (params) => ({ url: '/on-demand-pricing-options', requestParams: { params }, isList: true }),
    }),
  }),
});

export const { useGetPricingOptionsQuery, useLazyGetPricingOptionsQuery } = PricingService;
