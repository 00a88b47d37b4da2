/*
 * Translates between places in the town and street addresses. `nearestStreet` looks up the closest
 * named street in a grid of street parts that is built at the first call and then kept.
 * `addressAt` turns the result into a house number, and `doorOf` goes the other way. Both
 * directions count in steps of `PLOT`, so a door leads back to its own number only while they
 * share it.
 */
import { distance, type Point, pointAlong, project } from './geometry';
import { placeAt, type Street, town } from './town';

/**
 * Metres of street for each pair of numbers: the first 11 m hold 1 on the left and 2 on the right.
 */
const PLOT = 11;
const CELL = 120;

interface Side {
  street: Street;
  /** Metres from the street's start. */
  along: number;
  /**
   * As seen when looking from the street's start to its end.
   */
  left: boolean;
  distance: number;
  foot: Point;
}

let cells: Map<string, { street: Street; part: number; before: number }[]> | undefined;

function nearbyParts([x, y]: Point, reach: number) {
  if (!cells) {
    cells = new Map();
    for (const street of town().streets) {
      if (!street.name || street.kind === 'motorway') continue;
      let before = 0;
      for (let part = 1; part < street.line.length; part++) {
        const [a, b] = [street.line[part - 1], street.line[part]];
        // Samples lie less than a cell apart: a part of 300 m gets 4 steps of 75 m. The set keeps
        // a part from being filed twice in one cell.
        const steps = Math.ceil(distance(a, b) / CELL) + 1;
        const keys = new Set<string>();
        for (let i = 0; i <= steps; i++)
          keys.add(
            `${Math.floor((a[0] + ((b[0] - a[0]) * i) / steps) / CELL)},${Math.floor((a[1] + ((b[1] - a[1]) * i) / steps) / CELL)}`,
          );
        for (const key of keys) cells.set(key, [...(cells.get(key) ?? []), { street, part, before }]);
        before += distance(a, b);
      }
    }
  }
  const found = [];
  for (let i = Math.floor((x - reach) / CELL); i <= Math.floor((x + reach) / CELL); i++)
    for (let j = Math.floor((y - reach) / CELL); j <= Math.floor((y + reach) / CELL); j++)
      found.push(...(cells.get(`${i},${j}`) ?? []));
  return found;
}

/** Finds the nearest named street and where along it the place lies. */
export function nearestStreet(point: Point): Side {
  for (let reach = CELL; ; reach *= 3) {
    let best: Side | undefined;
    for (const { street, part, before } of nearbyParts(point, reach)) {
      const [a, b] = [street.line[part - 1], street.line[part]];
      const foot = project(point, a, b);
      if (best && foot.distance >= best.distance) continue;
      const left = (b[0] - a[0]) * (point[1] - a[1]) - (b[1] - a[1]) * (point[0] - a[0]) > 0;
      best = {
        street,
        along: before + foot.t * distance(a, b),
        left,
        distance: foot.distance,
        foot: foot.foot,
      };
    }
    // A street farther away than `reach` may be beaten by one in a cell not searched yet, so the
    // search widens first. Beyond 30 km whatever was found counts.
    if (best && (best.distance < reach || reach > 30_000)) return best;
  }
}

/**
 * The house number at a place of a street: odd on the left, even on the right, counted from the street's
 * start.
 */
const numberAt = (along: number, left: boolean) => 2 * Math.floor(along / PLOT) + (left ? 1 : 2);

export const lastNumber = (street: Street) => numberAt(street.length, false);

/** The front door of a house, a few metres beside the street. */
export function doorOf(street: Street, number: number): Point {
  // The middle of the plot: number 24 gives 11 * 11 + 5.5 = 126.5 m, which `numberAt` turns back
  // into 24 on the right.
  const { point, direction } = pointAlong(street.line, Math.floor((number - 1) / 2) * PLOT + PLOT / 2);
  const side = number % 2 ? 8 : -8;
  return [point[0] - direction[1] * side, point[1] + direction[0] * side];
}

export function addressAt(point: Point) {
  const { street, along, left } = nearestStreet(point);
  const { name, postcode } = placeAt(point);
  return { street: street.name, number: numberAt(along, left), postcode, district: name };
}
