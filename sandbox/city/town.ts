import { distance, insideTest, lineLength, type Point, randomFrom } from './geometry';
import { keepBuilt } from './keep-built';
import { nameGiver } from './names';
import {
  inWater,
  island,
  type LandUse,
  places,
  quarters,
  roads,
  STREET_KINDS,
  type StreetKind,
} from './plan';
import { type Edge, largestConnected, type Network } from './planar';
import { type Block, growStreets } from './streets';

export interface Street {
  name: string;
  kind: StreetKind;
  line: Point[];
  length: number;
  /** The corners that the street passes, in its order. */
  corners: number[];
}

/** A piece of street between two corners. */
export interface Link {
  from: number;
  to: number;
  length: number;
  street: number;
  bridge: boolean;
}

export interface Town {
  corners: Point[];
  streets: Street[];
  links: Link[];
  railway: Point[][];
  blocks: Block[];
}

const isStreet = (edge: Edge): edge is Edge & { kind: StreetKind } =>
  (STREET_KINDS as readonly string[]).includes(edge.kind);

type Piece = Edge & { kind: StreetKind };

let built: Town | undefined;

/** The whole town, always the same. */
export function town(): Town {
  built ??= keepBuilt('town', build);
  return built;
}

function build(): Town {
  const { network, blocks } = growStreets();
  const { nodes } = network;
  const onIsland = insideTest(island);
  const pieces = network.edges.filter(isStreet).filter(({ name, kind, from, to }) => {
    const middle = middleOf(nodes[from], nodes[to]);
    return name ? onIsland(middle) : kind !== 'path' || !inWater(middle);
  });
  closeToCars(pieces, nodes, blocks);
  // Streets that can't be reached on foot from the rest are left out: they would only make dead ends for
  // routes.
  const ended = endBeforeBarriers(pieces, network);
  const connected = largestConnected(ended);
  const { streets, links } = nameStreets(
    ended.filter(({ from }) => connected.has(from)),
    nodes,
  );
  return { corners: nodes, streets, links, railway: railwayLines(), blocks };
}

const middleOf = (a: Point, b: Point): Point => [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2];
const railwayLines = () => roads.filter(({ kind }) => kind === 'rail').map(({ points }) => points);

const CAR_FREE: LandUse[] = ['park', 'wood', 'cemetery', 'campus', 'square', 'allotments'];

/** Closes streets to cars that run through a park, a campus or a square. */
function closeToCars(pieces: Piece[], nodes: Point[], blocks: Block[]) {
  const grounds = blocks
    .filter(({ use, name, area }) => CAR_FREE.includes(use) && name && area < 500_000)
    .map(({ ring, name }) => ({ name, covers: insideTest(ring) }));
  for (const piece of pieces) {
    if (piece.name || piece.kind === 'path') continue;
    const [a, b] = [nodes[piece.from], nodes[piece.to]];
    const middle = middleOf(a, b);
    if (!quarters.some(({ at, reach }) => distance(at, middle) < reach + 300)) continue;
    const length = distance(a, b) || 1;
    const aside: Point = [(-(b[1] - a[1]) / length) * 5, ((b[0] - a[0]) / length) * 5];
    const left = grounds.find(({ covers }) => covers([middle[0] + aside[0], middle[1] + aside[1]]));
    const right = left && grounds.find(({ covers }) => covers([middle[0] - aside[0], middle[1] - aside[1]]));
    if (right?.name === left?.name && left) piece.kind = 'path';
  }
}

/** Ends side streets a little before the motorway, the tracks and the water, onto which they don't open. */
function endBeforeBarriers(pieces: Piece[], network: Network): Piece[] {
  const { nodes, edges } = network;
  const barrier = new Map<number, number>();
  for (const { from, to, kind } of edges) {
    const gap = kind === 'motorway' ? 30 : kind === 'rail' ? 13 : kind === 'shore' ? 8 : 0;
    if (gap) for (const node of [from, to]) barrier.set(node, Math.max(gap, barrier.get(node) ?? 0));
  }
  const streetsAt = new Map<number, number>();
  for (const { from, to } of pieces)
    for (const node of [from, to]) streetsAt.set(node, (streetsAt.get(node) ?? 0) + 1);

  const shorten = (node: number, other: number) => {
    const gap = barrier.get(node);
    if (!gap || (gap !== 30 && (streetsAt.get(node) ?? 0) > 1)) return node;
    const length = distance(nodes[node], nodes[other]);
    const t = Math.min(0.7, gap / length);
    nodes.push([
      nodes[node][0] + (nodes[other][0] - nodes[node][0]) * t,
      nodes[node][1] + (nodes[other][1] - nodes[node][1]) * t,
    ]);
    return nodes.length - 1;
  };
  return pieces.map((piece) => {
    if (piece.name) return piece;
    const from = shorten(piece.from, piece.to);
    return { ...piece, from, to: shorten(piece.to, from) };
  });
}

const SIDE_STREETS: StreetKind[] = ['tertiary', 'residential'];
const marketSquare: Point = [-120, -330];

/** Makes one street, with one name, of pieces that run on in the same direction. */
function nameStreets(pieces: Piece[], corners: Point[]) {
  const at = new Map<number, number[]>();
  pieces.forEach(({ from, to }, index) => {
    for (const node of [from, to]) at.set(node, [...(at.get(node) ?? []), index]);
  });
  const otherEnd = (index: number, node: number) =>
    pieces[index].from === node ? pieces[index].to : pieces[index].from;
  const bearing = (index: number, node: number) => {
    const end = corners[otherEnd(index, node)];
    return Math.atan2(end[1] - corners[node][1], end[0] - corners[node][0]);
  };
  const follows = new Map<string, number>();
  for (const [node, around] of at) {
    const pairs: { one: number; two: number; turn: number }[] = [];
    for (const one of around)
      for (const two of around) {
        if (two <= one) continue;
        const [a, b] = [pieces[one], pieces[two]];
        if (a.name !== b.name || (a.kind === 'path') !== (b.kind === 'path')) continue;
        const angle = Math.abs(bearing(one, node) - bearing(two, node));
        const turn = Math.abs(Math.PI - (angle > Math.PI ? 2 * Math.PI - angle : angle));
        if (a.name || turn < 0.6 || around.length === 2)
          pairs.push({ one, two, turn: turn + (a.kind === b.kind ? 0 : 0.3) });
      }
    pairs.sort((a, b) => a.turn - b.turn);
    const paired = new Set<number>();
    for (const { one, two } of pairs) {
      if (paired.has(one) || paired.has(two)) continue;
      paired.add(one).add(two);
      follows.set(`${one}@${node}`, two);
      follows.set(`${two}@${node}`, one);
    }
  }

  const random = randomFrom(311);
  const giveName = nameGiver(
    random,
    roads.flatMap(({ name }) => name ?? []),
  );
  const streets: Street[] = [];
  const links: Link[] = [];
  const done = new Set<number>();
  pieces.forEach((_, start) => {
    if (done.has(start)) return;
    // The street is followed back to where it begins, then along its whole length.
    let piece = start;
    let node = pieces[start].from;
    for (const seen = new Set([start]); ; seen.add(piece)) {
      const before = follows.get(`${piece}@${node}`);
      if (before === undefined || seen.has(before)) break;
      node = otherEnd(before, node);
      piece = before;
    }
    const passed = [node];
    const parts: number[] = [];
    for (let next: number | undefined = piece; next !== undefined && !done.has(next); ) {
      done.add(next);
      parts.push(next);
      node = otherEnd(next, node);
      passed.push(node);
      next = follows.get(`${next}@${node}`);
    }
    const line = passed.map((corner) => corners[corner]);
    const length = lineLength(line);
    const { name } = pieces[start];
    let kind = parts
      .map((part) => pieces[part].kind)
      .sort((a, b) => STREET_KINDS.indexOf(a) - STREET_KINDS.indexOf(b))[0];
    const middle = line[Math.floor(line.length / 2)];
    if (!name && kind === 'residential' && distance(middle, marketSquare) < 430 && random() < 0.6)
      kind = 'pedestrian';
    if (!name && kind === 'tertiary' && length < 200) kind = SIDE_STREETS[1];
    streets.push({
      name: name ?? (kind === 'path' ? '' : giveName(kind, length)),
      kind,
      line,
      length,
      corners: passed,
    });
    parts.forEach((_part, i) => {
      const [from, to] = [passed[i], passed[i + 1]];
      links.push({
        from,
        to,
        length: distance(corners[from], corners[to]),
        street: streets.length - 1,
        bridge: inWater(middleOf(corners[from], corners[to])),
      });
    });
  });
  return { streets, links };
}

/** The district or village that a place belongs to. */
export function placeAt(point: Point) {
  let nearest = places[0];
  let reach = Number.POSITIVE_INFINITY;
  for (const place of places) {
    const away = distance(point, place.at);
    if (place.kind !== 'city' && away < reach) {
      nearest = place;
      reach = away;
    }
  }
  return nearest;
}
