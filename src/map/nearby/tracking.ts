import { useEffect, useRef } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { bucketNearbyDistance } from '#/foundation/analytics/distance-bucket';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { NearbyVehicleEntry } from './entries';

export const ALL_TYPES = 'ALL';

export const buildNearbyVehiclesShownParams = (entries: NearbyVehicleEntry[], filtersApplied: boolean) => ({
  vehicleCount: entries.length,
  nearestDistanceBucket: entries[0] && bucketNearbyDistance(entries[0].distanceKm),
  filtersApplied,
});

interface Selection {
  vehicle: NearbyVehicleEntry;
  /** The vehicle's place in the list that the rider saw. */
  index: number;
  listSize: number;
  activeType: string | null;
  filtersApplied: boolean;
}

export const buildNearbyVehicleSelectedParams = ({
  vehicle: { id, categoryId, type, distanceKm },
  index,
  listSize,
  activeType,
  filtersApplied,
}: Selection) => ({
  vehicleId: id,
  categoryId,
  vehicleType: type ?? undefined,
  listPosition: index + 1,
  listSize,
  distanceBucket: bucketNearbyDistance(distanceKm),
  typeFilter: activeType ?? ALL_TYPES,
  filtersApplied,
});

interface Shown {
  isVisible: boolean;
  isReady: boolean;
  vehicles: NearbyVehicleEntry[];
  filtersApplied: boolean;
}

/** Reports the list once for each time that the rider comes to it. */
export function useTrackNearbyVehiclesShown({ isVisible, isReady, vehicles, filtersApplied }: Shown) {
  const { track } = useAnalytics();
  const isTracked = useRef(false);
  useEffect(() => {
    if (!isVisible) isTracked.current = false;
    else if (isReady && !isTracked.current) {
      isTracked.current = true;
      track(AnalyticsEvent.NearbyVehiclesShown, buildNearbyVehiclesShownParams(vehicles, filtersApplied));
    }
  }, [isVisible, isReady, vehicles, filtersApplied, track]);
}
