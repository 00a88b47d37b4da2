import { randomBytes } from 'node:crypto';
import { inversSpeech } from '#/platform/locks/virtual/invers';
import { clearStreet, outcome, placeLock } from './fake-lock';
import { invers } from './invers';

const keys = (tokenLength: number) => ({ token: randomBytes(tokenLength), sessionKey: randomBytes(20) });
/** The passes as the operator hands them out: one fills whole packets, the other's last packet isn't full. */
const passes = { parkDrive: keys(36), startEnd: keys(40) };

/** A unit that takes only one of the two passes. */
const fakeUnit = (fate: Parameters<typeof placeLock>[2], pass: keyof typeof passes = 'parkDrive') =>
  placeLock('CAR-1', (bolt) => inversSpeech([passes[pass]], bolt), fate);

const tokenOf = ({ token, sessionKey }: ReturnType<typeof keys>) => ({
  parameters: { token: token.toString('base64'), sessionKey: sessionKey.toString('base64') },
});
const driver = (parkDrive = passes.parkDrive) =>
  invers({
    deviceType: 'INVERS',
    deviceName: 'CAR-1',
    parkDriveToken: tokenOf(parkDrive),
    startEndToken: tokenOf(passes.startEnd),
  });

beforeEach(clearStreet);

test.each([
  ['lock', 'parkDrive', 'LOCKED', 'closed'],
  ['unlock', 'parkDrive', 'UNLOCKED', 'open'],
  ['start', 'startEnd', 'UNLOCKED', 'open'],
  ['end', 'startEnd', 'LOCKED', 'closed'],
] as const)('"%s" goes with the pass "%s"', async (operation, pass, end, place) => {
  const fake = fakeUnit({ place: 'halfway' }, pass);
  expect(await outcome(driver()[operation]?.())).toBe(end);
  expect(fake).toEqual({ place, taken: [place], connections: 1 });
});

const wrongState = 'Command failed: incorrect lock state';
test.each([
  ['tries a jammed lock again', { jams: 1 }, 'LOCKED', ['closed', 'closed'], 2],
  ['says when it stays wrong', { jams: 2 }, wrongState, ['closed', 'closed'], 2],
  ['reads a refusal', { twist: () => [0xfe] }, 'Undefined token error', [], 1],
  ['gives a silent unit up', { twist: () => null }, 'No response from lock', [], 1],
])('%s', async (_, fate, end, taken, connections) => {
  const fake = fakeUnit(fate);
  expect(await outcome(driver().lock())).toBe(end);
  expect(fake).toMatchObject({ taken, connections });
});

test('wrong keys move nothing, and the unit is free for the right ones', async () => {
  const fake = fakeUnit({});
  expect(await outcome(driver(keys(36)).lock())).toBe('Wrong HMAC in token');
  const { token } = passes.parkDrive;
  expect(await outcome(driver({ token, sessionKey: randomBytes(20) }).lock())).toBe('No response from lock');
  expect(await outcome(driver({ token, sessionKey: Buffer.alloc(0) }).lock())).toBe(
    'Unable to generate command',
  );
  expect(fake.taken).toEqual([]);
  expect(await outcome(driver().lock())).toBe('LOCKED');
});
