import type { GeoPoint, LngLat } from '../../src/foundation/records';
import { type Call, notFound, numberOf } from '../engine/http';
import { center, kilometersBetween } from './ground';

/** Finds places around the one that the call names; `rad` is in metres here. */
export function near<Place extends { position: GeoPoint }>(c: Call, all: Place[]): Place[] {
  const { lat, lng, rad, size } = c.req.query();
  const here: LngLat = [numberOf(lng) ?? center[0], numberOf(lat) ?? center[1]];
  const kilometers = (numberOf(rad) ?? Number.POSITIVE_INFINITY) / 1000;
  return all
    .filter(({ position }) => kilometersBetween(here, position.coordinates) <= kilometers)
    .slice(0, numberOf(size) ?? 100);
}

export const byId = <Place extends { id: number }>(all: Place[], id: string): Place =>
  all.find((place) => String(place.id) === id) ?? notFound('This place');
