import type { Radar } from '#/foundation/records';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import {
  deleteRadar,
  getActiveRadar,
  getActiveRadarSuccess,
  openRadarModal,
  patchRadarData,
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
