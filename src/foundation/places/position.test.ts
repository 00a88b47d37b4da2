/*
 * Checks how the rider's coordinates are read and how the way to a vehicle is asked for, with the
 * phone's location and permission modules mocked. A minimal store records what is dispatched in
 * `sent`, so the tests can compare the actions and their order. That array is shared: it is
 * emptied before each test, and by hand between the steps of the longer one.
 */
import { getCurrentPosition } from '#/platform/location';
import { checkPermission } from '#/platform/permissions';
import { getDirectionFail } from '../actions/map';
import { connectStore } from '../store';
import { getCoordinates, getDirectionAndDistance } from './position';

jest.mock('#/platform/location', () => ({ getCurrentPosition: jest.fn() }));
jest.mock('#/platform/permissions', () => ({ checkPermission: jest.fn() }));

const sent: { type: string; payload?: unknown }[] = [];
/**
 * Were this false, `getDirectionAndDistance` would dispatch a reset and return before it looks at
 * any position.
 */
const map = { isEnabledLocation: true };
connectStore({ getState: () => ({ map }), dispatch: (action: never) => sent.push(action) } as never);
beforeEach(() => {
  sent.length = 0;
});

test.each([
  ['allowed', 'granted', async () => ({ latitude: 48, longitude: 16 }), [48, 16]],
  ['not allowed', 'denied', async () => ({ latitude: 48, longitude: 16 }), [null, null]],
  ['without a signal', 'granted', () => Promise.reject(new Error('no signal')), [null, null]],
])('coordinates: %s', async (_, permission, position, result) => {
  jest.mocked(checkPermission).mockResolvedValue(permission as never);
  jest.mocked(getCurrentPosition).mockImplementation(position as never);
  expect(await getCoordinates()).toEqual(result);
  // The permission is dispatched before the position is read, so this action is expected even
  // where the reading fails.
  expect(sent).toEqual([{ type: '[MAP] check location permission map', payload: permission === 'granted' }]);
});

test('the way to a vehicle, and what the map hears when there is none', async () => {
  // Longitude comes first here: [16, 48] must arrive as startLng 16 and startLat 48.
  const vehicle: Parameters<typeof getDirectionAndDistance>[0] = {
    position: { type: 'Point', coordinates: [16, 48] },
  };
  jest.mocked(getCurrentPosition).mockResolvedValue({ latitude: 47, longitude: 15, timestamp: 0 });
  await getDirectionAndDistance(vehicle);
  expect(sent).toEqual([
    {
      type: '[MAP] get direction',
      payload: { startLng: 16, startLat: 48, endLng: 15, endLat: 47, profile: 'foot' },
    },
  ]);

  sent.length = 0;
  jest.mocked(getCurrentPosition).mockRejectedValue(new Error('no signal'));
  await getDirectionAndDistance(vehicle);
  // Without `reset` the failure stays silent, since the finished first call left no loading state
  // to carry over.
  expect(sent).toEqual([]);
  const forgotten = ['[MAP] get direction reset', '[MAP] get direction loading', getDirectionFail.type];
  await getDirectionAndDistance(vehicle, { reset: true });
  expect(sent.map(({ type }) => type)).toEqual(forgotten);

  // The way to what was chosen before must not stay for something whose place nobody knows.
  sent.length = 0;
  jest.mocked(getCurrentPosition).mockResolvedValue({ latitude: 47, longitude: 15, timestamp: 0 });
  await getDirectionAndDistance({}, { reset: true });
  expect(sent.map(({ type }) => type)).toEqual(forgotten);
});
