import type { UnknownAction } from '@reduxjs/toolkit';
import { useEffect } from 'react';
import { RentalService } from '#/backend/queries';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { toEpochMs } from '#/foundation/dates/time-spans';
import type { DockingStation, Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import { byStartThenId } from './rows';
import {
  type EndedGroupRental,
  type GroupRideState,
  groupReset,
  rentalEnded,
  rentalsListed,
  type WaitingGroupVehicle,
} from './state';

/** The rider's rides as a list told them. */
export interface ActiveRentalsSnapshot {
  rentals: Rental[];
  /** When the list was stored. */
  fulfilledAt?: number;
}

/** Milliseconds between two lists within which they tell when a ride ended. Further apart, they don't. */
const CLOSE = 30_000;

function minutesOf({ driveStartTime, startTime }: Rental, before?: number, after?: number) {
  const start = toEpochMs(driveStartTime ?? startTime);
  if (start === undefined || !before || !after || after - before > CLOSE) return;
  return Math.max(1, Math.ceil((after - start) / 60_000));
}

function dockOf({ station }: Rental, stations: DockingStation[]) {
  const id = station?.returnStationId;
  if (id == null) return;
  return stations.find((one) => String(one.id) === String(id))?.name || undefined;
}

/** What a new list of the rider's rides changes in the group. */
export function followRentals(
  group: GroupRideState,
  current: ActiveRentalsSnapshot,
  previous: ActiveRentalsSnapshot | undefined,
  stations: DockingStation[] = [],
): UnknownAction[] {
  const { rentals } = current;
  const { isSetUp, ended, action } = group;
  // A started vehicle stays until its ride is listed. Once nobody waits for that any more, the ride is over.
  const isOver = ({ rentalId }: WaitingGroupVehicle) =>
    Boolean(rentalId) && !action?.isTaskRunning && !rentals.some(({ id }) => id === rentalId);
  const lost = group.waiting.filter(isOver);
  const waiting = group.waiting.filter((vehicle) => !lost.includes(vehicle));
  const describeLost = ({ rentalId, vehicleId: id, code, categoryId, branchId }: WaitingGroupVehicle) =>
    ({ id: rentalId, state: 'ENDED', vehicle: { id, code, categoryId, branchId } }) as Rental;
  const known = previous?.rentals ?? [];
  if (!isSetUp && !group.waiting.length && !ended.length && rentals.length < 2 && known.length < 2) return [];

  const gone = known.filter(({ id }) => !rentals.some((rental) => rental.id === id));
  if (!rentals.length && !waiting.length)
    return ended.length || gone.length || lost.length ? [groupReset()] : [];

  const listed = [...rentals].sort(byStartThenId);
  const describe = (rental: Rental): EndedGroupRental => ({
    rental,
    minutes: minutesOf(rental, previous?.fulfilledAt, current.fulfilledAt),
    dock: dockOf(rental, stations),
  });
  return [
    ...(listed.length
      ? [rentalsListed(listed.map(({ id, vehicle }) => ({ rentalId: id, vehicleId: vehicle?.id })))]
      : []),
    ...gone.map((rental) => rentalEnded(describe(rental))),
    ...lost.map((vehicle) => rentalEnded({ rental: describeLost(vehicle) })),
  ];
}

const selectRentals = RentalService.endpoints.getActiveRentals.select();

function readSnapshot(state: RootState): ActiveRentalsSnapshot | undefined {
  const { data, fulfilledTimeStamp } = selectRentals(state);
  return data && { rentals: data, fulfilledAt: fulfilledTimeStamp };
}

/** Keeps the group in step with the rider's rides, until the answer is called. */
export const watchGroupRide = () =>
  listenerMiddleware.startListening({
    // Every list counts, whoever asked for it and however it came into the cache.
    predicate: (_, state, before) => {
      if (state.api === before.api) return false;
      const [current, previous] = [readSnapshot(state), readSnapshot(before)];
      return current?.fulfilledAt !== previous?.fulfilledAt || current?.rentals !== previous?.rentals;
    },
    effect: (_, { dispatch, getState, getOriginalState }) => {
      const previous = readSnapshot(getOriginalState());
      const state = getState();
      const current = readSnapshot(state);
      if (!current) return;
      const { dockingStations } = state.docking.getDockingStations;
      const changes = followRentals(state.groupRide, current, previous, dockingStations);
      for (const change of changes) dispatch(change);
    },
  });

/** Runs the group's watcher for as long as the map is there. */
export function useGroupRideWatcher() {
  const hasSheets = useNewVehicleSheetUiEnabled();
  useEffect(() => (hasSheets ? watchGroupRide() : undefined), [hasSheets]);
}
