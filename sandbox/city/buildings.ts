/*
 * Fills a block of the town with the outlines of its buildings. `buildOn` tidies the block's ring
 * and then either cuts halls out of it or lines up houses between two inset rings, the front line
 * and the yard line. Rings have to run with their inside on the left, because `inset` and the
 * houses' depth both move points to the left of each side. All variety comes from `random`, so the
 * order of its calls is part of the result.
 */
import { between, boundingRectangle, distance, type Point, type Random, signedArea } from './geometry';
import type { Block } from './streets';

interface Manner {
  /** Metres from the middle of the street to the front door. */
  setback: number;
  depth: number;
  /** Shortest and longest front of a house, in metres. */
  front: [min: number, max: number];
  gap: number;
}

/**
 * Limits are exclusive: a density of 0.74 falls into the second manner. Other uses, and densities
 * up to 0.05, get no houses.
 */
const mannerOf = ({ density, use }: Block): Manner | undefined => {
  if (use !== 'homes' && use !== 'centre') return;
  if (density > 0.74) return { setback: 6.5, depth: 12, front: [26, 60], gap: 0 };
  if (density > 0.42) return { setback: 9, depth: 12, front: [34, 70], gap: 2.5 };
  if (density > 0.24) return { setback: 12, depth: 11, front: [18, 34], gap: 7 };
  if (density > 0.05) return { setback: 14, depth: 10, front: [12, 17], gap: 13 };
};

/**
 * Builds the houses of a block: rows along the streets with yards behind them, and halls where people work.
 */
export function buildOn(block: Block, random: Random): Point[][] {
  const ring = straighten(block.ring);
  if (['industry', 'trade', 'hospital', 'campus'].includes(block.use))
    return halls(ring, block.use === 'industry' ? 0.74 : 0.5, random);
  const manner = mannerOf(block);
  if (!manner || ring.length < 3) return [];
  const { width } = boundingRectangle(ring);
  // What is left between the front line and the middle of the block. With a width of 50 m and a
  // setback of 6.5 m that is 18.5 m, more than 12 * 1.25 = 15, so there is room for a yard.
  const room = width / 2 - manner.setback;
  if (room < 4) return [];
  const outer = inset(ring, manner.setback);
  if (!outer) return [];
  const inner = room > manner.depth * 1.25 && inset(ring, manner.setback + manner.depth);
  // Without a yard, a small block becomes one single building and a larger one is split into
  // halls.
  if (!inner) return signedArea(outer) < 2500 ? [outer] : halls(ring, 0.5, random);

  const detached = manner.gap > 5;
  return ring.flatMap((_, i) => {
    // `inset` keeps the number and order of corners, so one index means the same corner in `ring`,
    // `outer` and `inner`.
    const next = (i + 1) % ring.length;
    const side = distance(outer[i], outer[next]);
    const inwards: Point = [
      (-(outer[next][1] - outer[i][1]) / side) * manner.depth,
      ((outer[next][0] - outer[i][0]) / side) * manner.depth,
    ];
    const houses: Point[][] = [];
    // Detached houses start 13 m from the corner in both manners, which leaves room for the depth
    // of the houses on the side before.
    for (let start = detached ? Math.max(manner.gap, manner.depth + 2) : manner.gap; side - start > 7; ) {
      const wanted = manner.front[0] + random() * (manner.front[1] - manner.front[0]);
      const rest = side - manner.gap - start - wanted;
      // A remainder too short for another house goes to this one. With 40 m left, no gap, a
      // shortest front of 26 m and 30 m wanted, 10 m would remain; that is below 15.6, so the
      // front takes all 40 m.
      const front = rest < manner.front[0] * 0.6 ? side - manner.gap - start : wanted;
      if (front < 6) break;
      // Shares of the side instead of metres, because the inner side is of another length; the
      // same shares there give the back corners.
      const [t, u] = [start / side, (start + front) / side];
      const [a, b] = [between(outer[i], outer[next], t), between(outer[i], outer[next], u)];
      if (!detached)
        // The houses of a terrace meet at the corners, and some have a wing towards the yard.
        houses.push([a, b, ...[u, t].map((end) => between(inner[i], inner[next], end))]);
      // Some plots stay empty.
      else if (random() > 0.1) {
        const depth = 0.8 + random() * 0.4;
        houses.push([
          a,
          b,
          ...[b, a].map(([x, y]): Point => [x + inwards[0] * depth, y + inwards[1] * depth]),
        ]);
      }
      start += front + manner.gap;
    }
    return houses;
  });
}

function halls(ring: Point[], share: number, random: Random): Point[][] {
  const { center, long, across, length, width } = boundingRectangle(ring);
  const ground = inset(ring, 15);
  if (!ground) return [];
  // Each part is 55 to 115 m long before rounding, and even a short block gets one.
  const parts = Math.max(1, Math.round(length / (55 + random() * 60)));
  const rows = width > 130 ? 2 : 1;
  const result: Point[][] = [];
  for (let i = 0; i < parts; i++)
    for (let row = 0; row < rows; row++) {
      // Metres from the centre along the block. For 200 m in two parts with a share of 0.5, the
      // first hall runs from -100 to -34 and the next starts at 0.
      const [u0, u1] = [(i / parts - 0.5) * length, ((i + share + 0.16) / parts - 0.5) * length];
      const v0 = (row / rows - 0.5) * width;
      const v1 = v0 + (width / rows) * (share + random() * 0.15);
      let hall = ground;
      for (const [axis, from, to] of [
        [long, u0, u1],
        [across, v0, v1],
      ] as const) {
        hall = cutOff(hall, center, axis, from);
        // Turning the axis round makes "at least -to" mean "at most `to`", so the two cuts leave
        // the strip between `from` and `to`.
        hall = cutOff(hall, center, [-axis[0], -axis[1]], -to);
      }
      if (hall.length > 2 && signedArea(hall) > 250) result.push(hall);
    }
  return result;
}

/** The part of the ring that lies at least `from` metres from the centre in that direction. */
function cutOff(ring: Point[], center: Point, [x, y]: Point, from: number): Point[] {
  const height = (point: Point) => (point[0] - center[0]) * x + (point[1] - center[1]) * y - from;
  return ring.flatMap((point, i) => {
    const next = ring[(i + 1) % ring.length];
    const [a, b] = [height(point), height(next)];
    const kept = a >= 0 ? [point] : [];
    // Where a side crosses the line, the crossing becomes a corner: heights of 3 and -1 put it at
    // 3 / 4 of the side. The heights differ in sign here, so the divisor is not zero.
    return a >= 0 === b >= 0 ? kept : [...kept, between(point, next, a / (a - b))];
  });
}

/** The ring without corners that hardly turn and without very short sides. */
function straighten(ring: Point[]): Point[] {
  const apart = ring.filter((point, i) => distance(point, ring[(i + ring.length - 1) % ring.length]) > 3);
  return apart.filter((point, i) => {
    const a = apart[(i + apart.length - 1) % apart.length];
    const b = apart[(i + 1) % apart.length];
    // The sine of the turn; 0.1 is a little under 6 degrees.
    const turn =
      ((point[0] - a[0]) * (b[1] - point[1]) - (point[1] - a[1]) * (b[0] - point[0])) /
      (distance(a, point) * distance(point, b) || 1);
    return Math.abs(turn) > 0.1;
  });
}

/** The ring with every side moved inwards; undefined when it is too narrow for that. */
function inset(ring: Point[], by: number): Point[] | undefined {
  const moved = ring.map((point, i): Point => {
    const a = ring[(i + ring.length - 1) % ring.length];
    const b = ring[(i + 1) % ring.length];
    const [la, lb] = [distance(a, point) || 1, distance(point, b) || 1];
    const na: Point = [-(point[1] - a[1]) / la, (point[0] - a[0]) / la];
    const nb: Point = [-(b[1] - point[1]) / lb, (b[0] - point[0]) / lb];
    // Puts the corner `by` metres from both sides: at a right angle it moves by that much along
    // each normal. The lower bound of 0.35 keeps sharp corners from shooting far inwards.
    const scale = by / Math.max(0.35, 1 + na[0] * nb[0] + na[1] * nb[1]);
    return [point[0] + (na[0] + nb[0]) * scale, point[1] + (na[1] + nb[1]) * scale];
  });
  // A side that now points the other way, or has shrunk to nothing, shows that the ring has folded
  // over itself.
  const turned = ring.some((point, i) => {
    const next = (i + 1) % ring.length;
    return (
      (ring[next][0] - point[0]) * (moved[next][0] - moved[i][0]) +
        (ring[next][1] - point[1]) * (moved[next][1] - moved[i][1]) <=
      0
    );
  });
  return turned || signedArea(moved) < 40 ? undefined : moved;
}
