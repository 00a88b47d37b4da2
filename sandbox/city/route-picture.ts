import type { LngLat } from '../../src/foundation/records';
import { distance, type Point } from './geometry';
import { island, lakes, river } from './plan';
import { toPoint } from './position';
import { findRoute, PlaceOutOfReach } from './router';
import { palettes, type Theme } from './style';
import { town } from './town';

/** Points of the finished picture, twice what the app's card has. */
const [WIDTH, HEIGHT] = [780, 420];
/** The least that is shown from left to right, in metres: the rider knows a street or two. */
const LEAST = 700;
/** Free space around the route, as a share of it. */
const AROUND = 1.5;

const streetWidths = {
  motorway: 16,
  primary: 14,
  secondary: 12,
  tertiary: 10,
  residential: 8,
  pedestrian: 6,
  path: 2,
} as const;

const greens = [
  'park',
  'wood',
  'sport',
  'cemetery',
  'meadow',
  'allotments',
  'waterside',
  'farmland',
] as const;

function wayBetween(from: LngLat, to: LngLat): Point[] {
  try {
    return findRoute(from, to, 'bike').points.map(toPoint);
  } catch (error) {
    if (error instanceof PlaceOutOfReach) return [toPoint(from), toPoint(to)];
    throw error;
  }
}

/** A small map of the town with the way of a finished ride, as SVG. */
export function drawRoute(from: LngLat, to: LngLat, theme: Theme): string {
  const way = wayBetween(from, to);
  const colors = palettes[theme];
  const [xs, ys] = [0, 1].map((axis) => way.map((point) => point[axis]));
  const [left, right, bottom, top] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const across = Math.max(LEAST, (right - left) * AROUND, ((top - bottom) * AROUND * WIDTH) / HEIGHT);
  const middle: Point = [(left + right) / 2, (bottom + top) / 2];
  const scale = WIDTH / across;

  const at = ([x, y]: Point) =>
    `${((x - middle[0]) * scale + WIDTH / 2).toFixed()},${(HEIGHT / 2 - (y - middle[1]) * scale).toFixed()}`;
  const path = (points: readonly Point[], looks: string) =>
    `<polyline points="${points.map(at).join(' ')}" fill="none" stroke-linecap="round" stroke-linejoin="round" ${looks}/>`;
  const area = (ring: readonly Point[], fill: string) =>
    `<polygon points="${ring.map(at).join(' ')}" fill="${fill}"/>`;
  const dot = (point: Point, fill: string) => {
    const [x, y] = at(point).split(',');
    return `<circle cx="${x}" cy="${y}" r="11" fill="${fill}" stroke="#FFFFFF" stroke-width="5"/>`;
  };

  const isNear = (line: readonly Point[]) => line.some((point) => distance(point, middle) < 0.62 * across);
  const { blocks, streets } = town();
  const nearby = streets.filter(({ line }) => isNear(line));
  const wide = (kind: keyof typeof streetWidths) => Math.max(1.5, streetWidths[kind] * scale);
  const streetColor = (kind: string) =>
    kind === 'motorway' || kind === 'primary' ? colors[kind] : colors.street;

  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">`,
    `<rect width="${WIDTH}" height="${HEIGHT}" fill="${colors.sea}"/>`,
    area(island, colors.land),
    ...greens.flatMap((use) =>
      blocks
        .filter((block) => block.use === use && isNear(block.ring))
        .map(({ ring }) => area(ring, colors[use])),
    ),
    ...[river, ...lakes.map(({ shape }) => shape)].map((ring) => area(ring, colors.sea)),
    ...nearby.map(({ kind, line }) =>
      path(line, `stroke="${colors.casing}" stroke-width="${wide(kind) + 2}"`),
    ),
    ...nearby.map(({ kind, line }) =>
      path(line, `stroke="${streetColor(kind)}" stroke-width="${wide(kind)}"`),
    ),
    path(way, 'stroke="#FFFFFF" stroke-width="13"'),
    path(way, 'stroke="#2563EB" stroke-width="8"'),
    dot(way[0], '#2563EB'),
    dot(way[way.length - 1], '#0E121B'),
    '</svg>',
  ].join('');
}
