import { useEffect } from 'react';
import { PickUpReturnInfoCard } from '#/bookings/parts/pick-up-return-info-card';
import { useTheme } from '#/design';
import { resolveInk } from '#/design/token-paths';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { Branch, Rental } from '#/foundation/records';
import { getState, useAppSelector } from '#/foundation/store';
import { looksAround } from '#/map/layers/rental-route';
import { selectBookingOf } from '#/rental/selectors';
import { selectEndBranch, useEndStationTooFar } from '#/rental-end/return-place';
import { useShownRental } from './view';

const PAUSE = 3000;

/** Shows the way back on the map, anew as the rider moves, unless they want to see another one there. */
function useWayBack(branch: Branch | undefined) {
  useEffect(() => {
    if (!branch?.position) return;
    const { position } = branch;
    const ask = () => {
      const state = getState();
      if (!looksAround(state) && !state.map.navigateToStart) getDirectionAndDistance({ position });
    };
    ask();
    const timer = setInterval(ask, PAUSE);
    return () => clearInterval(timer);
  }, [branch]);
}

/** Where and until when a booked vehicle has to be back, as long as it is away from there. */
export function ReturnInfo({ rental, color }: { rental: Rental | undefined; color?: string }) {
  const isTooFar = useEndStationTooFar(rental);
  const branch = useAppSelector((state) => selectEndBranch(state, rental));
  const endTime = useAppSelector((state) => selectBookingOf(state, rental)?.endTime);
  const shown = rental && isTooFar ? branch : undefined;
  useWayBack(rental?.station?.returnStationId ? undefined : shown);
  return shown ? (
    <PickUpReturnInfoCard branch={shown} type="return" date={endTime} enableGetDirection color={color} />
  ) : null;
}

export const ActiveRentalReturnInfo = () => (
  <ReturnInfo rental={useShownRental()} color={resolveInk(useTheme(), 'text.strong')} />
);
