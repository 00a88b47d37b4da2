/*
 * Describes the full record of a docking station and fetches it by id. The hook reduces the
 * query's result to the record or null, two flags for loading and failure, and the photo addresses
 * that are valid.
 */
import { skipToken } from '@reduxjs/toolkit/query';
import { shownOf, useGetDockingStationByIdQuery } from '#/backend/queries';
import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import type { DockingStation, PricingOption } from '#/foundation/records';
import { createTestIDFactory } from '#/foundation/test-ids';
import { isValidUrl } from '#/foundation/urls';
import type { StationVehicle } from '#/map/docking-station-vehicles';

export const DockingStationTestID = createTestIDFactory('bottom-sheet-docking-station', { handle: 'handle' });

export interface StationCategory {
  id: number;
  name: string;
  imageUrl?: string;
  defaultPricingOption?: PricingOption;
}

/** What only the station's own record tells. */
export interface FullDockingStation extends DockingStation {
  description?: string;
  info?: DockingStation['info'] & {
    openingInformation?: { openingTimeEntries?: OpeningTimeEntry[] };
  };
  availability?: DockingStation['availability'] & {
    slotsAvailability?: { free: number };
    parkingAreaAvailability?: {
      /** Absent where there is no limit. */
      availableParkingCount?: number;
      reservedParkingCount?: number;
      capacity?: number;
    };
  };
  /**
   * Categories and vehicles are separate lists, joined by the vehicle's categoryId; a category can
   * stand here without vehicles.
   */
  availableCategories?: StationCategory[];
  availableVehicles?: StationVehicle[];
  images?: { url?: string }[];
}

/** Seconds for which all who show a station share one answer. */
const FRESH = 5;

export function useDockingStationById(stationId?: number | null) {
  // A missing id skips the request, while 0 would still count as an id. On mount or on a change of
  // id, an answer older than FRESH seconds is fetched again.
  const { currentData, isError, refetch } = useGetDockingStationByIdQuery(stationId ?? skipToken, {
    refetchOnMountOrArgChange: FRESH,
    selectFromResult: shownOf,
  });
  const dockingStation = (currentData as FullDockingStation | undefined) ?? null;
  // Without an id both flags are false. An error counts as failure only while there is no record
  // to show, so a failed refetch does not replace a station already on screen.
  return {
    dockingStation,
    inProgress: stationId != null && !dockingStation && !isError,
    hasFailed: isError && !dockingStation,
    refetch,
    imageUrls: (dockingStation?.images ?? []).flatMap(({ url }) => (url && isValidUrl(url) ? url : [])),
  };
}
