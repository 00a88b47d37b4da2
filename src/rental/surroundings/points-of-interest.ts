import { call, put } from 'typed-redux-saga';
import { getPointsOfInterestApi, getSmartStationCategoriesApi } from '#/backend/endpoints';
import { completeWith } from '#/backend/queries/smart-stations';
import { listOf, recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { withAuthorization } from '#/foundation/workflow/session';
import { getPointsOfInterestFail, getPointsOfInterestSuccess } from '../actions';

export interface PointsQuery {
  lat: number;
  lng: number;
  /** Metres. */
  rad: number;
  size: number;
}

export const getPointsOfInterest$ = withAuthorization(
  failingWith(getPointsOfInterestFail, function* (query?: PointsQuery) {
    const points = recordsOf(yield* call(getPointsOfInterestApi, { ...query }));
    const categories = listOf(yield* call(getSmartStationCategoriesApi));
    yield* put(getPointsOfInterestSuccess({ pointsData: points.map(completeWith(categories)) }));
  }),
);
