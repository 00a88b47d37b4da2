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

const src = join(__dirname, '../src');
const isShipped = (file: string) => /\.tsx?$/.test(file) && !/\.test\.tsx?$|\bfake-/.test(file);
const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(isShipped);

interface Arrow {
  file: string;
  from: string;
  /** The room that is imported; `..` for what lies outside of `src`. */
  to: string;
}
const imports = /(?:\bfrom|\bimport|\bimport\(|\brequire\()\s*'((?:#|\.\.?)\/[^']+)'/g;
const arrows: Arrow[] = files.flatMap((file) =>
  [...readFileSync(join(src, file), 'utf8').matchAll(imports)].map(([, path]) => ({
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

test('no rooms need each other', () => {
  const between = arrows.filter(({ from, to }) => from !== to);
  // Each pass takes away what leads out of a room that nobody needs, or into one that needs nobody, until only
  // circles stay.
  let circle = between;
  for (let size = -1; size !== circle.length; ) {
    size = circle.length;
    const needing = new Set(circle.map(({ from }) => from));
    const needed = new Set(circle.map(({ to }) => to));
    circle = circle.filter(({ from, to }) => needed.has(from) && needing.has(to));
  }
  expect(circle.map(({ file, to }) => `${file} -> ${to}`)).toEqual([]);
});
