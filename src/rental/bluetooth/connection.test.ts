import { handles } from '#/platform/browser/handles';
import type { VirtualLock } from '#/platform/locks/virtual';
import { locksInReach } from '#/platform/locks/virtual';
import { bluetoothConnectionManager } from './connection';

const { connect, disconnect, getCharacteristic } = bluetoothConnectionManager;

const plainLock = (trouble?: VirtualLock['trouble']): VirtualLock => ({
  name: 'LOCK-A',
  services: { service: ['state'] },
  connect: () => ({ read: () => [7], write: () => {} }),
  trouble,
});

/** How the work has ended once that much time has passed. */
async function after(milliseconds: number, work: Promise<unknown>) {
  let end: unknown = 'still waiting';
  work.then(
    () => {
      end = 'done';
    },
    (error) => {
      end = error.code ?? error.message;
    },
  );
  await jest.advanceTimersByTimeAsync(milliseconds);
  return end;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'debug').mockImplementation(() => {});
  locksInReach.clear();
  handles.permissions.bluetooth = 'granted';
});

test('a lock is found by its exact name, and free again after its use', async () => {
  locksInReach.add({ ...plainLock(), name: 'lock-a' }).add(plainLock());
  for (let round = 0; round < 2; round++) {
    const connecting = connect('LOCK-A');
    expect(await after(100, connecting)).toBe('done');
    const device = await connecting;
    expect(device.name).toBe('LOCK-A');
    expect(await after(100, connect('LOCK-A'))).toBe('BLE_WRONG_STATE');
    await expect(getCharacteristic(device, 'other', 'state')).rejects.toThrow('Service other not found');
    await expect(getCharacteristic(device, 'service', 'x')).rejects.toThrow('Characteristic x not found');
    await disconnect(device);
    await disconnect(device);
    await disconnect(null);
  }
});

test.each([
  ['nothing answers', 'away', 30_000],
  ['it is seen but never connects', 'deaf', 15_100],
] as const)('when %s, the next try is free after the time limit', async (_, trouble, limit) => {
  locksInReach.add(plainLock(trouble));
  const first = connect('LOCK-A');
  const second = connect('LOCK-A');
  expect(await after(100, second)).toBe('BLE_WRONG_STATE');
  expect(await after(limit, first)).toBe('BLE_CONNECT_TIMEOUT');
  locksInReach.clear();
  locksInReach.add(plainLock());
  const third = connect('LOCK-A');
  expect(await after(100, third)).toBe('done');
  await disconnect(await third);
});

test('a lock that confirms nothing is given up', async () => {
  locksInReach.add(plainLock('mute'));
  const connecting = connect('LOCK-A');
  await after(100, connecting);
  const device = await connecting;
  const state = await getCharacteristic(device, 'service', 'state');
  expect(await after(10_000, state.read())).toBe('LOCK_SILENT');
  await disconnect(device);
});

test('without the permission nothing is looked for', async () => {
  handles.permissions.bluetooth = 'blocked';
  locksInReach.add(plainLock());
  expect(await after(0, connect('LOCK-A'))).toBe('BLE_PERMISSION');
});
