import { call, put } from 'typed-redux-saga';
import { getOCPIStationByIdApi, getOCPIStationsApi } from '#/backend/endpoints';
import { setError } from '#/foundation/actions/error';
import { bodyOf, recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { withAuthorization } from '#/foundation/workflow/session';
import {
  type getOCPIStationPorts,
  getOCPIStationsFail,
  getOCPIStationsSuccess,
  setOCPIStationPorts,
} from '../actions';

export const getOCPIStations$ = withAuthorization(
  failingWith(getOCPIStationsFail, function* (query?: { lat: string; lng: string }) {
    const pointsData = recordsOf(yield* call(getOCPIStationsApi, { ...query }));
    yield* put(getOCPIStationsSuccess({ pointsData }));
  }),
);

/** The selected charger with its ports and their states. */
export function* getOCPIStationById$({ payload: { id } }: ReturnType<typeof getOCPIStationPorts>) {
  try {
    yield* put(setOCPIStationPorts(bodyOf(yield* call(getOCPIStationByIdApi, { id }))));
  } catch (error) {
    yield* put(setError({ error }));
  }
}
