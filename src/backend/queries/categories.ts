import type { VehicleCategory } from '#/foundation/records';
import { baseApi, withBasePath } from './base';

interface CategoryQuery {
  branchId?: number | null;
}
/** The argument for every category. All who want them share it, and with it one cache entry. */
export const ALL_VEHICLE_CATEGORIES: CategoryQuery = {};

export const VehicleCategoriesService = baseApi.injectEndpoints({
  endpoints: (build) =>
    withBasePath('/vehicles', {
      getVehicleCategories: build.query<VehicleCategory[], CategoryQuery>({
        query: ({ branchId }) => ({
          url: 'categories',
          requestParams: { params: { branchId } },
          isList: 'with ids',
        }),
      }),
    }),
});

export const { useGetVehicleCategoriesQuery } = VehicleCategoriesService;
