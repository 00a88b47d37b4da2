/*
 * Builds the complete MapLibre style for one theme from a palette, a table of street widths and a
 * few small functions that each return one layer. The ground, streets, buildings and names come
 * from one vector source, while the sea is a single polygon made here from the plan's coastlines.
 * Nothing is kept between calls: the theme picks the colours and the address leads to the tiles
 * and the sprite. The order of the layers is the order of drawing, from the background up to the
 * names of places.
 */
import type {
  ExpressionSpecification,
  FilterSpecification,
  LayerSpecification,
  StyleSpecification,
} from 'maplibre-gl';
import type { Point } from './geometry';
import { CITY_NAME, island, islets } from './plan';
import { toLngLat } from './position';

/**
 * How the city looks by day and by night. Calm on purpose: vehicles are what riders look for.
 *
 * The app puts routes at place 26 of the list and areas at 46 to 52. Everything before 26 is ground and
 * roads, 26 to 45 are the names of streets and sights, and the places' names close the list.
 */

export type Theme = 'light' | 'dark';

/**
 * GeoJSON wants a ring to end on its first point. Slicing instead of reading the first item keeps
 * an empty ring empty.
 */
const closed = (ring: readonly Point[]) => [...ring, ...ring.slice(0, 1)].map(toLngLat);
/**
 * The outer ring of the sea, in which the islands are holes. It stops at 85 degrees because the
 * Web Mercator map ends just beyond that.
 */
const world = [
  [-180, -85],
  [180, -85],
  [180, 85],
  [-180, 85],
  [-180, -85],
];

/**
 * The keys for kinds of ground double as the values of `use` in the tiles, so renaming one here
 * takes its colour and its filter away from the map. `satisfies` demands both themes but keeps the
 * exact keys, and mapStyle accepts only keys that both themes have. A new colour therefore has to
 * be added twice.
 */
export const palettes = {
  light: {
    sea: '#B4D7E6',
    land: '#F5F3EE',
    farmland: '#F1EEDF',
    meadow: '#E4EED4',
    wood: '#C6DDBC',
    park: '#CFE6C1',
    waterside: '#DDEBCF',
    cemetery: '#D6E4CB',
    allotments: '#DFE9CF',
    beach: '#F6EAC4',
    square: '#EFEBE4',
    centre: '#F1EDE6',
    trade: '#F3EAE4',
    industry: '#E9E8E8',
    campus: '#F1EAD9',
    hospital: '#F5E4E2',
    sport: '#C9E5CB',
    building: '#E6E1D8',
    wall: '#D9D3C8',
    pier: '#E3DED4',
    ferry: '#7FAFC8',
    path: '#FFFFFF',
    pedestrian: '#F7F1E6',
    street: '#FFFFFF',
    casing: '#DDD7CC',
    primary: '#FDEDC2',
    primaryCasing: '#E6CE92',
    motorway: '#FAD3A0',
    motorwayCasing: '#E0AC6C',
    rail: '#B3AEA8',
    railBed: '#FFFFFF',
    text: '#4D5358',
    softText: '#7B8288',
    placeText: '#2F3940',
    halo: '#FFFFFF',
    waterText: '#4C84A3',
    parkText: '#4F7D46',
  },
  dark: {
    sea: '#0F1D2B',
    land: '#1C2430',
    farmland: '#1F2830',
    meadow: '#1E2C2F',
    wood: '#1B302C',
    park: '#1E3630',
    waterside: '#1F302F',
    cemetery: '#1F3230',
    allotments: '#212F2E',
    beach: '#343429',
    square: '#28313D',
    centre: '#202936',
    trade: '#242B38',
    industry: '#222834',
    campus: '#272D33',
    hospital: '#2E2933',
    sport: '#20392F',
    building: '#283240',
    wall: '#313C4B',
    pier: '#2A3441',
    ferry: '#35556C',
    path: '#34434A',
    pedestrian: '#3A4452',
    street: '#3B4656',
    casing: '#171E28',
    primary: '#56606E',
    primaryCasing: '#171E28',
    motorway: '#6E6656',
    motorwayCasing: '#171E28',
    rail: '#4A5361',
    railBed: '#1C2430',
    text: '#A9B4C0',
    softText: '#7F8B99',
    placeText: '#DCE4EC',
    halo: '#151C26',
    waterText: '#5D8BAA',
    parkText: '#74A182',
  },
} satisfies Record<Theme, Record<string, string>>;

const regular = ['Inter Medium', 'Arial'];
const bold = ['Inter Bold', 'Arial'];
const italic = ['Inter Italic', 'Arial'];

/**
 * The stops alternate zoom and value, and the zooms must rise. Base 1 grows evenly: with the stops
 * 14, 0, 14.6, 0.75 the value at zoom 14.3 is 0.375. A higher base holds the growth back until
 * close to the next stop. Outside the stops the first or last value stays.
 */
const byZoom = (base: number, ...stops: number[]): ExpressionSpecification =>
  ['interpolate', ['exponential', base], ['zoom'], ...stops] as unknown as ExpressionSpecification;
/**
 * The values are wrapped in `literal` because MapLibre would otherwise read the array as an
 * expression with the first value as its operator.
 */
const is = (key: string, ...values: (string | number)[]): ExpressionSpecification => [
  'in',
  ['get', key],
  ['literal', values],
];

/** Widths of streets in points, at the zooms 10, 12, 14, 16 and 18. */
const widths = {
  motorway: [1.2, 2.6, 5.5, 15, 44],
  primary: [0.8, 2, 4.6, 13, 40],
  secondary: [0.5, 1.4, 3.8, 11, 35],
  tertiary: [0.2, 0.8, 2.8, 9, 30],
  residential: [0, 0.35, 1.7, 6.6, 25],
  pedestrian: [0, 0.2, 1.2, 4.6, 17],
  path: [0, 0.1, 0.7, 1.8, 5],
};
type Road = keyof typeof widths;

/**
 * The place in the list gives the zoom, so each list in `widths` must keep its five steps of two.
 * `extra` widens a street for its edge, more so at closer zooms: a primary street with 1.5
 * measures 4.6 + 1.5 × 0.94 = 6.01 at zoom 14, which leaves about 0.7 on either side. A width of 0
 * stays 0, so that no edge shows where its street has vanished.
 */
const width = (road: Road, extra = 0) =>
  byZoom(
    1.4,
    ...widths[road].flatMap((points, i) => [10 + 2 * i, points + (points && extra * (0.5 + i * 0.22))]),
  );

/**
 * The address must come without a slash at its end, since the paths appended to it begin with one.
 */
export function mapStyle(theme: Theme, address: string): StyleSpecification {
  const colors = palettes[theme];
  const inCity = { source: 'city' } as const;

  // Spreads the uses into pairs of value and colour, so 'farmland' and 'meadow' give one layer
  // with two colours. The land colour at the end is the fallback that `match` requires; the filter
  // lets through only uses that have a pair. Antialiasing is off so that no outlines are drawn
  // where neighbouring areas touch.
  const ground = (id: string, ...uses: (keyof typeof colors)[]): LayerSpecification => ({
    id,
    type: 'fill',
    ...inCity,
    'source-layer': 'ground',
    filter: is('use', ...uses),
    paint: {
      'fill-color': [
        'match',
        ['get', 'use'],
        ...uses.flatMap((use) => [use, colors[use]]),
        colors.land,
      ] as unknown as ExpressionSpecification,
      'fill-antialias': false,
    },
  });
  // The id is separate from the kind because most kinds are drawn twice, as a wide edge and as the
  // street on top of it, and ids must be unique within a style.
  const road = (
    id: string,
    kind: Road,
    color: string,
    minzoom: number,
    extra?: number,
  ): LayerSpecification => ({
    id,
    type: 'line',
    ...inCity,
    'source-layer': 'street',
    minzoom,
    filter: is('kind', kind),
    layout: { 'line-cap': 'round', 'line-join': 'round' },
    paint: { 'line-color': color, 'line-width': width(kind, extra) },
  });
  // An undefined halo falls back to 1.4, while 0 is kept and means none.
  const text = (color: string, halo = 1.4) => ({
    'text-color': color,
    'text-halo-color': colors.halo,
    'text-halo-width': halo,
  });
  // The sizes are pairs of zoom and size for byZoom, and at least one pair is needed. A single
  // pair, as for paths, gives the same size at every zoom. The id comes from the kind, so a kind
  // can have only one such layer.
  const streetName = (kind: Road, minzoom: number, ...sizes: number[]): LayerSpecification => ({
    id: `${kind}-name`,
    type: 'symbol',
    ...inCity,
    'source-layer': 'street',
    minzoom,
    filter: is('kind', kind),
    layout: {
      'symbol-placement': 'line',
      'symbol-spacing': 380,
      'text-field': ['get', 'name'],
      'text-font': regular,
      'text-size': byZoom(1, ...sizes),
      'text-letter-spacing': 0.01,
      'text-max-angle': 32,
      'text-padding': 6,
    },
    paint: text(kind === 'primary' || kind === 'secondary' ? colors.text : colors.softText),
  });
  // A layer shows from its first zoom up to, but not including, its second. Layers for the same
  // places can therefore hand over without a gap or a doubled name: the districts change from one
  // layer to the next at exactly 14.
  const areaName = (
    id: string,
    layer: string,
    filter: FilterSpecification,
    zooms: [from: number, to: number],
    options: {
      color?: string;
      size: ExpressionSpecification | number;
      font?: string[];
      capitals?: boolean;
      halo?: number;
    },
  ): LayerSpecification => ({
    id,
    type: 'symbol',
    ...inCity,
    'source-layer': layer,
    minzoom: zooms[0],
    maxzoom: zooms[1],
    filter,
    layout: {
      'text-field': ['get', 'name'],
      'text-font': options.font ?? regular,
      'text-size': options.size,
      'text-max-width': 7,
      'text-letter-spacing': options.capitals ? 0.09 : 0.01,
      'text-transform': options.capitals ? 'uppercase' : 'none',
      'text-padding': 8,
    },
    paint: text(options.color ?? colors.text, options.halo),
  });
  // Rank 0 is the most important and shows first, from zoom 12.6, while rank 3 waits until 16. The
  // `icon` in the tiles must be a name from the sprite. If the name finds no room, the icon is
  // shown without it. Night only dims the icons, because their colours are fixed in the sprite's
  // image.
  const sight = (rank: number, minzoom: number): LayerSpecification => ({
    id: `sights-${rank}`,
    type: 'symbol',
    ...inCity,
    'source-layer': 'poi',
    minzoom,
    filter: is('rank', rank),
    layout: {
      'icon-image': ['get', 'icon'],
      'icon-size': byZoom(1, 12, 0.62, 15, 0.78, 17, 0.92),
      'icon-padding': 4,
      'text-field': ['get', 'name'],
      'text-font': regular,
      'text-size': byZoom(1, 13, 10.5, 17, 12.5),
      'text-anchor': 'top',
      'text-offset': [0, 0.95],
      'text-max-width': 8,
      'text-optional': true,
    },
    paint: { ...text(colors.text), 'icon-opacity': theme === 'dark' ? 0.82 : 1 },
  });
  // Shared by lakes, bays and the sea, whose names lie on plain water and go without a halo.
  const waterName = { color: colors.waterText, font: italic, halo: 0 };

  return {
    version: 8,
    name: `${CITY_NAME}, ${theme === 'light' ? 'by day' : 'by night'}`,
    sprite: `${address}/sprite/sprite`,
    sources: {
      city: {
        type: 'vector',
        tiles: [`${address}/tiles/{z}/{x}/{y}.pbf`],
        minzoom: 0,
        maxzoom: 14,
        bounds: [-24.9, 46.02, -24.4, 46.3],
      },
      // The sea is drawn around the island, not under it: riders who wait for the map see ground below their
      // vehicles, not water.
      sea: {
        type: 'geojson',
        data: { type: 'Polygon', coordinates: [world, ...[island, ...islets].map(closed)] },
      },
    },
    layers: [
      { id: 'land', type: 'background', paint: { 'background-color': colors.land } },
      { id: 'sea', type: 'fill', source: 'sea', paint: { 'fill-color': colors.sea } },
      ground('fields', 'farmland', 'meadow'),
      ground('woods', 'wood'),
      ground('parks', 'park', 'waterside', 'sport', 'beach'),
      ground('quiet-grounds', 'cemetery', 'allotments'),
      ground('grounds', 'square', 'centre', 'trade', 'industry', 'campus', 'hospital'),
      {
        id: 'water',
        type: 'fill',
        ...inCity,
        'source-layer': 'water',
        paint: { 'fill-color': colors.sea },
      },
      {
        id: 'breakwaters',
        type: 'line',
        ...inCity,
        'source-layer': 'works',
        filter: is('kind', 'breakwater'),
        layout: { 'line-cap': 'round', 'line-join': 'round' },
        paint: { 'line-color': colors.pier, 'line-width': byZoom(2, 12, 1.4, 18, 60) },
      },
      {
        id: 'ferry',
        type: 'line',
        ...inCity,
        'source-layer': 'works',
        filter: is('kind', 'ferry'),
        paint: { 'line-color': colors.ferry, 'line-width': 1.2, 'line-dasharray': [4, 3] },
      },
      {
        id: 'buildings',
        type: 'fill',
        ...inCity,
        'source-layer': 'building',
        minzoom: 14,
        paint: {
          'fill-color': colors.building,
          'fill-outline-color': colors.wall,
          'fill-opacity': byZoom(1, 14, 0, 14.6, 0.75, 16, 1),
        },
      },
      {
        id: 'bridges',
        type: 'line',
        ...inCity,
        'source-layer': 'bridge',
        minzoom: 13,
        paint: {
          'line-color': colors.rail,
          'line-width': byZoom(1.4, 13, 4.6, 14, 7, 16, 18, 18, 50),
        },
      },
      { ...road('path', 'path', colors.path, 14) } as LayerSpecification,
      road('residential-edge', 'residential', colors.casing, 13, 1.2),
      road('tertiary-edge', 'tertiary', colors.casing, 12.5, 1.4),
      road('secondary-edge', 'secondary', colors.casing, 12, 1.5),
      road('primary-edge', 'primary', colors.primaryCasing, 11, 1.5),
      road('motorway-edge', 'motorway', colors.motorwayCasing, 10, 1.6),
      road('pedestrian', 'pedestrian', colors.pedestrian, 13.5),
      road('residential', 'residential', colors.street, 12),
      road('tertiary', 'tertiary', colors.street, 10.5),
      road('secondary', 'secondary', colors.street, 9),
      road('primary', 'primary', colors.primary, 8),
      road('motorway', 'motorway', colors.motorway, 7),
      {
        id: 'rail',
        type: 'line',
        ...inCity,
        'source-layer': 'rail',
        paint: { 'line-color': colors.rail, 'line-width': byZoom(1.4, 10, 0.6, 14, 2, 18, 8) },
      },
      {
        id: 'sleepers',
        type: 'line',
        ...inCity,
        'source-layer': 'rail',
        minzoom: 13,
        paint: {
          'line-color': colors.railBed,
          'line-width': byZoom(1.4, 13, 0.7, 14, 1.1, 18, 5),
          'line-dasharray': [5, 5],
        },
      },
      // The app puts routes below the layers from here on.
      streetName('path', 17, 17, 10),
      streetName('pedestrian', 16, 16, 10, 18, 12),
      streetName('residential', 15.4, 15, 10, 18, 13),
      streetName('tertiary', 14.4, 14, 10, 18, 14),
      streetName('secondary', 13.4, 13, 10, 18, 14.5),
      streetName('primary', 12.8, 12, 10, 18, 15),
      streetName('motorway', 12, 12, 10, 18, 14),
      {
        id: 'ferry-name',
        type: 'symbol',
        ...inCity,
        'source-layer': 'works',
        minzoom: 12,
        filter: is('kind', 'ferry'),
        layout: {
          'symbol-placement': 'line',
          'text-field': ['get', 'name'],
          'text-font': italic,
          'text-size': 11,
        },
        paint: { 'text-color': colors.waterText, 'text-halo-color': colors.sea, 'text-halo-width': 1.5 },
      },
      {
        id: 'river-name',
        type: 'symbol',
        ...inCity,
        'source-layer': 'name',
        minzoom: 12,
        filter: is('kind', 'river'),
        layout: {
          'symbol-placement': 'line',
          'symbol-spacing': 500,
          'text-field': ['get', 'name'],
          'text-font': italic,
          'text-size': byZoom(1, 12, 10, 16, 14),
          'text-letter-spacing': 0.12,
        },
        paint: { 'text-color': colors.waterText },
      },
      areaName('lake-name', 'name', is('kind', 'lake'), [13.5, 24], { ...waterName, size: 11 }),
      areaName('bay-name', 'name', is('kind', 'bay'), [12, 17], {
        ...waterName,
        size: byZoom(1, 12, 10.5, 16, 15),
      }),
      areaName('sea-name', 'name', is('kind', 'sea'), [9.5, 15], {
        ...waterName,
        size: byZoom(1, 10, 11, 14, 17),
      }),
      areaName(
        'small-park-name',
        'name',
        ['all', is('kind', 'park', 'sport', 'square'), is('size', 1)],
        [15, 24],
        {
          size: 11,
          color: colors.parkText,
        },
      ),
      areaName('park-name', 'name', ['all', is('kind', 'park', 'wood', 'sport'), is('size', 2)], [13, 24], {
        size: byZoom(1, 13, 10.5, 17, 13.5),
        color: colors.parkText,
      }),
      areaName('ground-name', 'name', is('kind', 'cemetery'), [15, 24], {
        size: 11,
        color: colors.softText,
      }),
      sight(3, 16),
      sight(2, 15),
      sight(1, 14),
      sight(0, 12.6),
      areaName('hamlet-name', 'place', is('kind', 'village'), [13.5, 16], { size: 14, font: bold }),
      // The app puts areas below the layers from here on.
      areaName('district-name', 'place', is('kind', 'district'), [12.2, 14], {
        size: byZoom(1, 12, 9.5, 14, 12.5),
        capitals: true,
        color: colors.softText,
      }),
      areaName('near-district-name', 'place', is('kind', 'district'), [14, 16.2], {
        size: byZoom(1, 14, 12.5, 16, 15),
        capitals: true,
        color: colors.softText,
      }),
      areaName('village-name', 'place', is('kind', 'village'), [10.6, 13.5], {
        size: byZoom(1, 11, 10.5, 13, 13),
      }),
      areaName('island-name', 'place', is('kind', 'city'), [0, 7], { size: 11 }),
      areaName('far-city-name', 'place', is('kind', 'city'), [7, 10], { size: 14, font: bold }),
      areaName('city-name', 'place', is('kind', 'city'), [10, 12.2], {
        size: byZoom(1, 10, 15, 12, 20),
        font: bold,
        color: colors.placeText,
        halo: 1.8,
      }),
      areaName('near-city-name', 'place', is('kind', 'city'), [12.2, 13], {
        size: 21,
        font: bold,
        color: colors.placeText,
        halo: 1.8,
      }),
    ],
  };
}
