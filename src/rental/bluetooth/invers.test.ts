import { createHmac, randomBytes } from 'node:crypto';
import type { VirtualLock } from '#/platform/locks/virtual';
import { locksInReach } from '#/platform/locks/virtual';
import { invers } from './invers';

const id = (part: string) => `869cef${part}-b058-11e4-ab27-00025b03e1f4`;

const keys = (tokenLength: number) => ({ token: randomBytes(tokenLength), sessionKey: randomBytes(20) });
/** Whole packets, and a last one that isn't full. */
const passes = { parkDrive: keys(36), startEnd: keys(40) };
type Pass = keyof typeof passes;

interface Fake {
  jams?: number;
  /** What it says to every token. */
  verdict?: number;
  isMute?: boolean;
}

function fakeUnit({ jams = 0, verdict, isMute }: Fake) {
  const fake = { taken: [] as [Pass, number][], connections: 0 };
  const unit: VirtualLock = {
    name: 'CAR-1',
    services: { [id('80')]: [id('82'), id('84')], [id('a0')]: [id('a2'), id('a5'), id('b0')] },
    connect(notify) {
      fake.connections++;
      const challenge = randomBytes(8);
      let token = Buffer.alloc(0);
      let pass: Pass | undefined;
      return {
        read: (uuid) => (uuid === id('a2') && pass ? [...challenge] : []),
        write(uuid, bytes) {
          if (bytes.length > 20) throw new Error('Too long for one packet');
          if (uuid === id('82')) {
            const piece = Buffer.from(bytes.slice(2));
            token = Buffer.concat([token, piece]);
            if (bytes[0] !== piece.length) return;
            pass = (['parkDrive', 'startEnd'] as const).find((name) => passes[name].token.equals(token));
            if (!isMute) notify(id('b0'), [verdict ?? (pass ? 0 : 3)]);
          }
          if (uuid === id('84') && pass) {
            const [order, signature] = [Buffer.from(bytes.slice(0, 10)), Buffer.from(bytes.slice(10))];
            const expected = createHmac('sha1', passes[pass].sessionKey)
              .update(order)
              .update(challenge)
              .digest();
            if (!signature.equals(expected.subarray(0, 10))) return;
            const command = order.readUInt32LE();
            fake.taken.push([pass, command]);
            const status = Array<number>(20).fill(9);
            status[1] = jams-- > 0 ? 0 : command === 10 ? 2 : command === 5 ? 1 : 0;
            notify(id('a5'), status);
          }
        },
      };
    },
  };
  locksInReach.add(unit);
  return fake;
}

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

async function outcome(work: Promise<unknown> | undefined) {
  const end = work?.catch((error) => error.message);
  await jest.advanceTimersByTimeAsync(120_000);
  return end;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'debug').mockImplementation(() => {});
  locksInReach.clear();
});

const wrongState = 'Command failed: incorrect lock state';
test.each<[string, 'lock' | 'unlock' | 'start' | 'end', Fake, string, [Pass, number][], number]>([
  ['locks', 'lock', {}, 'LOCKED', [['parkDrive', 5]], 1],
  ['unlocks', 'unlock', {}, 'UNLOCKED', [['parkDrive', 10]], 1],
  ['starts', 'start', {}, 'UNLOCKED', [['startEnd', 10]], 1],
  ['ends', 'end', {}, 'LOCKED', [['startEnd', 5]], 1],
  [
    'tries a jammed lock again',
    'end',
    { jams: 1 },
    'LOCKED',
    [
      ['startEnd', 5],
      ['startEnd', 5],
    ],
    2,
  ],
  [
    'says when it stays wrong',
    'lock',
    { jams: 2 },
    wrongState,
    [
      ['parkDrive', 5],
      ['parkDrive', 5],
    ],
    2,
  ],
  ['reads a refusal', 'lock', { verdict: 0xfe }, 'Undefined token error', [], 1],
  ['gives a silent unit up', 'lock', { isMute: true }, 'No response from lock', [], 1],
])('%s', async (_, operation, unit, end, taken, connections) => {
  const fake = fakeUnit(unit);
  expect(await outcome(driver()[operation]?.())).toBe(end);
  expect(fake).toEqual({ taken, connections });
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
