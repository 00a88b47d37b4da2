import { call, put } from 'typed-redux-saga';
import { getPointsOfInterestApi, getSmartStationCategoriesApi } from '#/backend/endpoints';
import { completeWith } from '#/backend/queries/smart-stations';
import { withAuthorization } from '#/foundation/session';
import { failingWith } from '#/foundation/workflow';
import { getPointsOfInterestFail, getPointsOfInterestSuccess } from './actions';

export interface PointsQuery {
  lat: number;
  lng: number;
  /** Metres. */
  rad: number;
  size: number;
}

export const getPointsOfInterest$ = withAuthorization(
  failingWith(getPointsOfInterestFail, function* (query?: PointsQuery) {
    const { data: points } = yield* call(getPointsOfInterestApi, { ...query });
    if (!Array.isArray(points)) return;
    const { data: categories } = yield* call(getSmartStationCategoriesApi);
    yield* put(getPointsOfInterestSuccess({ pointsData: points.map(completeWith(categories)) }));
  }),
);
