import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import svgpath from 'svgpath';

const require = createRequire(import.meta.url);
const kit = await require('pathkit-wasm/bin/pathkit.js')({
  wasmBinary: readFileSync(require.resolve('pathkit-wasm/bin/pathkit.wasm')),
});

/** The kit bends lines as finely as their size asks for: larger gives rounder but longer outlines. */
const SCALE = 1.5;

const attributes = (text) =>
  Object.fromEntries([...text.matchAll(/([\w-]+)="([^"]*)"/g)].map(([, name, value]) => [name, value]));

const shapes = {
  path: ({ d }) => d,
  circle: ({ cx, cy, r }) => `M${cx - r} ${cy}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`,
  rect: ({ x, y, width, height, rx = 0 }) => {
    const corner = (dx, dy) => (+rx ? `a${rx} ${rx} 0 0 1 ${dx * rx} ${dy * rx}` : '');
    const [across, down] = [width - 2 * rx, height - 2 * rx];
    return `M${+x + +rx} ${y}h${across}${corner(1, 1)}v${down}${corner(-1, 1)}h${-across}${corner(-1, -1)}v${-down}${corner(1, -1)}z`;
  },
};

const caps = { butt: kit.StrokeCap.BUTT, round: kit.StrokeCap.ROUND, square: kit.StrokeCap.SQUARE };
const joins = { miter: kit.StrokeJoin.MITER, round: kit.StrokeJoin.ROUND, bevel: kit.StrokeJoin.BEVEL };

/** One outline for all that a drawing paints. White takes away what lies below it. */
export function outlineOf(svg) {
  const [, top, body] = svg.match(/<svg([^>]*)>([\s\S]*)<\/svg>/);
  const whole = kit.NewPath();
  const paint = (color, path) => whole.op(path, color === '#fff' ? kit.PathOp.DIFFERENCE : kit.PathOp.UNION);

  for (const [, name, text] of body.matchAll(/<(\w+)\s([^>]*?)\/?>/g)) {
    const style = { ...attributes(top), ...attributes(text) };
    const shape = svgpath(shapes[name](style)).scale(SCALE).toString();
    if (style.fill !== 'none') paint(style.fill, kit.FromSVGString(shape));
    if (style.stroke !== 'none') {
      const line = kit.FromSVGString(shape).stroke({
        width: SCALE * style['stroke-width'],
        cap: caps[style['stroke-linecap'] ?? 'butt'],
        join: joins[style['stroke-linejoin'] ?? 'miter'],
        miter_limit: 4,
      });
      paint(style.stroke, line.simplify());
    }
  }
  return directed(
    svgpath(whole.toSVGString())
      .scale(1 / SCALE)
      .toString(),
  );
}

/** The path with its directions set: fonts fill by them. Outer lines run one way, holes the other. */
function directed(path) {
  const contours = contoursOf(path);
  const polygons = contours.map(polygonOf);
  return contours
    .map((contour, index) => {
      const polygon = polygons[index];
      const depth = polygons.filter((other) => other !== polygon && holds(other, polygon)).length;
      return written(area(polygon) > 0 === (depth % 2 === 0) ? contour : reversed(contour));
    })
    .join('');
}

/**
 * The contours of a path. Each is where it starts and its steps; a step is its points, the last one where it ends.
 */
function contoursOf(path) {
  const contours = [];
  svgpath(path)
    .abs()
    .unarc()
    .unshort()
    .iterate(([command, ...numbers], _, x, y) => {
      if (command === 'M') contours.push({ start: numbers, steps: [] });
      else if (command === 'H') contours.at(-1).steps.push([[numbers[0], y]]);
      else if (command === 'V') contours.at(-1).steps.push([[x, numbers[0]]]);
      else if (command !== 'Z') contours.at(-1).steps.push(pairs(numbers));
    });
  return contours.filter(({ steps }) => steps.length > 1);
}

const pairs = (numbers) =>
  Array.from({ length: numbers.length / 2 }, (_, index) => numbers.slice(2 * index, 2 * index + 2));

function reversed({ start, steps }) {
  const points = [start, ...steps.flat()].reverse();
  let taken = 0;
  return {
    start: points[0],
    steps: steps.toReversed().map(({ length }) => {
      taken += length;
      return points.slice(taken - length + 1, taken + 1);
    }),
  };
}

const written = ({ start, steps }) =>
  `M${start.join(' ')}${steps.map((step) => 'LQC'[step.length - 1] + step.flat().join(' ')).join('')}Z`;

const polygonOf = ({ start, steps }) => {
  const points = [start];
  for (const step of steps) {
    const bent = [points.at(-1), ...step];
    for (const part of [0.25, 0.5, 0.75, 1]) points.push(pointOn(bent, part));
  }
  return points;
};

/** The point at this part of a line or curve, found by halving it again and again. */
function pointOn(points, part) {
  if (points.length === 1) return points[0];
  const between = ([x, y], [nextX, nextY]) => [x + (nextX - x) * part, y + (nextY - y) * part];
  return pointOn(
    points.slice(1).map((point, index) => between(points[index], point)),
    part,
  );
}

const area = (polygon) =>
  polygon.reduce((sum, [x, y], index) => {
    const [nextX, nextY] = polygon[(index + 1) % polygon.length];
    return sum + x * nextY - nextX * y;
  }, 0);

/**
 * Whether a polygon holds another one. Contours don't cross but may touch, so the greater part of the points
 * decides.
 */
function holds(polygon, inner) {
  const within = inner.filter(([x, y]) => {
    let inside = false;
    polygon.forEach(([nextX, nextY], index) => {
      const [lastX, lastY] = polygon.at(index - 1);
      if (nextY > y !== lastY > y && x < ((lastX - nextX) * (y - nextY)) / (lastY - nextY) + nextX) {
        inside = !inside;
      }
    });
    return inside;
  });
  return within.length > inner.length / 2;
}
