import { iLockItSpeech } from '#/platform/locks/virtual/ilockit';
import { clearStreet, outcome, placeLock } from './fake-lock';
import { iLockIt } from './ilockit';

const key = '00112233445566778899aabbccddeeff';
const seed = '0badcafe0badcafe';

const fakeLock = (fate: Parameters<typeof placeLock>[2]) => {
  const keys = { key: Buffer.from(key, 'hex'), seed: Buffer.from(seed, 'hex') };
  return placeLock('BIKE-1', (bolt) => iLockItSpeech(keys, bolt), fate);
};
const driver = (parameters: Record<string, string> = { key, seed }) =>
  iLockIt({ deviceType: 'ILOCKIT', deviceName: 'BIKE-1', parkDriveToken: { parameters } });

beforeEach(clearStreet);

test.each([
  ['closes an open lock', 'lock', {}, 'LOCKED', ['closed'], 1],
  ['opens a closed lock', 'unlock', { place: 'closed' }, 'UNLOCKED', ['open'], 1],
  ['leaves a closed lock alone', 'lock', { place: 'closed' }, 'LOCKED', [], 1],
  ['opens a stuck lock before it closes it', 'lock', { place: 'halfway' }, 'LOCKED', ['open', 'closed'], 1],
  ['tries a jammed lock again', 'lock', { jams: 1 }, 'LOCKED', ['closed', 'closed'], 2],
  ['says when the lock stays open', 'lock', { jams: 9 }, 'UNLOCKED', ['closed', 'closed'], 2],
  ['gives a silent lock up', 'lock', { twist: () => null }, 'No response from lock', [], 1],
] as const)('%s', async (_, operation, fate, end, taken, connections) => {
  const fake = fakeLock(fate);
  expect(await outcome(driver()[operation]())).toBe(end);
  expect(fake).toMatchObject({ taken, connections });
});

test('a wrong key moves nothing, and the lock is free for the right one', async () => {
  const fake = fakeLock({ place: 'closed' });
  expect(await outcome(driver({ key: key.replace('00', '01'), seed }).unlock())).toBe('LOCKED');
  expect(await outcome(driver({ key, seed: 'abc' }).unlock())).toBe('Invalid hex string');
  expect(await outcome(driver({}).unlock())).toBe('Unable to generate command');
  expect(fake.taken).toEqual([]);
  expect(await outcome(driver().unlock())).toBe('UNLOCKED');
});
