import { useEffect, useRef, useState } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { now } from '#/foundation/dates/clock';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { GeoPoint } from '#/foundation/records';
import { type RootState, useAppSelector } from '#/foundation/store';
import { deepEqual, isEmpty } from '#/foundation/values';
import { isHeldOrRunning, isRental, phaseOf } from '#/rental/ride-records';
import { selectBookingOf } from '#/rental/selectors';

const MINUTE = 60_000;
const LEAD = 30;

/** True from `minutes` before the booking's end, and also after that end. */
export const isCloseToEndRental = (endTime: string | null | undefined, minutes = LEAD) =>
  Boolean(endTime) && (Date.parse(endTime as string) - now()) / MINUTE <= minutes;

const selectRide = ({ map: { rental } }: RootState) =>
  isRental(rental) && rental.state === 'ACTIVE' ? rental : undefined;

/** Where a booked ride has to end: at its branch, else at its docking station. */
function selectReturnPlace(state: RootState): GeoPoint | null | undefined {
  const ride = selectRide(state);
  const branchId = selectBookingOf(state, ride)?.endBranchId || ride?.endBranchId;
  const branch = branchId && state.map.branch.find(({ id }) => id === branchId);
  if (branch) return branch.position;
  const stationId = ride?.station?.returnStationId;
  return stationId
    ? state.docking.getDockingStations.dockingStations.find(({ id }) => id === stationId)?.info?.position
    : undefined;
}

function useIsCloseToEnd() {
  const endTime = useAppSelector((state) => selectBookingOf(state, selectRide(state))?.endTime);
  const minutes = useAppSelector((state) => selectMapSettings(state).minutesBeforeEndToShowRoute ?? LEAD);
  const [isClose, setIsClose] = useState(() => isCloseToEndRental(endTime, minutes));
  useEffect(() => {
    const check = () => setIsClose(isCloseToEndRental(endTime, minutes));
    check();
    if (!endTime) return;
    const timer = setInterval(check, MINUTE);
    return () => clearInterval(timer);
  }, [endTime, minutes]);
  return isClose;
}

/** Chargers and booking stations ask for their way themselves. */
const leadsByItself = ({ map }: RootState) =>
  Boolean(map.OCPIStations.selectedPoint || map.chooseEndStationOperation.startStation) ||
  !isEmpty(map.selectedBranch);

/** What the rider has chosen on the map, beside their own vehicle: the older sheets leave that one chosen. */
function findChosen({ map: { selectedSharingVehicle: vehicle, rental }, docking }: RootState) {
  const station = docking.selectedDockingStation;
  const isOwn = isHeldOrRunning(rental) && rental.vehicle?.id === vehicle.id;
  if (vehicle.id !== undefined && !isOwn)
    return { name: `vehicle ${vehicle.id}`, position: vehicle.position };
  return station ? { name: `station ${station.id}`, position: station.info?.position } : undefined;
}

export const looksAround = (state: RootState) => leadsByItself(state) || Boolean(findChosen(state));

/** Where the way leads: to what the rider has chosen, else back to their own vehicle, else where that has to be. */
function findGoal(state: RootState, isDue: boolean) {
  if (leadsByItself(state)) return;
  const chosen = findChosen(state);
  const { rental } = state.map;
  if (chosen || !isHeldOrRunning(rental)) return chosen;
  const { vehicle } = rental;
  const waits = rental.state === 'RESERVATION' || phaseOf(rental) === 'PARKING';
  if (waits) return { name: `vehicle ${vehicle?.id}`, position: vehicle?.position };
  const returnTo = isDue && selectReturnPlace(state);
  return returnTo ? { name: 'return', position: returnTo } : undefined;
}

/** Asks for the way that the map shows. Tells whether the ride needs it, whatever else the rider looks at. */
export function useRentalActiveRoute() {
  const phase = useAppSelector((state) => phaseOf(selectRide(state)));
  const isDue = useIsCloseToEnd() && phase === 'DRIVING';
  const canReturn = useAppSelector((state) => Boolean(selectReturnPlace(state)));
  const isAllowed = useAppSelector(({ map }) => map.isEnabledLocation);
  const goal = useAppSelector((state) => findGoal(state, isDue), deepEqual);
  const before = useRef(goal);
  useEffect(() => {
    // The way to something else goes at once; one that only changes a little stays until the new one is there.
    const reset = goal?.name !== before.current?.name;
    before.current = goal;
    if (goal) getDirectionAndDistance(goal, { reset });
  }, [goal, isAllowed]);
  return phase === 'PARKING' || (isDue && canReturn);
}
