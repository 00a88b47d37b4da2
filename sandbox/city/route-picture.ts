import type { LngLat } from '../../src/foundation/records';
import type { Point } from './geometry';
import { island, lakes, river } from './plan';
import { toPoint } from './position';
import { findRoute, PlaceOutOfReach } from './router';
import { palettes, type Theme } from './style';
import { town } from './town';

/** Size of the finished picture in points, twice that of the app's card. */
const [WIDTH, HEIGHT] = [780, 420];
/** Metres that the picture shows from left to right at least, so that the rider knows a street or two. */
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
const streetKinds = (Object.keys(streetWidths) as (keyof typeof streetWidths)[]).reverse();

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
  /**
   * Lines that look alike become one shape: phones and browsers draw a picture anew whenever it scrolls by.
   */
  const shape = (lines: readonly (readonly Point[])[], looks: string) => {
    const drawn = lines.map((line) => {
      const points = line.map(at);
      return `M${points.filter((point, index) => point !== points[index - 1]).join(' ')}`;
    });
    return drawn.length ? `<path d="${drawn.join('')}" ${looks}/>` : '';
  };
  const path = (lines: readonly (readonly Point[])[], stroke: string, width: number) =>
    shape(
      lines,
      `stroke="${stroke}" stroke-width="${width.toFixed(1)}" fill="none" stroke-linecap="round" stroke-linejoin="round"`,
    );
  const area = (rings: readonly (readonly Point[])[], fill: string) => shape(rings, `fill="${fill}"`);
  const dot = (point: Point, fill: string) => {
    const [x, y] = at(point).split(',');
    return `<circle cx="${x}" cy="${y}" r="11" fill="${fill}" stroke="#FFFFFF" stroke-width="5"/>`;
  };

  const isNear = ([x, y]: Point) =>
    Math.abs(x - middle[0]) < 0.52 * across && Math.abs(y - middle[1]) < (0.55 * across * HEIGHT) / WIDTH;
  const { blocks, streets } = town();
  /** The pieces of a street that can be seen. */
  const seenOf = (line: readonly Point[]) => {
    const pieces: Point[][] = [];
    line.forEach((point, index) => {
      const next = line[index + 1];
      if (!next || !(isNear(point) || isNear(next))) return;
      const last = pieces.at(-1);
      if (last?.at(-1) === point) last.push(next);
      else pieces.push([point, next]);
    });
    return pieces;
  };
  // Small streets are drawn first, and left out where they would only be a hair.
  const nearby = streetKinds
    .map((kind) => ({ kind, width: streetWidths[kind] * scale }))
    .filter(({ width }) => width > 1.4)
    .map(({ kind, width }) => ({
      lines: streets.filter((street) => street.kind === kind).flatMap(({ line }) => seenOf(line)),
      width,
      color: kind === 'motorway' || kind === 'primary' ? colors[kind] : colors.street,
    }));

  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">`,
    `<rect width="${WIDTH}" height="${HEIGHT}" fill="${colors.sea}"/>`,
    area([island], colors.land),
    ...greens.map((use) =>
      area(
        blocks.filter((block) => block.use === use && block.ring.some(isNear)).map(({ ring }) => ring),
        colors[use],
      ),
    ),
    area([river, ...lakes.map(({ shape: ring }) => ring)], colors.sea),
    ...nearby.map(({ lines, width }) => path(lines, colors.casing, width + 2)),
    ...nearby.map(({ lines, width, color }) => path(lines, color, width)),
    path([way], '#FFFFFF', 13),
    path([way], '#2563EB', 8),
    dot(way[0], '#2563EB'),
    dot(way[way.length - 1], '#0E121B'),
    '</svg>',
  ].join('');
}
