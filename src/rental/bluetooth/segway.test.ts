import { segwaySpeech } from '#/platform/locks/virtual/segway';
import { clearStreet, outcome, placeLock } from './fake-lock';
import { segway } from './segway';

const fakeLock = (fate: Parameters<typeof placeLock>[2], communicationKey?: number) =>
  placeLock('SCOOTER-1', (bolt) => segwaySpeech({ key: 'k3y-8765', communicationKey }, bolt), fate);

const driver = (key = 'k3y-8765') =>
  segway({ deviceType: 'SEGWAY_QUECLINK', deviceName: 'SCOOTER-1', parkDriveToken: { parameters: { key } } });

beforeEach(clearStreet);

const CLOSE = 21;
const NOISE = 210;
/** Makes the lock refuse to close. Frames are masked, the lock's with the same noise each time. */
const refuseToClose = (frame: number[]) =>
  frame[5] === (CLOSE ^ NOISE) ? [...frame.slice(0, 6), 8 ^ NOISE, 0] : frame;

test.each([
  ['closes an open lock', 'lock', {}, 'LOCKED', ['closed'], 1],
  ['opens a closed lock', 'unlock', { place: 'closed' }, 'UNLOCKED', ['open'], 1],
  ['closes a closed lock once more', 'lock', { place: 'closed' }, 'LOCKED', ['closed'], 1],
  ['opens a stuck lock before it closes it', 'lock', { place: 'halfway' }, 'LOCKED', ['open', 'closed'], 1],
  ['tries a jammed lock again', 'lock', { jams: 1 }, 'LOCKED', ['closed', 'closed'], 2],
  ['says when the lock stays open', 'lock', { jams: 9 }, 'UNLOCKED', ['closed', 'closed'], 2],
  ['hears a refusal', 'lock', { twist: refuseToClose }, 'Command failed with error 21 8', ['closed'], 1],
  ['gives a silent lock up', 'lock', { twist: () => null }, 'No response from lock', [], 1],
] as const)('%s', async (_, operation, fate, end, taken, connections) => {
  const fake = fakeLock(fate);
  expect(await outcome(driver()[operation]())).toBe(end);
  expect(fake).toMatchObject({ taken, connections });
});

test('0 is a key like any other', async () => {
  fakeLock({}, 0);
  expect(await outcome(driver().lock())).toBe('LOCKED');
});

test('a wrong key moves nothing, and the lock is free for the right one', async () => {
  const fake = fakeLock({ place: 'closed' });
  expect(await outcome(driver('wrong').unlock())).toBe('Auth failed with error 3');
  expect(await outcome(driver('').unlock())).toBe('Auth command requires communication key');
  expect(fake.taken).toEqual([]);
  expect(await outcome(driver().unlock())).toBe('UNLOCKED');
});
