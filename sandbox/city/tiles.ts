import { GeoJSONVT } from '@maplibre/geojson-vt';
import { fromGeojsonVt } from '@maplibre/vt-pbf';
import type { Feature, Geometry } from 'geojson';
import { buildOn } from './buildings';
import { centroid, offset, type Point, randomFrom, smooth } from './geometry';
import { keepBuilt } from './keep-built';
import { pointsOfInterest } from './life';
import { island, lakes, places, quarters, railwayStations, river, riverLine, waters } from './plan';
import { toLngLat } from './position';
import { town } from './town';

/** The deepest zoom for which tiles are cut; the map enlarges them from there on. */
const DEEPEST = 14;

type Properties = Record<string, string | number | boolean>;

const feature = (geometry: Geometry, properties: Properties = {}): Feature => ({
  type: 'Feature',
  properties,
  geometry,
});
const area = (ring: readonly Point[], properties?: Properties) =>
  feature({ type: 'Polygon', coordinates: [[...ring, ring[0]].map(toLngLat)] }, properties);
const line = (points: readonly Point[], properties?: Properties) =>
  feature({ type: 'LineString', coordinates: points.map(toLngLat) }, properties);
const spot = (at: Point, properties: Properties) =>
  feature({ type: 'Point', coordinates: toLngLat(at) }, properties);

const beach = () => {
  const shore = island.filter(([x, y]) => x > -5150 && x < -2850 && y < 0);
  const dunes = offset(shore, (share) => 12 + 62 * Math.sin(share * Math.PI) ** 0.6);
  return [...shore, ...[...dunes].reverse()];
};

const breakwaters: Point[][] = [
  smooth(
    [
      [-1480, -1080],
      [-1560, -1400],
      [-1380, -1610],
      [-1080, -1640],
    ],
    30,
  ),
  smooth(
    [
      [60, -1330],
      [-40, -1560],
      [-330, -1670],
      [-720, -1660],
    ],
    30,
  ),
];

const ferryLines: Point[][] = [
  smooth(
    [
      [-480, -1290],
      [-870, -1500],
      [-930, -1800],
      [-500, -2700],
      [400, -4800],
      [1200, -12_000],
    ],
    200,
  ),
];

/** Everything on the island, by the name of its layer in the tiles, and from which zoom on. */
const contents: Record<string, { from: number; features: () => Feature[] }> = {
  ground: {
    from: 8,
    features: () => [
      ...town()
        .blocks.filter(({ use }) => use !== 'homes')
        .map(({ ring, use }) => area(ring, { use })),
      area(beach(), { use: 'beach' }),
    ],
  },
  water: { from: 8, features: () => [river, ...lakes.map(({ shape }) => shape)].map((ring) => area(ring)) },
  works: {
    from: 11,
    features: () => [
      ...breakwaters.map((points) => line(points, { kind: 'breakwater' })),
      ...ferryLines.map((points) => line(points, { kind: 'ferry', name: 'Mainland ferry' })),
    ],
  },
  building: {
    from: DEEPEST,
    features: () => {
      const random = randomFrom(77);
      return town().blocks.flatMap((block) => buildOn(block, random).map((ring) => area(ring)));
    },
  },
  rail: { from: 9, features: () => town().railway.map((points) => line(points)) },
  street: {
    from: 8,
    features: () =>
      town().streets.map((street) => line(street.line, { kind: street.kind, name: street.name })),
  },
  bridge: {
    from: 13,
    features: () => {
      const { links, corners, streets } = town();
      return links
        .filter(({ bridge }) => bridge)
        .map(({ from, to, street }) => line([corners[from], corners[to]], { kind: streets[street].kind }));
    },
  },
  place: { from: 0, features: () => places.map(({ name, at, kind }) => spot(at, { name, kind })) },
  name: {
    from: 8,
    features: () => [
      ...waters.map(({ name, at, large }) => spot(at, { name, kind: large ? 'sea' : 'bay' })),
      line([...riverLine].reverse(), { name: 'River Fern', kind: 'river' }),
      ...lakes.map(({ name, shape }) => spot(centroid(shape), { name, kind: 'lake' })),
      ...quarters.flatMap(({ name, at, use, largest = 0 }) =>
        name ? [spot(at, { name, kind: use, size: largest > 150_000 ? 2 : 1 })] : [],
      ),
    ],
  },
  poi: {
    from: 12,
    features: () => [
      ...railwayStations.map(({ name, at }) => spot(at, { name, icon: 'rail', rank: 0 })),
      ...pointsOfInterest().map(({ name, at, icon, rank }) => spot(at, { name, icon, rank })),
    ],
  },
};

const indexes = new Map<string, GeoJSONVT>();
const indexOf = (layer: string) => {
  let index = indexes.get(layer);
  if (!index) {
    const data = { type: 'FeatureCollection' as const, features: contents[layer].features() };
    index = new GeoJSONVT(data, { maxZoom: DEEPEST, indexMaxZoom: 4, buffer: 80, tolerance: 3 });
    indexes.set(layer, index);
  }
  return index;
};

function cutTile(z: number, x: number, y: number): Uint8Array | undefined {
  const layers = Object.entries(contents).flatMap(([name, { from }]) => {
    const cut = z >= from && indexOf(name).getTile(z, x, y);
    return cut ? [[name, cut] as const] : [];
  });
  return layers.length ? fromGeojsonVt(Object.fromEntries(layers), { version: 2, extent: 4096 }) : undefined;
}

export const tile = (z: number, x: number, y: number) => keepBuilt(`${z}-${x}-${y}`, () => cutTile(z, x, y));
