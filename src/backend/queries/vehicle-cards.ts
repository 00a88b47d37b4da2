import type { VehicleCard } from '#/foundation/records';
import { baseApi, withBasePath } from './base';

/** Cards that come with a rented vehicle, such as for fuel. */
export const VehicleCardsService = baseApi.injectEndpoints({
  endpoints: (build) =>
    withBasePath('/vehicle-cards', {
      getVehicleCards: build.query<VehicleCard[], number>({
        query: (rentalId) => ({ requestParams: { params: { rentalId } }, isList: 'with ids' }),
      }),
    }),
});

export const { useGetVehicleCardsQuery } = VehicleCardsService;
