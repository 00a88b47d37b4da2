import type { Feature, GeoJsonProperties, Point, Polygon } from 'geojson';
import { destination, milesToKm } from '#/foundation/places/geometry';
import type { LngLat } from '#/foundation/records';

interface Options {
  steps?: number;
  units?: 'kilometers' | 'miles';
  properties?: GeoJsonProperties;
}

/** A ring around a place, anticlockwise from north. */
export function circle(
  center: LngLat | Feature<Point>,
  radius: number,
  { steps, units = 'kilometers', properties }: Options = {},
): Feature<Polygon> {
  const isFeature = !Array.isArray(center);
  const place = isFeature ? (center.geometry.coordinates as LngLat) : center;
  const count = steps || 64;
  const km = units === 'miles' ? milesToKm(radius) : radius;
  const ring = Array.from({ length: count }, (_, index) => destination(place, km, (index * -360) / count));
  return {
    type: 'Feature',
    properties: properties ?? (isFeature ? center.properties : null) ?? {},
    geometry: { type: 'Polygon', coordinates: [[...ring, ring[0] as LngLat]] },
  };
}
