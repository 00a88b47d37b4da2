/*
 * Holds the rules of the station search as plain functions, without state or requests, so screens
 * can call them on each render. Some narrow lists by text, city or distance, and others turn
 * stations into the `MapFilter` that the store and the map take. Coordinates are in the order
 * longitude, latitude throughout; just the rider's stored position comes the other way round and
 * is turned by `parseUserPosition`. Inputs are never changed: each function returns a new value.
 */
import type { BookingFilters } from '#/foundation/actions/map';
import type { Branch, LngLat } from '#/foundation/records';
import { getBranchAddress } from '../places';
import type { BookingCity } from '../service';

export type MapFilter = BookingFilters['map'];

/** What the geocoding service calls a feature. */
export interface FoundAddress {
  id: string;
  place_name: string;
  center: LngLat;
  bbox?: [number, number, number, number];
  [member: string]: unknown;
}

export const MIN_SEARCH_LENGTH = 3;
export const PREVIEW_COUNT = 3;
export const SEARCH_DEBOUNCE_MS = 300;

/**
 * Applied to both sides of the city comparison, so " Berlin" and "berlin" are equal. Missing text
 * counts as empty.
 */
const plain = (text?: string | null) => (text ?? '').trim().toLowerCase();

/**
 * Outer spaces don't count: " ab " has two characters and is too short.
 */
export const isSearchable = (text: string) => text.trim().length >= MIN_SEARCH_LENGTH;

/**
 * With `||`, an empty public name falls back to `name` too, not just a missing one.
 */
export const stationLabel = ({ contactInfo, name }: Branch) => contactInfo?.publicName || name;

export const stationAddress = ({ contactInfo }: Branch) =>
  [contactInfo && getBranchAddress(contactInfo), contactInfo?.address?.country].filter(Boolean).join(', ');

const METERS_PER_DEGREE = 111_320;

/** The distance in metres, exact enough within a country. */
function metersBetween([lng, lat]: LngLat, [otherLng, otherLat]: LngLat) {
  // Degrees of longitude shrink towards the poles by the cosine of the latitude, here the mean of
  // both in radians. At 60° one degree is 111,320 × 0.5 = 55,660 metres.
  const middle = ((lat + otherLat) / 2) * (Math.PI / 180);
  return Math.hypot(
    (otherLat - lat) * METERS_PER_DEGREE,
    (otherLng - lng) * METERS_PER_DEGREE * Math.cos(middle),
  );
}

const placeOf = ({ position }: Branch) => position?.coordinates as LngLat | undefined;

const SAME_PLACE = 50;

/** The addresses without those at which a station was found already. */
export const dedupeAddresses = (addresses: readonly FoundAddress[], stations: readonly Branch[]) =>
  addresses.filter(
    ({ center }) =>
      !stations.some((station) => {
        const place = placeOf(station);
        // A station without coordinates hides no address.
        return place && metersBetween(center, place) <= SAME_PLACE;
      }),
  );

/**
 * Cities without a name drop out in the filter, so the sort can rely on `one.city`. The filter
 * also makes a new array, which keeps `sort` from reordering the caller's list.
 */
export const filterCities = (cities: readonly BookingCity[] = [], text = '') =>
  cities
    .filter(({ city, stationCount }) => stationCount > 0 && city?.toLowerCase().includes(plain(text)))
    .sort((one, other) => one.city.localeCompare(other.city));

export const stationsInCity = (stations: readonly Branch[] = [], city: string) =>
  stations.filter(({ contactInfo }) => plain(contactInfo?.address?.city) === plain(city));

export const filterStations = (stations: readonly Branch[], text: string) =>
  stations.filter((station) =>
    `${stationLabel(station)} ${stationAddress(station)}`.toLowerCase().includes(plain(text)),
  );

/** The rider's position, which the map keeps as "latitude;longitude". */
export function parseUserPosition(position?: string | null): LngLat | undefined {
  // "52.5;13.4" becomes [13.4, 52.5]. An empty part is made NaN because `Number` would read it as
  // 0, a real coordinate.
  const [lat, lng] = (position || ';').split(';').map((part) => (part ? Number(part) : Number.NaN));
  return Number.isFinite(lat) && Number.isFinite(lng) ? [lng as number, lat as number] : undefined;
}

export interface StationWithDistance {
  station: Branch;
  distanceKm?: number;
}

export const withDistance = (stations: readonly Branch[], from?: LngLat): StationWithDistance[] =>
  stations.map((station) => {
    const place = placeOf(station);
    // Rounded to a tenth of a kilometre: 12,340 metres give 123.4, then 123, then 12.3.
    return from && place
      ? { station, distanceKm: Math.round(metersBetween(from, place) / 100) / 10 }
      : { station };
  });

export const stationToMapFilter = (station: Branch): MapFilter => ({
  place_name: stationLabel(station),
  center: placeOf(station),
  branchId: station.id,
});

/** The least part of the map to show, in degrees: a single street still gets some town around it. */
const LEAST_SPAN = 0.004;
const MARGIN = 1.25;

function spanOf(values: number[]) {
  const low = Math.min(...values);
  const high = Math.max(...values);
  // For values from 13.3 to 13.5 the span of 0.2 gives a half of 0.125, so the map runs from
  // 13.275 to 13.525. A single value still gets 0.0025 to each side.
  const half = (Math.max(high - low, LEAST_SPAN) / 2) * MARGIN;
  return { center: (low + high) / 2, half, isPoint: low === high };
}

/** The part of the map that shows all of these stations. */
export function stationsToMapFilter(name: string, stations: readonly Branch[]): MapFilter | undefined {
  // `flatMap` removes one level of nesting, so the extra array keeps each pair whole; a station
  // without a position leaves an empty pair, which is filtered out.
  const places = stations.flatMap((station) => [placeOf(station) ?? []].filter((one) => one.length));
  // Without this, the minimum and maximum of nothing would be infinite.
  if (!places.length) return undefined;
  const lng = spanOf(places.map(([value]) => value as number));
  const lat = spanOf(places.map(([, value]) => value as number));
  const filter: MapFilter = { place_name: name, center: [lng.center, lat.center] };
  // One spot needs no box, so it gets the centre alone, as a single station does. If just one
  // direction has no extent, the box is still made, with `LEAST_SPAN` for that direction.
  if (lng.isPoint && lat.isPoint) return filter;
  return {
    ...filter,
    bbox: [lng.center - lng.half, lat.center - lat.half, lng.center + lng.half, lat.center + lat.half],
  };
}
