import type { Radar } from '#/foundation/records';
import { openAlert } from '#/platform/alert';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import {
  createReservation,
  deleteRadar,
  getActiveRadar,
  getActiveRadarSuccess,
  openRadarModal,
  patchRadarData,
  postRadarData,
} from '../actions';

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

const radar = { id: 8, startTime: '', radius: 500 } as Radar;

/** The backend says in three ways that the radar is no more, and each ends the radar on the map too. */
test.each([
  ['reading it', getActiveRadar(), 'RR100.1', { kept: 0, isFailure: false, isOpen: true }],
  [
    'changing it',
    patchRadarData({ id: 8, radius: 5 }),
    'RR100.3',
    { kept: 0, isFailure: true, isOpen: true },
  ],
  ['deleting it', deleteRadar({ id: 8 }), 'RR100.4', { kept: 0, isFailure: false, isOpen: false }],
  ['deleting it, but refused', deleteRadar({ id: 8 }), 'X1', { kept: 1, isFailure: true, isOpen: true }],
])('a radar is gone on %s', async (_, action, errorCode, expected) => {
  const { dispatch, map, actions, leave } = await startRider(() => ({ status: 404, body: { errorCode } }));
  dispatch(getActiveRadarSuccess([radar]));
  dispatch(openRadarModal(true));
  dispatch(action);
  await settle();
  const isFailure = actions.some(({ type }) => type === `${action.type} fail`);
  const kept = map().getActiveRadar.radar.length;
  expect({ kept, isFailure, isOpen: map().radar.isOpenRadarModal }).toEqual(expected);
  leave();
});

test('a radar whose answer got lost is on the map', async () => {
  const { dispatch, map, leave } = await startRider(({ method, path }) => {
    if (method === 'POST') return 'no answer';
    return { body: path === '/radars' ? [radar] : [] };
  });
  dispatch(postRadarData({ startTime: '', radius: 500 } as never));
  await settle();
  expect(map().getActiveRadar.radar).toEqual([radar]);
  expect(openAlert()).toBeNull();
  leave();
});

test('who has a vehicle now doesn’t hear that their radar could not be ended', async () => {
  const ride = { id: 1, state: 'ACTIVE', vehicle: { id: 10 } };
  const { dispatch, called, leave } = await startRider(({ method, path }) => {
    if (method === 'DELETE') return 'no answer';
    return { body: method === 'POST' ? ride : path.startsWith('/rentals?') ? [ride] : [] };
  });
  dispatch(getActiveRadarSuccess([radar]));
  dispatch(createReservation({ vehicleId: 10, startRentalState: 'ACTIVE' }));
  await settle();
  expect(called()).toContain('DELETE /radars/8');
  expect(openAlert()).toBeNull();
  leave();
});
