import { skipToken } from '@reduxjs/toolkit/query';
import { useMemo } from 'react';
import { useSettings } from '#/components/settings';
import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { distance } from '#/foundation/places/geometry';
import type { Branch } from '#/foundation/records';
import { endOfSearch, useMaxDateRange } from '../date-time/clock';
import { type StationAvailability, useRequestNearbyStationsQuery } from '../service';
import { useBookingRequest } from '../state';

interface Place {
  latitude: number;
  longitude: number;
}

/** Another station, and the first time at which it has a vehicle. */
export interface NearbyStationRow {
  id: string;
  station: Branch;
  stationName: string;
  distanceKm: number;
  availableFromStart: Date;
  availableFromEnd: Date;
}

const KM_PER_DEGREE = 111.32;

/** The box around a place. Degrees of longitude are shorter the further from the equator. */
export function radiusKmToBoundingBox(latitude: number, longitude: number, radiusKm: number) {
  const height = radiusKm / KM_PER_DEGREE;
  const width = radiusKm / (KM_PER_DEGREE * Math.cos((latitude * Math.PI) / 180));
  return {
    latMin: latitude - height,
    latMax: latitude + height,
    lngMin: longitude - width,
    lngMax: longitude + width,
  };
}

function placeOf(station?: Branch): Place | undefined {
  const [longitude, latitude] = (station?.position?.coordinates ?? []).map(Number);
  if (longitude === undefined || latitude === undefined) return undefined;
  return Number.isFinite(longitude) && Number.isFinite(latitude) ? { latitude, longitude } : undefined;
}

/** The stations with a free vehicle, the nearest first. */
export function generateNearbyVehicles(
  origin: Place,
  stations: StationAvailability[],
  exceptId?: number,
): NearbyStationRow[] {
  return stations
    .flatMap(({ branch, availableCategories = [] }): NearbyStationRow[] => {
      const place = placeOf(branch);
      const slots = availableCategories.flatMap(({ availableTimeSlots }) => availableTimeSlots?.[0] ?? []);
      const [first] = slots.sort((a, b) => toMillis(a.startTime) - toMillis(b.startTime));
      if (!place || !first || branch.id === exceptId) return [];
      return [
        {
          id: String(branch.id),
          station: branch,
          stationName: branch.name ?? '',
          distanceKm: distance(origin.latitude, origin.longitude, place.latitude, place.longitude, 'K'),
          availableFromStart: new Date(toMillis(first.startTime)),
          availableFromEnd: new Date(toMillis(first.endTime)),
        },
      ];
    })
    .sort((a, b) => a.distanceKm - b.distanceKm);
}

export function useNearbyStations(isOn: boolean) {
  const { branchId, endBranchId, startTime, endTime, startStation } = useBookingRequest().state;
  const radius = useSettings().booking.properties?.nearbyStationRadiusKm ?? 10;
  const origin = useMemo(() => placeOf(startStation), [startStation]);
  // The time is taken once: a new "now" would be a new question to the operator.
  const from = useMemo(() => startTime ?? new Date(now()), [startTime]);
  const maxDateRange = useMaxDateRange();
  const timeZoneId = startStation?.timeZoneId;
  const to = useMemo(
    () => endTime ?? endOfSearch(maxDateRange, timeZoneId),
    [endTime, maxDateRange, timeZoneId],
  );

  const { currentData, isFetching, isError } = useRequestNearbyStationsQuery(
    isOn && origin
      ? {
          ...radiusKmToBoundingBox(origin.latitude, origin.longitude, radius),
          startTime: from.toISOString(),
          endTime: to.toISOString(),
          endStationId: endBranchId,
          dateFilterType: startTime && endTime ? 'SPECIFIC' : 'FLEXIBLE',
          forAlternatives: true,
          timeZoneId,
        }
      : skipToken,
  );
  const stations = useMemo(
    () => (origin && currentData ? generateNearbyVehicles(origin, currentData, branchId) : []),
    [origin, currentData, branchId],
  );
  return { stations, isLoading: isFetching, isError };
}
