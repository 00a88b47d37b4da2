import type { Feature, GeoJsonProperties, Point, Polygon } from 'geojson';
import type { LngLat } from '#/foundation/records';

const EARTH = { kilometers: 6371.0088, miles: 3958.7613 };
const radians = (degrees: number) => (degrees * Math.PI) / 180;
const degrees = (radians: number) => (radians * 180) / Math.PI;

/** Where somebody comes who goes straight on over the round Earth. */
function destination([longitude, latitude]: LngLat, angle: number, bearing: number): LngLat {
  const [from, course] = [radians(latitude), radians(bearing)];
  const to = Math.asin(
    Math.sin(from) * Math.cos(angle) + Math.cos(from) * Math.sin(angle) * Math.cos(course),
  );
  const turn = Math.atan2(
    Math.sin(course) * Math.sin(angle) * Math.cos(from),
    Math.cos(angle) - Math.sin(from) * Math.sin(to),
  );
  return [longitude + degrees(turn), degrees(to)];
}

interface Options {
  steps?: number;
  units?: keyof typeof EARTH;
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
  const ring = Array.from({ length: count }, (_, index) =>
    destination(place, radius / EARTH[units], (index * -360) / count),
  );
  return {
    type: 'Feature',
    properties: properties ?? (isFeature ? center.properties : null) ?? {},
    geometry: { type: 'Polygon', coordinates: [[...ring, ring[0] as LngLat]] },
  };
}
