import { call, put, select } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import { deleteRadarApi, getActiveRadarApi, patchRadarDataApi, postRadarDataApi } from '#/backend/endpoints';
import { setError } from '#/foundation/actions/error';
import { bodyOf, isErrorCode, recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { withAuthorization } from '#/foundation/workflow/session';
import {
  deleteRadar,
  deleteRadarFail,
  deleteRadarSuccess,
  getActiveRadar,
  getActiveRadarFail,
  getActiveRadarSuccess,
  openRadarModal,
  openRadarStatusModal,
  type patchRadarData,
  patchRadarDataFail,
  patchRadarDataSuccess,
  type postRadarData,
  postRadarDataFail,
  postRadarDataSuccess,
} from '../actions';
import { selectActiveRadar } from '../selectors';

/** The backend's way to say that there is no radar: on reading, on changing and on deleting one. */
const NO_RADAR = 'RR100.1';
const CHANGED_RADAR_IS_GONE = 'RR100.3';
const DELETED_RADAR_IS_GONE = 'RR100.4';

async function listRadars() {
  try {
    return recordsOf(await getActiveRadarApi());
  } catch (error) {
    if (isErrorCode(error, NO_RADAR)) return [];
    throw error;
  }
}

export const getActiveRadar$ = withAuthorization(
  failingWith(getActiveRadarFail, function* () {
    yield* put(getActiveRadarSuccess(yield* call(listRadars)));
  }),
  getActiveRadarFail,
);

export const postRadarData$ = failingWith(
  postRadarDataFail,
  function* ({ payload }: ReturnType<typeof postRadarData>) {
    const known = (yield* select(selectActiveRadar)).map(({ id }) => id);
    const radar = yield* call(() =>
      sendChange({
        subject: 'radar',
        wish: payload,
        known,
        send: async (options) => bodyOf(await postRadarDataApi(payload, options)),
        find: async (before) => (await listRadars()).find(({ id }) => !before.includes(id)),
      }),
    );
    yield* put(postRadarDataSuccess(radar));
    yield* put(getActiveRadar());
    // The new radar shows on the map at once; the fresh read follows.
    yield* put(getActiveRadarSuccess([radar]));
    yield* put(openRadarModal(false));
  },
);

function* closeRadar$() {
  yield* put(openRadarStatusModal(false));
  yield* put(openRadarModal(false));
}

export function* patchRadarData$({ payload }: ReturnType<typeof patchRadarData>) {
  try {
    yield* put(patchRadarDataSuccess(bodyOf(yield* call(patchRadarDataApi, payload))));
    yield* put(getActiveRadar());
    yield* call(closeRadar$);
  } catch (error) {
    yield* put(setError({ error, action: patchRadarDataFail }));
    if (isErrorCode(error, CHANGED_RADAR_IS_GONE)) yield* put(getActiveRadarSuccess([]));
  }
}

export const deleteRadar$ = failingWith(
  deleteRadarFail,
  function* ({ payload }: ReturnType<typeof deleteRadar>) {
    try {
      const { data } = yield* call(deleteRadarApi, payload);
      yield* put(deleteRadarSuccess(data));
      yield* put(getActiveRadar());
    } catch (error) {
      if (!isErrorCode(error, DELETED_RADAR_IS_GONE)) throw error;
      yield* put(deleteRadarSuccess([]));
      yield* put(getActiveRadarSuccess([]));
    }
    yield* call(closeRadar$);
  },
);

/** Ends the radar: who has a vehicle needs no word of others. */
export function* deleteActiveRadar$() {
  const [radar] = yield* select(selectActiveRadar);
  if (radar) yield* put(deleteRadar({ id: radar.id, unasked: true }));
}
