import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import type { VirtualLock } from '#/platform/locks/virtual';
import { locksInReach } from '#/platform/locks/virtual';
import { iLockIt } from './ilockit';

const key = '00112233445566778899aabbccddeeff';
const seed = '0badcafe0badcafe';
const [status, login, command] = ['baaa', 'baab', 'beee'].map(
  (word) => `0000${word}-1212-efde-1523-785fef13d123`,
) as [string, string, string];

const seal = (bytes: Uint8Array) =>
  createCipheriv('aes-128-ecb', Buffer.from(key, 'hex'), null).setAutoPadding(false).update(bytes);
const unseal = (bytes: number[]) =>
  createDecipheriv('aes-128-ecb', Buffer.from(key, 'hex'), null)
    .setAutoPadding(false)
    .update(Buffer.from(bytes));

/** Its bolt doesn't move for the first `jams` commands. */
function fakeLock({ state = 0, jams = 0, isMute = false }) {
  const fake = { state, taken: [] as number[], connections: 0 };
  const lock: VirtualLock = {
    name: 'BIKE-1',
    services: { '0000f00d-1212-efde-1523-785fef13d123': [status, login, command] },
    connect(notify) {
      fake.connections++;
      // The last byte overflows when one is added.
      const challenge = Buffer.concat([randomBytes(15), Buffer.from([255])]);
      let isOpenToCommands = false;
      let count = 0;
      return {
        read: () => [fake.state],
        write(uuid, bytes) {
          if (uuid === login && Buffer.from(bytes).toString('hex') === seed) {
            if (!isMute) notify(login, [...seal(challenge)]);
          } else if (uuid === login) {
            const expected = Buffer.concat([challenge.subarray(0, 15), Buffer.from([0])]);
            isOpenToCommands = unseal(bytes).equals(expected);
          } else if (uuid === command && isOpenToCommands) {
            const plain = unseal(bytes);
            count++;
            if (plain.length !== 16 || plain.readUInt16LE(0) !== count) return;
            if (plain.subarray(3).some((byte) => byte !== 0)) return;
            const code = plain.readUInt8(2);
            fake.taken.push(code);
            if (jams-- > 0) return;
            if (code === 1) fake.state = 0;
            if (code === 2) fake.state = 1;
          }
        },
      };
    },
  };
  locksInReach.add(lock);
  return fake;
}

const driver = (parameters: Record<string, string> = { key, seed }) =>
  iLockIt({ deviceType: 'ILOCKIT', deviceName: 'BIKE-1', parkDriveToken: { parameters } });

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

test.each([
  ['closes an open lock', 'lock', { state: 0 }, 'LOCKED', [2], 1],
  ['opens a closed lock', 'unlock', { state: 1 }, 'UNLOCKED', [1], 1],
  ['leaves a closed lock alone', 'lock', { state: 1 }, 'LOCKED', [], 1],
  ['opens a lock that stopped halfway before it closes it', 'lock', { state: 7 }, 'LOCKED', [1, 2], 1],
  ['tries a jammed lock again', 'lock', { state: 0, jams: 1 }, 'LOCKED', [2, 2], 2],
  ['says when the lock stays open', 'lock', { state: 0, jams: 9 }, 'UNLOCKED', [2, 2], 2],
  ['gives a silent lock up', 'lock', { isMute: true }, 'No response from lock', [], 1],
] as const)('%s', async (_, operation, lock, end, taken, connections) => {
  const fake = fakeLock(lock);
  expect(await outcome(driver()[operation]())).toBe(end);
  expect(fake).toMatchObject({ taken, connections });
});

test('a wrong key moves nothing, and the lock is free for the right one', async () => {
  const fake = fakeLock({ state: 1 });
  expect(await outcome(driver({ key: key.replace('00', '01'), seed }).unlock())).toBe('LOCKED');
  expect(await outcome(driver({ key, seed: 'abc' }).unlock())).toBe('Invalid hex string');
  expect(await outcome(driver({}).unlock())).toBe('Unable to generate command');
  expect(fake.taken).toEqual([]);
  expect(await outcome(driver().unlock())).toBe('UNLOCKED');
});
