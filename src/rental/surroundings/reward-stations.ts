import { call, put, select } from 'typed-redux-saga';
import { getRewardStationsByBranchIdApi } from '#/backend/endpoints';
import { REWARDED } from '#/foundation/constants';
import type { RewardStation } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import {
  clearRewardStations,
  getRewardStationsByBranchId,
  getRewardStationsByBranchIdFail,
  getRewardStationsByBranchIdSuccess,
} from '../actions';
import { getActiveRental$ } from '../active-rental';
import { isHeldOrRunning } from '../ride-records';
import { selectRental } from '../selectors';

/** Shows where the vehicle that the rider has now can be returned for a reward. */
export function* checkRewardStations$() {
  yield* call(getActiveRental$);
  const rental = yield* select(selectRental);
  if (!isHeldOrRunning(rental)) return;
  const { id, branchId, rewardStationIds = [], benefits = [] } = rental.vehicle ?? {};
  if (id && branchId && rewardStationIds.length && benefits.includes(REWARDED)) {
    yield* put(getRewardStationsByBranchId({ branchId, vehicleId: id, stations: rewardStationIds }));
  } else {
    yield* put(clearRewardStations());
  }
}

export const getRewardStationsByBranchId$ = failingWith(
  getRewardStationsByBranchIdFail,
  function* ({ payload }: ReturnType<typeof getRewardStationsByBranchId>) {
    const { branchId, vehicleId, stations } = payload;
    const { data } = yield* call(getRewardStationsByBranchIdApi, { branchId });
    const known = (data || []) as unknown as RewardStation[];
    if (known.length && stations?.length) {
      const rewardStations = known.filter(({ id }) => stations.includes(id));
      yield* put(getRewardStationsByBranchIdSuccess({ rewardStations, vehicleId }));
      return;
    }
    // An answer without stations tells nothing: those shown stay.
    const shown = yield* select(({ map }: RootState) => map.getRewardStations);
    yield* put(
      getRewardStationsByBranchIdSuccess({ rewardStations: shown.stations, vehicleId: shown.vehicleId }),
    );
  },
);
