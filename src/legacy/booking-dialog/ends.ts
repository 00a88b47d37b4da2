import { createSelector } from '@reduxjs/toolkit';
import type { Branch } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { resolveUniformStationZone } from '../calendar/days';

const UNKNOWN: Partial<Branch> = {};

/** Where the trip ends. A station that has opened since the app started is known only to whoever chose it. */
export function selectReturnStation({ map }: RootState): Partial<Branch> {
  const { endBranchId, endStation } = map.bookingData;
  if (!endBranchId || endBranchId === map.selectedBranch.id) return map.selectedBranch;
  const listed = map.branch.find(({ id }) => id === endBranchId);
  return listed ?? (endStation?.id === endBranchId ? endStation : UNKNOWN);
}

const selectCommonZone = createSelector([({ map }: RootState) => map.branch], resolveUniformStationZone);

// Each of the trip's times is chosen and told by the clock of its own station, wherever the phone is.

/** A place that the rider has set on the map has the clock of the stations around it. */
export const selectPickUpZone = (state: RootState) =>
  state.map.selectedBranch.timeZoneId || selectCommonZone(state);

export const selectReturnZone = (state: RootState) =>
  selectReturnStation(state).timeZoneId || selectPickUpZone(state);
