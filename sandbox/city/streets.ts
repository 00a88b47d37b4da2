/*
 * Grows a town's streets and blocks from the main roads of the plan. The roads and shores are cut
 * at their crossings, and each area they enclose is halved by new streets, again and again, until
 * it is small enough to become a block with a land use and a density. Parks then get paths, and
 * all lines are cut at their crossings once more to give the final network. One random sequence
 * with a fixed seed runs through all of this, so an added, removed or reordered draw changes
 * everything grown after it.
 */
import {
  between,
  boundingRectangle,
  centroid,
  distance,
  isInside,
  type Point,
  project,
  randomFrom,
  signedArea,
  smooth,
  unevenness,
} from './geometry';
import {
  inWater,
  type LandUse,
  type PlanLine,
  quarters,
  roads,
  type StreetKind,
  settlements,
  shores,
} from './plan';
import { cutAtCrossings, enclosedAreas, type Network } from './planar';

export interface Block {
  ring: Point[];
  area: number;
  use: LandUse;
  /**
   * Set only when a quarter of the plan claims the block.
   */
  name?: string;
  /** How densely the block is built on, from 0 (fields) to 1 (the old town). */
  density: number;
}

/**
 * Must stay below the 50 of the grid cells in growStreets, because settle looks no further than
 * the neighbouring cells.
 */
const JUNCTION_REACH = 32;

/**
 * Takes the strongest settlement instead of adding them up, and gives 0 out of reach of them all.
 * Density is the full weight up to the core and falls evenly to 0 at the reach: with weight 0.8,
 * core 500 and reach 1500, a point 1000 away gets 0.4. The noise stretches or shrinks the
 * distance, so that towns do not end in perfect circles.
 */
export function densityAt(point: Point) {
  let density = 0;
  for (const { at, core, reach, weight } of settlements) {
    const away = distance(point, at) * (1 + 0.22 * unevenness(point, 700, 11));
    density = Math.max(density, weight * Math.min(1, Math.max(0, (reach - away) / (reach - core))));
  }
  return density;
}

/** How large a block grows before another street cuts through it, in square metres. */
function blockSize(density: number) {
  if (density <= 0.03) return 900_000;
  if (density < 0.12) return 60_000;
  if (density < 0.35) return 21_000 - (density - 0.12) * 30_000;
  // At density 0.6 this gives 10,000. The floor of 4,600 takes over from about 0.94.
  return Math.max(4_600, 14_000 - (density - 0.35) * 16_000);
}

/**
 * The first match wins, and a quarter without `largest` never matches. The lower limit keeps
 * slivers from taking the name: with a largest of 28,000 the area must be above 2,000, unless the
 * quarter reaches beyond 500.
 */
const quarterOf = (ring: readonly Point[], area: number) => {
  const middle = centroid(ring);
  return quarters.find(
    ({ at, reach, largest = 0 }) =>
      distance(middle, at) < reach && area < largest && (area > largest / 14 || reach > 500),
  );
};

/** Lengthens lines that end a little short of another road, so that they meet it. */
function joinEnds(lines: PlanLine[]): PlanLine[] {
  return lines.map((line) => {
    if (line.kind === 'rail') return line;
    const nearest = (end: Point) => {
      // The starting distance is the limit: an end with no other road within 130 stays where it
      // is. A foot is also refused when the point halfway to it lies in water, so that no road is
      // drawn out across a channel.
      let best = { foot: end, distance: 130 };
      for (const other of lines)
        if (other !== line && other.kind !== 'rail')
          for (let i = 1; i < other.points.length; i++) {
            const foot = project(end, other.points[i - 1], other.points[i]);
            if (foot.distance < best.distance && !inWater(between(end, foot.foot, 0.5))) best = foot;
          }
      return best.foot;
    };
    const { points } = line;
    return {
      ...line,
      points: [nearest(points[0]), ...points.slice(1, -1), nearest(points[points.length - 1])],
    };
  });
}

/** Lays the walks of a park: a round in its middle, reached from the streets around it. */
function layPaths({ ring, use, area }: Block, random: () => number): PlanLine[] {
  const middle = centroid(ring);
  if (!['park', 'cemetery', 'wood', 'campus'].includes(use) || area < 14_000 || !isInside(middle, ring))
    return [];
  const reach = (toward: Point) => between(middle, toward, 0.42 + 0.16 * random());
  // Picks about five corners, spread around the ring: of 23 corners every fifth is taken, which
  // gives five gates.
  const gates = ring.filter((_, i) => i % Math.max(1, Math.round(ring.length / 5)) === 0);
  if (gates.length < 3) return [];
  const turns = gates.map(reach);
  const round = smooth(turns, 30, true);
  return [
    { kind: 'path', points: [...round, round[0]] },
    ...gates.map((gate, i): PlanLine => {
      const bend: Point = [
        (gate[0] + turns[i][0]) / 2 + (random() - 0.5) * 30,
        (gate[1] + turns[i][1]) / 2 + (random() - 0.5) * 30,
      ];
      return { kind: 'path', points: smooth([gate, bend, turns[i]], 30) };
    }),
  ];
}

/** Lays the streets, by cutting every area between the main roads until its blocks have a town's size. */
export function growStreets() {
  const random = randomFrom(1871);
  const plan = [...joinEnds(roads), ...shores];
  const skeleton = cutAtCrossings(plan);
  const lines: PlanLine[] = [...plan];
  const blocks: Block[] = [];

  const junctions = new Map<string, Point[]>();
  const addJunction = (point: Point) => {
    const key = `${Math.floor(point[0] / 50)},${Math.floor(point[1] / 50)}`;
    const cell = junctions.get(key);
    if (cell) cell.push(point);
    else junctions.set(key, [point]);
  };
  const degree = new Int8Array(skeleton.nodes.length);
  for (const { from, to } of skeleton.edges) {
    degree[from]++;
    degree[to]++;
  }
  skeleton.nodes.forEach((node, i) => {
    // Nodes with one or two edges are ends and bends, not crossings, so streets are not drawn to
    // them.
    if (degree[i] > 2) addJunction(node);
  });

  /**
   * Moves a crossing to the nearest one on the same street: two streets that almost meet there shall meet.
   */
  const settle = (point: Point, a: Point, b: Point) => {
    let best: Point | undefined;
    let reach = JUNCTION_REACH;
    const i = Math.floor(point[0] / 50);
    const j = Math.floor(point[1] / 50);
    for (let di = -1; di <= 1; di++)
      for (let dj = -1; dj <= 1; dj++)
        for (const junction of junctions.get(`${i + di},${j + dj}`) ?? [])
          if (distance(junction, point) < reach && project(junction, a, b).distance < 0.4) {
            best = junction;
            reach = distance(junction, point);
          }
    return best ?? point;
  };

  const split = (ring: Point[]) => {
    const area = signedArea(ring);
    if (area < 300) return;
    const middle = centroid(ring);
    // A large area is still cut although its middle is in water, since it may hold land around a
    // lake.
    if (inWater(middle) && area < 400_000) return;
    const { center, long, across, length, width } = boundingRectangle(ring);
    // The highest density counts, so a wide area of fields that touches a town at one edge is
    // still cut up.
    const samples = area > 120_000 ? [middle, center, ...ring.filter((_, i) => i % 5 === 0)] : [middle];
    const density = Math.max(...samples.map(densityAt));
    const quarter = quarterOf(ring, area);
    // A matching quarter is by definition smaller than its `largest`, so the test below makes it a
    // block at once and it is never cut further.
    const wanted = quarter?.largest ?? blockSize(density) * (0.75 + random() * 0.5);
    const leaf = () => {
      const use = quarter?.use ?? landUse(middle, density, width, area);
      blocks.push({ ring, area, use, name: quarter?.name, density: densityAt(middle) });
    };
    if (area < wanted * 1.25 || length < 70) return leaf();

    const aim = (random() - 0.5) * 0.16;
    // Tried in order until one fits: near the middle across the long side first, then further off,
    // then the other way. The shift is a share of the reach, so 0.2 on a block 200 long moves the
    // cut 40 from the centre.
    const attempts: [shift: number, direction: Point, along: Point, reach: number, span: number][] = [
      ...[aim, 0.2, -0.2, 0.33, -0.33].map(
        (shift) => [shift, across, long, length, width] as [number, Point, Point, number, number],
      ),
      // A block with a dent may only be cut the other way.
      ...[aim, 0.2, -0.2].map(
        (shift) => [shift, long, across, width, length] as [number, Point, Point, number, number],
      ),
    ];
    for (const [shift, direction, along, reach, longest] of attempts) {
      const through: Point = [center[0] + along[0] * reach * shift, center[1] + along[1] * reach * shift];
      const cut = cutAcross(ring, through, direction, settle);
      if (!cut) continue;
      const span = distance(cut.p, cut.q);
      if (span > Math.max(longest * 1.25, 60) || span < 18) continue;
      // Long streets outside the dense town bow by up to 5 % of their length to either side, so
      // one of 200 by at most 10. The sine below is 0 at both ends, which keeps them on the ring.
      const bend = density < 0.4 && span > 130 ? (random() - 0.5) * span * 0.1 : 0;
      const street = bend
        ? [0, 0.2, 0.4, 0.6, 0.8, 1].map((t): Point => {
            const point = between(cut.p, cut.q, t);
            const bow = Math.sin(t * Math.PI) * bend;
            return [
              point[0] - ((cut.q[1] - cut.p[1]) / span) * bow,
              point[1] + ((cut.q[0] - cut.p[0]) / span) * bow,
            ];
          })
        : [cut.p, cut.q];
      if ([0.25, 0.5, 0.75].some((t) => inWater(between(cut.p, cut.q, t)))) continue;
      const [one, other] = cut.halves(street);
      const [areaOne, areaOther] = [signedArea(one), signedArea(other)];
      if (areaOne < area * 0.12 || areaOther < area * 0.12) continue;
      // Recorded only once the cut is accepted, and before the halves are split, so that their
      // streets can meet these ends.
      addJunction(cut.p);
      addJunction(cut.q);
      const kind: StreetKind =
        area > 1_000_000 ? 'tertiary' : area > 170_000 && density > 0.12 ? 'tertiary' : 'residential';
      lines.push({ points: street, kind });
      split(one);
      split(other);
      return;
    }
    // No cut fitted, so the area stays whole even if it is larger than wanted.
    leaf();
  };
  for (const area of enclosedAreas(skeleton)) split(area);
  for (const block of blocks) lines.push(...layPaths(block, random));
  return { network: cutAtCrossings(lines) as Network, blocks };
}

/** The two points where a line through `through` leaves the ring, and the ring's two halves. */
function cutAcross(
  ring: Point[],
  through: Point,
  direction: Point,
  settle: (point: Point, a: Point, b: Point) => Point,
) {
  const crossings: { at: number; side: number; point: Point }[] = [];
  for (let i = 0; i < ring.length; i++) {
    const a = ring[i];
    const b = ring[(i + 1) % ring.length];
    const da = (a[0] - through[0]) * direction[1] - (a[1] - through[1]) * direction[0];
    const db = (b[0] - through[0]) * direction[1] - (b[1] - through[1]) * direction[0];
    // A value of 0 counts as the lower side, so a line through a corner is not counted twice. It
    // also skips parallel sides, for which the division below would be by 0.
    if (da > 0 === db > 0) continue;
    const point = between(a, b, da / (da - db));
    crossings.push({
      at: (point[0] - through[0]) * direction[0] + (point[1] - through[1]) * direction[1],
      side: i,
      point,
    });
  }
  // Once sorted, crossings 0 and 1, then 2 and 3, bound the stretches of the line that lie inside
  // the ring.
  crossings.sort((x, y) => x.at - y.at);
  let pair: [(typeof crossings)[0], (typeof crossings)[0]] | undefined;
  for (let i = 0; i + 1 < crossings.length; i += 2) {
    const [p, q] = [crossings[i], crossings[i + 1]];
    if (p.at <= 0 && q.at >= 0) pair = [p, q];
    else if (!pair || q.at - p.at > pair[1].at - pair[0].at) pair ??= [p, q];
  }
  if (!pair) return;
  const [p, q] = pair.map(({ side, point }) => ({
    side,
    point: settle(point, ring[side], ring[(side + 1) % ring.length]),
  }));
  // Follows the ring forward from one cut to the other. With four corners and cuts on sides 0 and
  // 2, p to q passes corners 1 and 2, and q to p passes 3 and 0. Points within 0.3 of the one
  // before are dropped, as a settled cut may sit on a corner.
  const walk = (from: typeof p, to: typeof p) => {
    const part: Point[] = [from.point];
    let i = from.side;
    do {
      i = (i + 1) % ring.length;
      part.push(ring[i]);
    } while (i !== to.side);
    part.push(to.point);
    return part.filter((point, k) => k === 0 || distance(point, part[k - 1]) > 0.3);
  };
  if (p.side === q.side) return;
  return {
    p: p.point,
    q: q.point,
    // Expects the street from p to q. The first half comes back from q, so it takes the bends in
    // reverse. Both halves thus keep the ring's direction, and their signed areas stay positive.
    halves: (street: Point[]): [Point[], Point[]] => {
      const inner = street.slice(1, -1);
      return [
        [...walk(p, q), ...[...inner].reverse()],
        [...walk(q, p), ...inner],
      ];
    },
  };
}

/**
 * The order of the tests matters: narrow strips become waterside before density is asked, and the
 * centre is settled before noise can turn a block into a park or trade.
 */
function landUse(middle: Point, density: number, width: number, area: number): LandUse {
  const noise = unevenness(middle, 900, 21);
  if (density <= 0.03)
    return noise > 0.22 ? 'wood' : unevenness(middle, 500, 22) > 0.1 ? 'meadow' : 'farmland';
  if (width < 34) return 'waterside';
  const near = unevenness(middle, 260, 23);
  if (density > 0.74) return 'centre';
  if (density > 0.1 && near > 0.72 && area < 30_000) return 'park';
  if (density > 0.2 && near < -0.74) return 'trade';
  return 'homes';
}
