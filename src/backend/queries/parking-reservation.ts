/*
 * Reads docking stations and holds or gives back a parking spot for a ride, in a cache of its own.
 * A change makes the cached stations out of date, and once it succeeds the active rental is asked
 * for again.
 */
import { createApi } from '@reduxjs/toolkit/query/react';
import { getActiveRental } from '#/foundation/actions/map';
import type { DockingStation } from '#/foundation/records';
import { path } from '../network';
import { RestClientWrapper } from './base';

declare module '#/foundation/store' {
  interface RootState {
    parkingReservation: ReturnType<typeof ParkingReservationService.reducer>;
  }
}

export const ParkingReservationService = createApi({
  reducerPath: 'parkingReservation',
  baseQuery: RestClientWrapper,
  tagTypes: ['DockingStation'],
  endpoints: (build) => ({
    getDockingStationById: build.query<DockingStation, number>({
      query: (stationId) => ({ url: path`/physical-stations/${stationId}` }),
      // Tagged by id, yet the mutation below invalidates the bare type, which covers each cached
      // station: giving a spot back sends null and so doesn't name the station it frees.
      providesTags: (_station, _failure, id) => [{ type: 'DockingStation', id }],
    }),
    /** Holds a free spot at the station for the end of the ride; null gives it back. */
    updateParkingReservation: build.mutation<unknown, { rentalId: number; stationId: number | null }>({
      query: ({ rentalId, stationId }) => ({
        url: path`/rentals/${rentalId}/parking-reservation`,
        requestParams: { method: 'put', body: { stationId } },
      }),
      invalidatesTags: ['DockingStation'],
      async onQueryStarted(_, { dispatch, queryFulfilled }) {
        // A refusal becomes null, while a success is an object even when its body is empty, so the
        // ride is updated only after a success.
        const answer = await queryFulfilled.catch(() => null);
        if (answer) dispatch(getActiveRental());
      },
    }),
  }),
});

export const { useGetDockingStationByIdQuery, useUpdateParkingReservationMutation } =
  ParkingReservationService;
