/*
 * Finds the fastest way through the town's streets for one profile and can pack its points into
 * text. Each profile gets its own set of open links, built on first use and kept from then on. A
 * place is moved to the nearest point on a usable link, and an A* search runs from the two corners
 * of the start link to those of the end link. The way is then rebuilt backwards from the arrival
 * corner.
 */
import type { LngLat } from '../../src/foundation/records';
import { between, distance, type Point, project } from './geometry';
import type { StreetKind } from './plan';
import { largestConnected } from './planar';
import { toLngLat, toPoint } from './position';
import { type Link, town } from './town';

export type Profile = 'foot' | 'bike' | 'car';

/** Speeds in kilometres an hour; streets of a kind that a profile lacks are closed to it. */
const speeds: Record<Profile, Partial<Record<StreetKind, number>>> = {
  foot: { primary: 5, secondary: 5, tertiary: 5, residential: 5, pedestrian: 5, path: 5 },
  bike: { primary: 18, secondary: 18, tertiary: 17, residential: 15, pedestrian: 8, path: 12 },
  car: { motorway: 100, primary: 50, secondary: 45, tertiary: 38, residential: 26 },
};

/** Metres from the next street beyond which a place can't be reached. */
const REACH = 900;
const CELL = 250;

/**
 * Holds what one profile may use. The corner lists contain every open link, while the cells
 * contain just those of the largest connected part, so two places found through the cells can
 * always be joined.
 */
interface Ways {
  /** The links that meet at each corner. */
  at: Map<number, Link[]>;
  cells: Map<string, Link[]>;
  seconds(link: Link): number;
}
const known = new Map<Profile, Ways>();

function waysOf(profile: Profile): Ways {
  const ready = known.get(profile);
  if (ready) return ready;
  const { links, streets, corners } = town();
  const open = links.filter(({ street }) => speeds[profile][streets[street].kind]);
  const at = new Map<number, Link[]>();
  for (const link of open)
    for (const corner of [link.from, link.to]) {
      const around = at.get(corner);
      if (around) around.push(link);
      else at.set(corner, [link]);
    }
  // Routes only begin in the largest part that is connected: a street that only a footpath joins to the rest
  // is no place to start a drive.
  const largest = largestConnected(open);
  const cells = new Map<string, Link[]>();
  for (const link of open) {
    // One end is enough to test, since both ends of a link belong to the same part.
    if (!largest.has(link.from)) continue;
    const [a, b] = [corners[link.from], corners[link.to]];
    const keys = new Set(
      [0, 0.25, 0.5, 0.75, 1].map((t) => {
        const [x, y] = between(a, b, t);
        return `${Math.floor(x / CELL)},${Math.floor(y / CELL)}`;
      }),
    );
    for (const key of keys) cells.set(key, [...(cells.get(key) ?? []), link]);
  }
  const ways: Ways = {
    at,
    cells,
    // Dividing by 3.6 turns kilometres an hour into metres a second: 100 metres at 18 km/h take
    // 100 / 5 = 20 seconds.
    seconds: ({ street, length }) => length / ((speeds[profile][streets[street].kind] ?? 1) / 3.6),
  };
  known.set(profile, ways);
  return ways;
}

function nearestLink(point: Point, { cells }: Ways) {
  const { corners } = town();
  // Four cells each way cover at least 1000 metres wherever the point lies in its own cell, so
  // nothing within REACH is missed.
  const rings = Math.ceil(REACH / CELL);
  let best: { link: Link; t: number; foot: Point; distance: number } | undefined;
  for (let i = -rings; i <= rings; i++)
    for (let j = -rings; j <= rings; j++)
      for (const link of cells.get(`${Math.floor(point[0] / CELL) + i},${Math.floor(point[1] / CELL) + j}`) ??
        []) {
        const foot = project(point, corners[link.from], corners[link.to]);
        if (foot.distance < (best?.distance ?? REACH)) best = { link, ...foot };
      }
  return best;
}

interface Route {
  points: LngLat[];
  meters: number;
  milliseconds: number;
  streets: string[];
}

/**
 * The index is 0 for the start and 1 for the end, which lets a caller name the place that failed.
 * If both are out of reach, the start is reported.
 */
export class PlaceOutOfReach extends Error {
  constructor(readonly index: number) {
    super(`Cannot find point ${index}`);
  }
}

/** The fastest way between two places, from kerb to kerb. */
export function findRoute(from: LngLat, to: LngLat, profile: Profile): Route {
  const ways = waysOf(profile);
  const { corners, streets } = town();
  const [start, end] = [from, to].map((place, index) => {
    const found = nearestLink(toPoint(place), ways);
    if (!found) throw new PlaceOutOfReach(index);
    return found;
  });

  const answer = (points: Point[], seconds: number, names: string[]): Route => {
    // Points within 5 centimetres of the one before are dropped. If just one is left it is doubled
    // below, so a route has at least two points.
    const line = points.filter((point, i) => i === 0 || distance(point, points[i - 1]) > 0.05);
    const meters = line.reduce((sum, point, i) => (i ? sum + distance(line[i - 1], point) : 0), 0);
    return {
      points: (line.length > 1 ? line : [line[0], line[0]]).map(toLngLat),
      meters,
      milliseconds: Math.round(seconds * 1000),
      streets: names.filter((name, i) => name && name !== names[i - 1]),
    };
  };
  const nameOf = (link: Link) => streets[link.street].name;
  const alongStart = ways.seconds(start.link);
  // Both places on one link need no search: shares of 0.2 and 0.7 on a link of 20 seconds take 10
  // seconds.
  if (start.link === end.link)
    return answer([start.foot, end.foot], Math.abs(start.t - end.t) * alongStart, [nameOf(start.link)]);

  // The straight line at top speed must never overestimate the time left, or the search could stop
  // at a slower way. This holds as long as no link is shorter than the distance between its
  // corners.
  const fastest = Math.max(...Object.values(speeds[profile])) / 3.6;
  const goal = end.foot;
  const best = new Map<number, { seconds: number; before?: number; by?: Link }>();
  const queue = new Queue();
  const reach = (corner: number, seconds: number, before?: number, by?: Link) => {
    // Only a faster arrival is recorded. Older queue entries for the corner remain, but do no
    // harm, because the best time is looked up again when they are taken.
    if (seconds >= (best.get(corner)?.seconds ?? Number.POSITIVE_INFINITY)) return;
    best.set(corner, { seconds, before, by });
    queue.add(corner, seconds + distance(corners[corner], goal) / fastest);
  };
  // The share t counts from the link's first corner, so going back there costs t of its time and
  // going on costs the rest.
  reach(start.link.from, start.t * alongStart);
  reach(start.link.to, (1 - start.t) * alongStart);

  const alongEnd = ways.seconds(end.link);
  const lastPart = new Map([
    [end.link.from, end.t * alongEnd],
    [end.link.to, (1 - end.t) * alongEnd],
  ]);
  let arrival = { seconds: Number.POSITIVE_INFINITY, corner: -1 };
  // Ranks are lower bounds for the whole trip, so once the smallest is no better than the arrival
  // found, the search is done.
  for (let next = queue.take(); next && next.rank < arrival.seconds; next = queue.take()) {
    const { corner } = next;
    const { seconds } = best.get(corner) as { seconds: number };
    const rest = lastPart.get(corner);
    if (rest !== undefined && seconds + rest < arrival.seconds) arrival = { seconds: seconds + rest, corner };
    for (const link of ways.at.get(corner) ?? [])
      reach(link.from === corner ? link.to : link.from, seconds + ways.seconds(link), corner, link);
  }

  const passed: Point[] = [goal];
  const names: string[] = [nameOf(end.link)];
  // Follows the steps back until a corner reached straight from the start, which has none before
  // it. Points and names are collected in reverse and turned round together.
  for (let corner: number | undefined = arrival.corner; corner !== undefined; ) {
    passed.push(corners[corner]);
    const step = best.get(corner);
    if (step?.by) names.push(nameOf(step.by));
    corner = step?.before;
  }
  passed.push(start.foot);
  names.push(nameOf(start.link));
  return answer(passed.reverse(), arrival.seconds, names.reverse());
}

/** A queue that gives the smallest rank first. */
class Queue {
  /**
   * A binary heap in an array: the children of i are at 2i + 1 and 2i + 2, and no parent ranks
   * above its children.
   */
  private heap: { corner: number; rank: number }[] = [];

  add(corner: number, rank: number) {
    const { heap } = this;
    let i = heap.push({ corner, rank }) - 1;
    while (i > 0) {
      const parent = (i - 1) >> 1;
      if (heap[parent].rank <= heap[i].rank) break;
      [heap[parent], heap[i]] = [heap[i], heap[parent]];
      i = parent;
    }
  }

  /**
   * The last entry moves to the top and sinks below smaller children. An empty queue gives
   * undefined, which ends the search loop.
   */
  take() {
    const { heap } = this;
    const first = heap[0];
    const last = heap.pop();
    if (heap.length && last) {
      heap[0] = last;
      for (let i = 0; ; ) {
        const [left, right] = [2 * i + 1, 2 * i + 2];
        let least = i;
        if (left < heap.length && heap[left].rank < heap[least].rank) least = left;
        if (right < heap.length && heap[right].rank < heap[least].rank) least = right;
        if (least === i) break;
        [heap[least], heap[i]] = [heap[i], heap[least]];
        i = least;
      }
    }
    return first;
  }
}

/** Writes points in the compressed form of the route service: latitude first, five decimals. */
export function encodeLine(points: LngLat[]): string {
  let text = '';
  let before = [0, 0];
  for (const [longitude, latitude] of points) {
    const now = [Math.round(latitude * 1e5), Math.round(longitude * 1e5)];
    for (const axis of [0, 1]) {
      // Each number is the step from the point before, taken between rounded values so that errors
      // don't add up. The lowest bit carries the sign: 3 becomes 6, and -3 becomes 5.
      let value = (now[axis] - before[axis]) << 1;
      if (value < 0) value = ~value;
      // Five bits are written at a time, lowest first, and 0x20 marks that more follow. A step of
      // 100 is 200 after the shift and gives "gE".
      for (; value >= 0x20; value >>= 5) text += String.fromCharCode((0x20 | (value & 0x1f)) + 63);
      text += String.fromCharCode(value + 63);
    }
    before = now;
  }
  return text;
}
