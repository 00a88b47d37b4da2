import { useEffect, useState } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { now } from '#/foundation/dates/clock';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { GeoPoint } from '#/foundation/records';
import { type RootState, useAppSelector } from '#/foundation/store';
import { isRental, phaseOf } from '#/rental/ride-records';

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
  const branchId = state.bookings.activeRentalBooking.booking?.endBranchId || ride?.endBranchId;
  const branch = branchId && state.map.branch.find(({ id }) => id === branchId);
  if (branch) return branch.position;
  const stationId = ride?.station?.returnStationId;
  return stationId
    ? state.docking.getDockingStations.dockingStations.find(({ id }) => id === stationId)?.info?.position
    : undefined;
}

function useIsCloseToEnd() {
  const endTime = useAppSelector(({ bookings }) => bookings.activeRentalBooking.booking?.endTime);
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

/**
 * The way that a rider needs during the ride: back to the parked vehicle, or to where a booked ride soon has to
 * end. Asks for it, and tells whether it is to be shown.
 */
export function useRentalActiveRoute() {
  const phase = useAppSelector((state) => phaseOf(selectRide(state)));
  const vehicleAt = useAppSelector((state) => selectRide(state)?.vehicle?.position);
  const returnTo = useAppSelector(selectReturnPlace);
  const isClose = useIsCloseToEnd();

  const isParked = phase === 'PARKING';
  const isDue = phase === 'DRIVING' && isClose;
  const target = isParked ? vehicleAt : isDue ? returnTo : undefined;
  const key = target?.coordinates.join();
  useEffect(() => {
    if (target) getDirectionAndDistance({ position: target });
  }, [key, isParked]);
  return isParked || (isDue && Boolean(returnTo));
}
