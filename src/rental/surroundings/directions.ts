import { call, put, select } from 'typed-redux-saga';
import { selectMapSettings } from '#/backend/auth/selectors';
import { ROUTE_SERVICE } from '#/backend/endpoints';
import { getQueryString, Network } from '#/backend/network';
import { KILOMETERS_UNIT, PROFILE_FOOT_WALKING } from '#/foundation/constants';
import { bodyOf } from '#/foundation/failure';
import { areRequestParamsEqual, distance } from '#/foundation/places/geometry';
import type { RootState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import {
  type getDirection,
  getDirectionCacheHit,
  getDirectionFail,
  getDirectionReset,
  getDirectionSuccess,
  type RouteAnswer,
  type RouteRequest,
  setDuration,
} from '../actions';

const METRES_PER_DEGREE = 111_000;

/** Asks the outside route planner. */
export const routeService = ({
  profile,
  startLat,
  startLng,
  endLat,
  endLng,
  key,
}: RouteRequest & { key: string }) => {
  const query = {
    instructions: false,
    point: [`${startLat},${startLng}`, `${endLat},${endLng}`],
    vehicle: profile,
    key,
  };
  return Network.customRequest<RouteAnswer>('get', ROUTE_SERVICE + getQueryString(query));
};

/**
 * Loads a route. Each one costs the operator: none is asked for twice, and no walk that is longer than riders
 * walk.
 */
export const getDirection$ = failingWith(
  getDirectionFail,
  function* ({ payload }: ReturnType<typeof getDirection>) {
    const request = { ...payload, profile: payload.profile ?? PROFILE_FOOT_WALKING };
    const { startLat, startLng, endLat, endLng, profile } = request;
    const settings = yield* select(selectMapSettings);
    const known = yield* select(({ map }: RootState) => map.getDirection);

    const tolerance = (settings.gpsThresholdForRouteRefreshMeters ?? 3) / METRES_PER_DEGREE;
    const isKnown =
      Object.keys(known.direction).length > 0 &&
      known.lastRequestParams?.profile === request.profile &&
      areRequestParamsEqual(request, known.lastRequestParams, tolerance);
    if (isKnown) {
      yield* put(getDirectionCacheHit());
      return;
    }

    const { routeKey: key, maxWalkingDistanceToShow: limit } = settings;
    const kilometres = distance(startLat, startLng, endLat, endLng, KILOMETERS_UNIT);
    const isTooFar = profile === PROFILE_FOOT_WALKING && kilometres > limit;
    if (!key || !limit || isTooFar) {
      yield* put(getDirectionReset());
      return;
    }
    const direction = bodyOf(yield* call(routeService, { ...request, key }));
    const milliseconds = direction.paths?.[0]?.time ?? -1;
    yield* put(setDuration({ duration: milliseconds > 0 ? milliseconds / 60_000 : 0 }));
    yield* put(getDirectionSuccess({ direction, lastRequestParams: request }));
  },
);
