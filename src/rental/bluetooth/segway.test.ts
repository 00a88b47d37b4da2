import type { VirtualLock } from '#/platform/locks/virtual';
import { locksInReach } from '#/platform/locks/virtual';
import { segway } from './segway';

const [service, toLock, fromLock] = [1, 2, 3].map(
  (number) => `6e40000${number}-b5a3-f393-e0a9-e50e24dcca9e`,
) as [string, string, string];

const mirror = (byte: number) =>
  Number.parseInt(byte.toString(2).padStart(8, '0').split('').reverse().join(''), 2);
/**
 * The check sum that the app assumes, reckoned another way. That it passes here says nothing about real
 * locks: none has confirmed it yet.
 */
const checkSum = (bytes: number[]) =>
  mirror(
    bytes.reduce((sum, byte) => {
      let rest = sum ^ mirror(byte);
      for (let bit = 0; bit < 8; bit++) rest = ((rest << 1) ^ (rest & 128 ? 0x131 : 0)) & 255;
      return rest;
    }, 0),
  );

interface Fake {
  /** 1 open, 2 closed. */
  state?: number;
  jams?: number;
  communicationKey?: number;
  isMute?: boolean;
  refusesCommands?: boolean;
}

function fakeLock({ state = 1, jams = 0, communicationKey = 77, isMute, refusesCommands }: Fake) {
  const fake = { state, taken: [] as number[], connections: 0 };
  const lock: VirtualLock = {
    name: 'SCOOTER-1',
    services: { [service]: [toLock, fromLock] },
    connect(notify) {
      fake.connections++;
      let isKnown = false;
      const answer = (opcode: number, ...data: number[]) => {
        const noise = 210;
        const masked = [0, opcode, ...data].map((byte) => byte ^ noise);
        const frame = [0xa3, 0xa4, data.length, 4, ...masked];
        if (!isMute) notify(fromLock, [...frame, checkSum(frame)]);
      };
      return {
        write(uuid, frame) {
          const noise = ((frame[3] ?? 0) + 206) % 256;
          const [, , length = 0, , sender = 0, ...rest] = frame;
          const [opcode = 0, ...data] = rest.slice(0, -1).map((byte) => byte ^ noise);
          if (uuid !== toLock || frame[0] !== 163 || frame[1] !== 164) return;
          if (data.length !== length) return;
          if (checkSum(frame.slice(0, -1)) !== frame.at(-1)) return answer(16, 1);
          if (opcode === 1) {
            isKnown = sender === 0 && String.fromCharCode(...data) === 'k3y-8765';
            return isKnown ? answer(1, 1, communicationKey) : answer(16, 3);
          }
          if (!isKnown || (sender ^ noise) !== communicationKey) return;
          if (opcode === 49) return answer(49, 0, 0, fake.state | 4);
          const seconds = Buffer.from(data.slice(5, 9));
          const isTimely = seconds.length === 4 && seconds.readUInt32BE() === Math.floor(Date.now() / 1000);
          if (opcode === 5 && (data.length !== 10 || !isTimely)) return answer(5, 9);
          if (refusesCommands) return answer(opcode, 8);
          fake.taken.push(opcode);
          if (jams-- <= 0) fake.state = opcode === 5 ? 1 : 2;
          answer(opcode, 1);
        },
      };
    },
  };
  locksInReach.add(lock);
  return fake;
}

const driver = (key: string | undefined = 'k3y-8765') =>
  segway({ deviceType: 'SEGWAY_QUECLINK', deviceName: 'SCOOTER-1', parkDriveToken: { parameters: { key } } });

async function outcome(work: Promise<unknown>) {
  const end = work.catch((error) => error.message);
  await jest.advanceTimersByTimeAsync(120_000);
  return end;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'debug').mockImplementation(() => {});
  locksInReach.clear();
});

test.each<[string, 'lock' | 'unlock', Fake, string, number[], number]>([
  ['closes an open lock', 'lock', {}, 'LOCKED', [21], 1],
  ['opens a closed lock', 'unlock', { state: 2 }, 'UNLOCKED', [5], 1],
  ['closes a closed lock once more', 'lock', { state: 2 }, 'LOCKED', [21], 1],
  ['opens a lock that stopped halfway before it closes it', 'lock', { state: 0 }, 'LOCKED', [5, 21], 1],
  ['takes 0 for a key', 'lock', { communicationKey: 0 }, 'LOCKED', [21], 1],
  ['tries a jammed lock again', 'lock', { jams: 1 }, 'LOCKED', [21, 21], 2],
  ['says when the lock stays open', 'lock', { jams: 9 }, 'UNLOCKED', [21, 21], 2],
  ['hears a refusal', 'lock', { refusesCommands: true }, 'Command failed with error 21 8', [], 1],
  ['gives a silent lock up', 'lock', { isMute: true }, 'No response from lock', [], 1],
])('%s', async (_, operation, lock, end, taken, connections) => {
  const fake = fakeLock(lock);
  expect(await outcome(driver()[operation]())).toBe(end);
  expect(fake).toMatchObject({ taken, connections });
});

test('a wrong key moves nothing, and the lock is free for the right one', async () => {
  const fake = fakeLock({ state: 2 });
  expect(await outcome(driver('wrong').unlock())).toBe('Auth failed with error 3');
  expect(await outcome(driver('').unlock())).toBe('Auth command requires communication key');
  expect(fake.taken).toEqual([]);
  expect(await outcome(driver().unlock())).toBe('UNLOCKED');
});
