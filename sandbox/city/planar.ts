/*
 * Turns loose polylines into a graph of corners and edges, then reads areas and connected parts
 * from such graphs. Segments are cut where they cross or nearly touch, and ends that nearly
 * coincide share one numbered corner. The walk that collects areas relies on those cuts, since
 * edges that crossed without a common corner would give wrong rings. The search for the largest
 * connected part needs only pairs of corner numbers, so it also serves links that a caller has
 * filtered.
 */
import { distance, type Point, project } from './geometry';
import type { LineKind, PlanLine } from './plan';

/** Lines cut at every crossing: corners, the pieces between them, and the areas that the pieces enclose. */
export interface Network {
  nodes: Point[];
  edges: Edge[];
}
export interface Edge {
  from: number;
  to: number;
  kind: LineKind;
  name?: string;
}

/** More than there are corners, so that the numbers of two make one key. */
const MANY = 1_000_000;
/**
 * The offset lifts negative cells above zero: (-1, 2) becomes 49999 and 50002, so the key
 * 49999050002. The shifted j must stay from 0 to below MANY, or two cells would share a key.
 */
const cellKey = (i: number, j: number) => (i + 50_000) * MANY + (j + 50_000);

const CELL = 160;
/** Ends that are closer than this, in metres, are one corner. */
const MERGE = 1.2;

/**
 * The lower number wins when two lines run between the same two corners.
 */
const RANK: Record<LineKind, number> = {
  motorway: 0,
  rail: 1,
  primary: 2,
  secondary: 3,
  tertiary: 4,
  residential: 5,
  pedestrian: 6,
  path: 7,
  shore: 8,
};

interface Segment {
  a: Point;
  b: Point;
  line: PlanLine;
}

export function cutAtCrossings(lines: readonly PlanLine[]): Network {
  const segments: Segment[] = [];
  for (const line of lines)
    for (let i = 1; i < line.points.length; i++)
      segments.push({ a: line.points[i - 1], b: line.points[i], line });

  const cells = new Map<number, number[]>();
  // The box around a segment is widened by MERGE, so that two segments that only nearly touch
  // still share a cell.
  const cellsOf = ({ a, b }: Segment) => {
    const keys: number[] = [];
    for (
      let i = Math.floor((Math.min(a[0], b[0]) - MERGE) / CELL);
      i <= Math.floor((Math.max(a[0], b[0]) + MERGE) / CELL);
      i++
    )
      for (
        let j = Math.floor((Math.min(a[1], b[1]) - MERGE) / CELL);
        j <= Math.floor((Math.max(a[1], b[1]) + MERGE) / CELL);
        j++
      )
        keys.push(cellKey(i, j));
    return keys;
  };
  segments.forEach((segment, index) => {
    for (const key of cellsOf(segment)) {
      const cell = cells.get(key);
      if (cell) cell.push(index);
      else cells.set(key, [index]);
    }
  });

  const nodes: Point[] = [];
  const nodeCells = new Map<number, number[]>();
  // These cells are 4 metres wide, more than MERGE, so the nine around a point hold every corner
  // in range. The first match is returned and a corner never moves, so the order of calls decides
  // where a merged corner lies.
  const nodeAt = (point: Point) => {
    const i = Math.floor(point[0] / 4);
    const j = Math.floor(point[1] / 4);
    for (let di = -1; di <= 1; di++)
      for (let dj = -1; dj <= 1; dj++)
        for (const node of nodeCells.get(cellKey(i + di, j + dj)) ?? [])
          if (distance(nodes[node], point) < MERGE) return node;
    nodes.push(point);
    const key = cellKey(i, j);
    const cell = nodeCells.get(key);
    if (cell) cell.push(nodes.length - 1);
    else nodeCells.set(key, [nodes.length - 1]);
    return nodes.length - 1;
  };

  const edges = new Map<number, Edge>();
  // Remembers for which segment each other one was last tested, so that a pair sharing several
  // cells is tested once per pass. It starts at -1 because 0 is a valid number.
  const seen = new Int32Array(segments.length).fill(-1);
  segments.forEach((segment, index) => {
    const { a, b, line } = segment;
    const cuts = [0, 1];
    for (const key of cellsOf(segment))
      for (const other of cells.get(key) ?? []) {
        if (other === index || seen[other] === index) continue;
        seen[other] = index;
        const { a: c, b: d } = segments[other];
        const cross = (b[0] - a[0]) * (d[1] - c[1]) - (b[1] - a[1]) * (d[0] - c[0]);
        // Parallel segments have no single crossing. With (0,0)-(10,0) and (4,-5)-(4,5), cross is
        // 100, t is 0.4 and u is 0.5, so the cut lies at (4,0).
        if (Math.abs(cross) > 1e-9) {
          const t = ((c[0] - a[0]) * (d[1] - c[1]) - (c[1] - a[1]) * (d[0] - c[0])) / cross;
          const u = ((c[0] - a[0]) * (b[1] - a[1]) - (c[1] - a[1]) * (b[0] - a[0])) / cross;
          if (t > 0 && t < 1 && u >= 0 && u <= 1) cuts.push(t);
        }
        // Catches ends that stop just short of this segment, and parallel lines that overlap,
        // which the crossing test passes over.
        for (const end of [c, d]) {
          const foot = project(end, a, b);
          if (foot.distance < MERGE && foot.t > 0 && foot.t < 1) cuts.push(foot.t);
        }
      }
    cuts.sort((x, y) => x - y);
    let from = nodeAt(a);
    for (const t of cuts.slice(1)) {
      const to = nodeAt([a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t]);
      // Cuts that merge into one corner would otherwise make an edge from a corner to itself.
      if (to === from) continue;
      // The smaller number goes first, so both directions share a key: 3 and 7 give 3000007.
      const key = from < to ? from * MANY + to : to * MANY + from;
      const known = edges.get(key);
      if (!known || RANK[line.kind] < RANK[known.kind])
        edges.set(key, { from, to, kind: line.kind, name: line.name });
      from = to;
    }
  });
  return { nodes, edges: [...edges.values()] };
}

/** Finds every area that the lines enclose, as rings that run anticlockwise. Loose ends enclose nothing. */
export function enclosedAreas({ nodes, edges }: Network): Point[][] {
  const neighbours: number[][] = nodes.map(() => []);
  for (const { from, to } of edges) {
    neighbours[from].push(to);
    neighbours[to].push(from);
  }
  const loose = nodes.map((_, node) => node).filter((node) => neighbours[node].length === 1);
  while (loose.length) {
    const node = loose.pop() as number;
    const [next] = neighbours[node];
    // When a piece shrinks to two corners, both are in the list; the first one taken leaves the
    // second without neighbours.
    if (next === undefined) continue;
    neighbours[node] = [];
    neighbours[next] = neighbours[next].filter((other) => other !== node);
    if (neighbours[next].length === 1) loose.push(next);
  }
  neighbours.forEach((around, node) => {
    const angle = (other: number) =>
      Math.atan2(nodes[other][1] - nodes[node][1], nodes[other][0] - nodes[node][0]);
    around.sort((x, y) => angle(x) - angle(y));
  });

  const walked = new Set<number>();
  const areas: Point[][] = [];
  neighbours.forEach((around, start) => {
    for (const first of around) {
      if (walked.has(start * MANY + first)) continue;
      const ring: Point[] = [];
      let [from, to] = [start, first];
      do {
        walked.add(from * MANY + to);
        ring.push(nodes[from]);
        const turn = neighbours[to];
        // Neighbours are sorted anticlockwise, so the one before the corner we came from keeps the
        // area on the left. In [5, 8, 9], coming from 5 leads to 9.
        const next = turn[(turn.indexOf(from) + turn.length - 1) % turn.length];
        [from, to] = [to, next];
      } while (!walked.has(from * MANY + to));
      areas.push(ring);
    }
  });
  // The sum is twice the signed area. Outer outlines run clockwise and come out negative, and
  // areas of 20 square metres or less are dropped too.
  return areas.filter((ring) => {
    let sum = 0;
    for (let i = 0, j = ring.length - 1; i < ring.length; j = i++)
      sum += ring[j][0] * ring[i][1] - ring[i][0] * ring[j][1];
    return sum > 40;
  });
}

/** Finds the corners of the largest part in which every corner can be reached from every other. */
export function largestConnected(edges: readonly Pick<Edge, 'from' | 'to'>[]): Set<number> {
  const around = new Map<number, number[]>();
  for (const { from, to } of edges)
    for (const [corner, other] of [
      [from, to],
      [to, from],
    ]) {
      const others = around.get(corner);
      if (others) others.push(other);
      else around.set(corner, [other]);
    }
  const seen = new Set<number>();
  let largest = new Set<number>();
  for (const start of around.keys()) {
    if (seen.has(start)) continue;
    const part = new Set([start]);
    // A Set also visits what is added during the loop, so the part serves as its own queue.
    for (const corner of part) {
      seen.add(corner);
      for (const other of around.get(corner) ?? []) part.add(other);
    }
    if (part.size > largest.size) largest = part;
  }
  return largest;
}
