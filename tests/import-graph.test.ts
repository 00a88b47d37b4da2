import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

/**
 * The floors of `src`, from the ground up: a room imports from its own floor and from those below.
 * `docs/building.md` says more.
 */
const floors = [
  ['platform'],
  ['foundation'],
  ['backend'],
  ['design'],
  ['components'],
  // The features, in no order: what counts is that no two need each other, directly or in a round.
  [
    'auth',
    'booking-request',
    'bookings',
    'group-ride',
    'legacy',
    'map',
    'map/sheets',
    'onboarding',
    'payment',
    'profile',
  ].concat(['rental', 'rental-end', 'rental-start', 'vehicle', 'wallet']),
  ['session'],
  ['app'],
];
const floorOf = (room: string) => floors.findIndex((rooms) => rooms.includes(room));

/** The stack of sheets stands below the map and below all whose sheets it opens, so it is a room of its own. */
const roomOf = (path: string) => {
  const [room, part] = path.split(sep);
  return room === 'map' && part === 'sheets' ? 'map/sheets' : room;
};

const root = join(__dirname, '..');
const src = join(root, 'src');
const isShipped = (file: string) => /\.tsx?$/.test(file) && !/\.test\.tsx?$|\bfake-/.test(file);
const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(isShipped);

interface Arrow {
  file: string;
  from: string;
  /** The room that is imported; `..` for what lies outside of `src`. */
  to: string;
}
const imports = /(?:\bfrom|\bimport|\bimport\(|\brequire\()\s*'((?:#|\.\.?)\/[^']+)'/g;
const importsOf = (path: string) =>
  [...readFileSync(path, 'utf8').matchAll(imports)].map(([, imported]) => imported);
const arrows: Arrow[] = files.flatMap((file) =>
  importsOf(join(src, file)).map((path) => ({
    file,
    from: roomOf(file),
    to: roomOf(path.startsWith('#/') ? path.slice(2) : join(dirname(file), path)),
  })),
);

test('every room has its floor', () => {
  expect(arrows.length).toBeGreaterThan(1000);
  expect([...new Set(arrows.map(({ from }) => from))].filter((room) => floorOf(room) < 0)).toEqual([]);
});

test('no room imports from a higher floor, or the operator, journeys and tests', () => {
  const up = arrows.filter(({ from, to }) => to === '..' || floorOf(to) > floorOf(from));
  expect(up.map(({ file, to }) => `${file} -> ${to}`)).toEqual([]);
});

/**
 * The steps that lead in a circle: each pass takes away what leads out of a place that nobody needs, or into one that
 * needs nobody.
 */
function circlesOf<Step extends { from: string; to: string }>(steps: Step[]): Step[] {
  const needing = new Set(steps.map(({ from }) => from));
  const needed = new Set(steps.map(({ to }) => to));
  const left = steps.filter(({ from, to }) => needed.has(from) && needing.has(to));
  return left.length === steps.length ? left : circlesOf(left);
}

test('no rooms need each other', () => {
  const circles = circlesOf(arrows.filter(({ from, to }) => from !== to));
  expect(circles.map(({ file, to }) => `${file} -> ${to}`)).toEqual([]);
});

test('no files need each other, not even for their types', () => {
  const all = ['src', 'sandbox', 'simulation', 'e2e', 'tests'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)),
  );
  const known = new Set(all.filter((file) => /\.tsx?$/.test(file)));
  const endings = ['', '.web', '/index', '/index.web'].flatMap((ending) => [`${ending}.ts`, `${ending}.tsx`]);
  const steps = [...known].flatMap((from) =>
    importsOf(join(root, from)).flatMap((path) => {
      const to = path.startsWith('#/') ? join('src', path.slice(2)) : join(dirname(from), path);
      return endings.flatMap((ending) => (known.has(to + ending) ? { from, to: to + ending } : []));
    }),
  );
  expect(steps.length).toBeGreaterThan(5000);
  expect(circlesOf(steps).map(({ from, to }) => `${from} -> ${to}`)).toEqual([]);
});

test('every picture that ships is needed', () => {
  const folder = join(__dirname, '../assets/images');
  const texts = files.map((file) => readFileSync(join(src, file), 'utf8')).join('\n');
  const pictures = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.\w+$/.test(file))
    // The denser forms of a picture come with the plain one.
    .map((file) => file.replace(/@\dx/, '').split(sep).join('/'));
  expect(pictures.length).toBeGreaterThan(50);
  expect(pictures.filter((file) => !texts.includes(`'#assets/images/${file}'`))).toEqual([]);
});
