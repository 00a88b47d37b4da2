/** Plane geometry in metres: x to the east, y to the north of the town hall. */
export type Point = readonly [x: number, y: number];

export const EARTH_RADIUS = 6_371_008.8;

export const distance = (a: Point, b: Point) => Math.hypot(b[0] - a[0], b[1] - a[1]);
export const between = (a: Point, b: Point, t: number): Point => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
];
export const lineLength = (line: readonly Point[]) =>
  line.reduce((sum, point, i) => (i ? sum + distance(line[i - 1], point) : 0), 0);

/** Area of a ring: positive when it runs anticlockwise. */
export function signedArea(ring: readonly Point[]) {
  let sum = 0;
  for (let i = 0, j = ring.length - 1; i < ring.length; j = i++)
    sum += ring[j][0] * ring[i][1] - ring[i][0] * ring[j][1];
  return sum / 2;
}

export function centroid(ring: readonly Point[]): Point {
  const area = signedArea(ring);
  if (Math.abs(area) < 1) return ring[0];
  let x = 0;
  let y = 0;
  for (let i = 0, j = ring.length - 1; i < ring.length; j = i++) {
    const cross = ring[j][0] * ring[i][1] - ring[i][0] * ring[j][1];
    x += (ring[j][0] + ring[i][0]) * cross;
    y += (ring[j][1] + ring[i][1]) * cross;
  }
  return [x / (6 * area), y / (6 * area)];
}

export function isInside([x, y]: Point, ring: readonly Point[]) {
  let inside = false;
  for (let i = 0, j = ring.length - 1; i < ring.length; j = i++) {
    const [xi, yi] = ring[i];
    const [xj, yj] = ring[j];
    if (yi > y !== yj > y && x < ((xj - xi) * (y - yi)) / (yj - yi) + xi) inside = !inside;
  }
  return inside;
}

/** `isInside` for one ring that is asked often: most places lie outside its frame. */
export function insideTest(ring: readonly Point[]) {
  const xs = ring.map(([x]) => x);
  const ys = ring.map(([, y]) => y);
  const [west, east, south, north] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  return (point: Point) =>
    point[0] > west && point[0] < east && point[1] > south && point[1] < north && isInside(point, ring);
}

/** Where the foot of `point` stands on the segment from a (0) to b (1), and how far away it is. */
export function project(point: Point, a: Point, b: Point) {
  const dx = b[0] - a[0];
  const dy = b[1] - a[1];
  const squared = dx * dx + dy * dy;
  const t = squared
    ? Math.min(1, Math.max(0, ((point[0] - a[0]) * dx + (point[1] - a[1]) * dy) / squared))
    : 0;
  const foot: Point = [a[0] + dx * t, a[1] + dy * t];
  return { t, foot, distance: distance(point, foot) };
}

/** The point that lies `along` metres from the start, with the direction of travel there. */
export function pointAlong(line: readonly Point[], along: number) {
  let left = along;
  for (let i = 1; i < line.length; i++) {
    const length = distance(line[i - 1], line[i]);
    if (left <= length || i === line.length - 1) {
      const t = length ? Math.min(1, Math.max(0, left / length)) : 0;
      const direction: Point = length
        ? [(line[i][0] - line[i - 1][0]) / length, (line[i][1] - line[i - 1][1]) / length]
        : [1, 0];
      return { point: between(line[i - 1], line[i], t), direction };
    }
    left -= length;
  }
  return { point: line[0], direction: [1, 0] as Point };
}

/** A smooth line through the given points, with a vertex about every `step` metres. */
export function smooth(points: readonly Point[], step: number, closed = false): Point[] {
  const at = (i: number) =>
    closed
      ? points[(i + points.length) % points.length]
      : points[Math.min(points.length - 1, Math.max(0, i))];
  const line: Point[] = [];
  const spans = closed ? points.length : points.length - 1;
  for (let i = 0; i < spans; i++) {
    const [a, b, c, d] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    const parts = Math.max(1, Math.round(distance(b, c) / step));
    for (let k = 0; k < parts; k++) {
      const t = k / parts;
      const blend = (n: 0 | 1) =>
        0.5 *
        (2 * b[n] +
          (c[n] - a[n]) * t +
          (2 * a[n] - 5 * b[n] + 4 * c[n] - d[n]) * t * t +
          (3 * b[n] - a[n] - 3 * c[n] + d[n]) * t * t * t);
      line.push([blend(0), blend(1)]);
    }
  }
  if (!closed) line.push(points[points.length - 1]);
  return line;
}

/** The line moved to its left by `by` metres (to its right when negative); a function gives the width by place. */
export function offset(line: readonly Point[], by: number | ((share: number) => number)): Point[] {
  return line.map((point, i) => {
    const before = line[Math.max(0, i - 1)];
    const after = line[Math.min(line.length - 1, i + 1)];
    const length = distance(before, after) || 1;
    const d = typeof by === 'number' ? by : by(i / (line.length - 1));
    return [
      point[0] - ((after[1] - before[1]) / length) * d,
      point[1] + ((after[0] - before[0]) / length) * d,
    ];
  });
}

/** The smallest turned rectangle around a ring, to five degrees. */
export function boundingRectangle(ring: readonly Point[]) {
  let best = { area: Number.POSITIVE_INFINITY, angle: 0, min: [0, 0], max: [0, 0] };
  for (let degrees = 0; degrees < 90; degrees += 5) {
    const angle = (degrees * Math.PI) / 180;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const min = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
    const max = [Number.NEGATIVE_INFINITY, Number.NEGATIVE_INFINITY];
    for (const [x, y] of ring) {
      const u = x * cos + y * sin;
      const v = -x * sin + y * cos;
      min[0] = Math.min(min[0], u);
      min[1] = Math.min(min[1], v);
      max[0] = Math.max(max[0], u);
      max[1] = Math.max(max[1], v);
    }
    const area = (max[0] - min[0]) * (max[1] - min[1]);
    if (area < best.area) best = { area, angle, min, max };
  }
  const { angle, min, max } = best;
  const size = [max[0] - min[0], max[1] - min[1]];
  const middle = [(min[0] + max[0]) / 2, (min[1] + max[1]) / 2];
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const u: Point = [cos, sin];
  const v: Point = [-sin, cos];
  const center: Point = [middle[0] * cos - middle[1] * sin, middle[0] * sin + middle[1] * cos];
  return size[0] >= size[1]
    ? { center, long: u, across: v, length: size[0], width: size[1] }
    : { center, long: v, across: u, length: size[1], width: size[0] };
}

/** Makes a source of numbers from 0 to 1 that are the same at every start. */
export function randomFrom(seed: number) {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let t = state;
    t = Math.imul(t ^ (t >>> 15), t | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}
export type Random = ReturnType<typeof randomFrom>;

/** Smooth unevenness between -1 and 1 over the plane. */
export function unevenness([x, y]: Point, size: number, seed: number) {
  const corner = (i: number, j: number) => {
    let h = Math.imul(i, 374761393) + Math.imul(j, 668265263) + Math.imul(seed, 1274126177);
    h = Math.imul(h ^ (h >>> 13), 1274126177);
    return (((h ^ (h >>> 16)) >>> 0) / 4294967296) * 2 - 1;
  };
  const i = Math.floor(x / size);
  const j = Math.floor(y / size);
  const ease = (t: number) => t * t * (3 - 2 * t);
  const u = ease(x / size - i);
  const v = ease(y / size - j);
  const low = corner(i, j) * (1 - u) + corner(i + 1, j) * u;
  const high = corner(i, j + 1) * (1 - u) + corner(i + 1, j + 1) * u;
  return low * (1 - v) + high * v;
}
