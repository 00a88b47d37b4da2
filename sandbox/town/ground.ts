import type { GeoMultiPolygon, GeoPoint, LngLat } from '../../src/foundation/records';
import type * as City from '../city';
import { distance, isInside as isInsideRing, randomFrom } from '../city/geometry';
import { keepBuilt } from '../city/keep-built';
import { toPoint } from '../city/position';

/** What the operator needs of the town: where things are, and where vehicles stand. */
interface Ground {
  center: LngLat;
  areas: ReturnType<typeof City.cityAreas>;
  stations: City.CityPlace[];
  places: ReturnType<typeof City.cityPlaces>;
  chargers: ReturnType<typeof City.cityChargers>;
  kerbs: City.ParkedVehicle[];
}

const KERBS = 2000;

// The town is loaded only when needed: it takes two seconds to grow, far too long for every test.
const city = (): typeof City => require('../city');

function grow(): Ground {
  const { cityCenter, cityAreas, cityStations, cityPlaces, cityChargers, parkVehicles } = city();
  return {
    center: cityCenter,
    areas: cityAreas(),
    stations: cityStations(),
    places: cityPlaces(),
    chargers: cityChargers(),
    kerbs: parkVehicles(KERBS),
  };
}

export const ground = keepBuilt('ground', grow);
/** The place at which the app's map starts. */
export const { center } = ground;

/** Any number of spots at the town's kerbs, always the same ones first. */
export const kerbs = (count: number) => (count > KERBS ? city().parkVehicles(count) : ground.kerbs);

export const point = (coordinates: LngLat): GeoPoint => ({ type: 'Point', coordinates });

export const kilometersBetween = (one: LngLat, other: LngLat) =>
  distance(toPoint(one), toPoint(other)) / 1000;

export function nearest<Place extends { position: GeoPoint }>(
  places: Place[],
  to: LngLat,
): Place | undefined {
  let found: Place | undefined;
  let reach = Number.POSITIVE_INFINITY;
  for (const place of places) {
    const away = kilometersBetween(to, place.position.coordinates);
    if (away < reach) [found, reach] = [place, away];
  }
  return found;
}

/** The street of a place, without a number: good enough for a rider who looks for a vehicle. */
export const streetAt = (place: LngLat) => `${nearest(ground.kerbs, place)?.street}, Fernwick`;

export function isInside(place: LngLat, shape?: GeoMultiPolygon | null): boolean {
  if (!shape) return false;
  return shape.coordinates.some(([outline = [], ...holes]) => {
    return isInsideRing(place, outline) && !holes.some((hole) => isInsideRing(place, hole));
  });
}

/** Chance that repeats itself: every start gives the same town the same vehicles. */
export const dice = randomFrom;
