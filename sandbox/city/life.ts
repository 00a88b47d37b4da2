/*
 * Turns places set by hand on the plane into the records an operator works with: points of
 * interest, racks, chargers, areas and parked vehicles. Positions go through `asPoint` or `asArea`
 * to become longitude and latitude, and `written` gives them an address. Racks and chargers are
 * first moved to the nearest kerb, while sights stay where they were set. Parking and some of the
 * areas also read the built town, through `town()`. Nothing is drawn without a seed, so the same
 * calls give the same answers.
 */
import type { GeoMultiPolygon, GeoPoint, LngLat } from '../../src/foundation/records';
import { addressAt, nearestStreet } from './addresses';
import { distance, offset, type Point, pointAlong, randomFrom, smooth, unevenness } from './geometry';
import { CITY_NAME, island, roads, type StreetKind } from './plan';
import { toLngLat, toPoint } from './position';
import { densityAt } from './streets';
import { town } from './town';

/** What an operator of shared vehicles finds in town: places, areas and kerbs. */

export interface CityPlace {
  id: number;
  name: string;
  address: string;
  position: GeoPoint;
}

const asPoint = (at: Point): GeoPoint => ({ type: 'Point', coordinates: toLngLat(at) });
/**
 * Expects plane metres, not longitude and latitude; `addressOf` converts before it calls this.
 */
const written = (at: Point) => {
  const { street, number, postcode } = addressAt(at);
  return `${street} ${number}, ${postcode} ${CITY_NAME}`;
};

/** The edge of the nearest street, where vehicles are parked and signs put up. */
function kerbNear(at: Point, aside = 6): Point {
  const { foot, street, along, left } = nearestStreet(at);
  const { direction } = pointAlong(street.line, along);
  // A positive side lies to the left of the street's direction. On a street running east, a place
  // on its left gets a kerb 6 metres north of the foot, and one on its right 6 metres south.
  const side = left ? aside : -aside;
  return [foot[0] - direction[1] * side, foot[1] + direction[0] * side];
}

export type PoiIcon =
  | 'cafe'
  | 'museum'
  | 'theatre'
  | 'castle'
  | 'library'
  | 'market'
  | 'pool'
  | 'stadium'
  | 'lighthouse'
  | 'repair'
  | 'hospital'
  | 'university'
  | 'ferry'
  | 'townhall';

const sights: [name: string, icon: PoiIcon, rank: number, at: Point][] = [
  ['Town Hall', 'townhall', 1, [-175, -290]],
  ['Fern Castle', 'castle', 1, [-520, 470]],
  ['Mainland Ferry', 'ferry', 0, [-480, -1220]],
  ['Maritime Museum', 'museum', 1, [-820, -1060]],
  ['Theatre Royal', 'theatre', 1, [60, -140]],
  ['City Library', 'library', 2, [-330, 780]],
  ['Market Hall', 'market', 2, [-60, -400]],
  ['General Hospital', 'hospital', 1, [360, 2650]],
  ['University', 'university', 1, [-1040, 2060]],
  ['Fernwick Stadium', 'stadium', 1, [-2950, 780]],
  ['Lantern Point Light', 'lighthouse', 1, [-2330, -1560]],
  ['Sandholm Baths', 'pool', 2, [-3800, 30]],
  ['Eastbank Gallery', 'museum', 2, [1180, 120]],
  ['Café Wheelhouse', 'cafe', 3, [-420, -760]],
  ['Café Lantern', 'cafe', 3, [-2080, -820]],
  ['Quayside Coffee', 'cafe', 3, [520, 260]],
  ['The Reading Room', 'cafe', 3, [-640, 1260]],
  ['Café Tramlines', 'cafe', 3, [1620, 980]],
  ['Dune Kiosk', 'cafe', 3, [-4150, -190]],
  ['Scholars Café', 'cafe', 3, [-1310, 1820]],
  ['Night Workshop', 'repair', 3, [-900, -420]],
  ['Spoke & Chain', 'repair', 3, [330, 1360]],
  ['Eastbank Cycles', 'repair', 3, [1700, -180]],
  ['Moorgate Wheels', 'repair', 3, [-2130, 520]],
];

/**
 * Ids come from the order of the list, so add new sights at the end: one put in the middle
 * renumbers all that follow. Racks and chargers are numbered in the same way.
 */
export const pointsOfInterest = () =>
  sights.map(([name, icon, rank, at], i) => ({ id: i + 1, name, icon, rank, at }));

/** Cafés, sights and workshops that an operator may show to its riders. */
export const cityPlaces = (): (CityPlace & { icon: PoiIcon })[] =>
  pointsOfInterest().map(({ id, name, icon, at }) => ({
    id,
    name,
    icon,
    address: written(at),
    position: asPoint(at),
  }));

const corners: [name: string, at: Point][] = [
  ['Market Square', [-190, -380]],
  ['Central Station', [-330, 1610]],
  ['Ferry Terminal', [-430, -1130]],
  ['Old Harbour', [-1120, -960]],
  ['Castle Gate', [-820, 120]],
  ['Chain Bridge West', [640, 420]],
  ['Chain Bridge East', [900, 390]],
  ['Town Hall', [-250, -190]],
  ['Library', [-260, 800]],
  ['University North', [-1200, 2300]],
  ['University South', [-900, 1840]],
  ['Hospital', [250, 2480]],
  ['River Meadows', [1080, 1430]],
  ['Eastbank', [1380, 150]],
  ['Eastmere Park', [2130, 780]],
  ['Eastmere Station', [1520, 1580]],
  ['Quarry Road Station', [2570, 320]],
  ['Port Gate', [2380, -840]],
  ['Lantern Hill', [-2200, -500]],
  ['Moorgate Station', [-2560, 510]],
  ['Stadium', [-2960, 990]],
  ['Sandholm Beach', [-3720, -130]],
  ['Sandholm Station', [-4020, 690]],
  ['Scholars Green', [-1680, 2050]],
  ['Northmead', [640, 2230]],
  ['Hillside', [2420, 2420]],
  ['Quarry End', [4080, 450]],
  ['Easthaven Quay', [6160, 4750]],
];

/** Racks for riders: at squares, stations and gates. */
export const cityStations = (): CityPlace[] =>
  corners.map(([name, near], i) => {
    // The listed place is only a hint. Address and position are both taken from the kerb, so that
    // they agree with each other.
    const at = kerbNear(near);
    return { id: i + 1, name, address: written(at), position: asPoint(at) };
  });

const chargingPlaces: [name: string, at: Point, ports: number][] = [
  ['Harbour Garage', [-1240, -1020], 6],
  ['Market Hall Car Park', [40, -450], 4],
  ['Station Car Park', [-560, 1600], 8],
  ['Castle Hill', [-980, 520], 2],
  ['West Quay', [430, 900], 2],
  ['Eastbank Avenue', [1570, 480], 4],
  ['Eastmere', [2060, 1180], 2],
  ['Port Gate', [2300, -620], 4],
  ['University Garage', [-1180, 1960], 6],
  ['Hospital Garage', [480, 2520], 4],
  ['Sandholm Dunes', [-4320, 60], 4],
  ['Stadium', [-3080, 640], 6],
  ['Hillside', [2620, 2080], 2],
  ['Easthaven', [5720, 4560], 2],
];

export const cityChargers = (): (CityPlace & { ports: number })[] =>
  chargingPlaces.map(([name, near, ports], i) => {
    const at = kerbNear(near);
    return { id: i + 1, name, address: written(at), position: asPoint(at), ports };
  });

/**
 * Ten points on an ellipse, 36 degrees apart, smoothed into a closed ring. `width` and `height`
 * are measured from the middle, so a width of 800 reaches 1600 metres from west to east.
 */
const rounded = (x: number, y: number, width: number, height = width): Point[] =>
  smooth(
    Array.from({ length: 10 }, (_, i): Point => {
      const angle = (i / 10) * 2 * Math.PI;
      return [x + Math.cos(angle) * width, y + Math.sin(angle) * height];
    }),
    60,
    true,
  );

/**
 * Each ring becomes a polygon of its own, without holes, and its first point is repeated at the
 * end because GeoJSON wants closed rings.
 */
const asArea = (...rings: Point[][]): GeoMultiPolygon => ({
  type: 'MultiPolygon',
  coordinates: rings.map((ring) => [[...ring, ring[0]].map(toLngLat)]),
});

/**
 * Takes the outlines of the blocks that carry one of these names in the built town. A name that no
 * block carries adds nothing and raises no error, so keep the names equal to those in `quarters`.
 */
const groundsOf = (...names: string[]) =>
  town().blocks.flatMap(({ name, ring }) => (name && names.includes(name) ? [ring] : []));

/** The town from the shore to the motorway. */
const insideTheBypass = (): Point[] => {
  // Looked up by name and dependent on direction: the motorway is drawn from east to west, so its
  // left side faces the town and the edge runs 40 metres inside it. The shore runs from west to
  // east, which puts its left side inland. Joined in this order, the two make one ring; turning
  // either line round would cross it.
  const bypass = roads.find(({ name }) => name === 'A1')?.points ?? [];
  const shore = island.filter(([x, y]) => x > -4900 && x < 2700 && y < 100);
  return [...offset(shore, 15), ...offset(bypass, 40).filter(([x]) => x > -4750)];
};

export const cityAreas = () => ({
  /** The area in which rides may end. */
  business: asArea(insideTheBypass()),
  /** The village across the island, which has an area of its own. */
  easthaven: asArea(rounded(5750, 4650, 800, 650)),
  /** Areas without any parking. */
  prohibited: asArea(
    ...groundsOf('Castle Park', 'Botanic Garden', 'Hillside Cemetery', 'General Hospital'),
    rounded(-120, -335, 150, 120),
    rounded(2350, -1380, 900, 190),
  ),
  /** Areas in which parking costs more, or the vehicle slows down. */
  restricted: asArea(rounded(-3950, -300, 900, 170), rounded(-250, -890, 560, 120)),
  discount: asArea(rounded(-1080, 2080, 480, 380), rounded(2150, 1500, 420, 360)),
});

export interface ParkedVehicle {
  position: GeoPoint;
  street: string;
}

/** How many vehicles stand in a street of each kind, compared with others. */
const POPULAR: Partial<Record<StreetKind, number>> = {
  primary: 0.8,
  secondary: 1,
  tertiary: 1.3,
  residential: 1,
  pedestrian: 0.5,
};

/** Parks any number of vehicles at the kerbs of the town, more of them where more people are. */
export function parkVehicles(count: number, seed = 1): ParkedVehicle[] {
  // Each vehicle takes four numbers from this source, in a fixed order. With the same seed, a
  // larger count therefore begins with the same vehicles as a smaller one.
  const random = randomFrom(seed);
  // Running totals of street weights: a street owns the stretch from the previous `until` to its
  // own, so the chance of being drawn grows with its weight.
  const kerbs: { street: number; until: number }[] = [];
  let total = 0;
  const { streets } = town();
  streets.forEach(({ kind, line, length }, street) => {
    // The middle vertex stands for the whole street, however long it is.
    const middle = line[Math.floor(line.length / 2)];
    // Vehicles stand in clusters: near work, bars and stations, hardly ever between fields.
    const density = densityAt(middle) ** 1.6 * (0.55 + 0.45 * unevenness(middle, 330, 31));
    // Kinds missing from `POPULAR` weigh nothing. They stay in the list, but their `until` equals
    // the one before, so the search passes over them.
    total += length * (POPULAR[kind] ?? 0) * Math.max(0, density);
    kerbs.push({ street, until: total });
  });
  return Array.from({ length: count }, () => {
    // Finds the first street whose `until` reaches the drawn number. With weights 10, 0 and 30 the
    // totals are 10, 10 and 40: a draw of 25 lands on the third street, a draw of 10 on the first.
    // The town must have at least one street.
    const drawn = random() * total;
    let [low, high] = [0, kerbs.length - 1];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (kerbs[middle].until < drawn) low = middle + 1;
      else high = middle;
    }
    const street = streets[kerbs[low].street];
    const { point, direction } = pointAlong(street.line, random() * street.length);
    // Either side with equal chance, 4 to 6.5 metres from the middle of the street.
    const side = (random() < 0.5 ? -1 : 1) * (4 + random() * 2.5);
    const at: Point = [point[0] - direction[1] * side, point[1] + direction[0] * side];
    return { position: asPoint(at), street: street.name };
  });
}

/** The address of any place on the island, such as "Willow Street 12, 1014 Fernwick". */
export const addressOf = (position: LngLat) => written(toPoint(position));

export const cityCenter: LngLat = toLngLat([-150, -100]);
/**
 * Metres in a straight line on the plane, not along the streets.
 */
export const distanceBetween = (a: LngLat, b: LngLat) => distance(toPoint(a), toPoint(b));
