import { useEffect, useState } from 'react';
import { selectBooking } from '#/backend/auth/selectors';
import { distance } from '#/foundation/places/geometry';
import { getCoordinates, getDirectionAndDistance } from '#/foundation/places/position';
import { getState, useAppSelector } from '#/foundation/store';
import type { MapActions } from '#/map/sheets';

const BETWEEN_CHECKS = 10_000;
const ZOOM = 12;

function findStation() {
  const { branch, activeBooking } = getState().map;
  return branch.find(({ id }) => id === activeBooking.booking?.branchId);
}

/**
 * Whether the rider is too far away. Where one of the two positions isn't known, they may start: the operator sees
 * to the rest.
 */
async function isTooFar() {
  const metres = Number(selectBooking(getState()).properties?.startBookingMinimumDistance);
  if (!metres) return false;
  const [latitude, longitude] = await getCoordinates();
  const [stationLongitude, stationLatitude] = findStation()?.position?.coordinates ?? [];
  if (!latitude || !longitude || !stationLatitude || !stationLongitude) return false;
  return distance(latitude, longitude, stationLatitude, stationLongitude, 'K') > metres / 1000;
}

/** Whether the rider must come nearer before they can take the booked vehicle. Shows the way there. */
export function usePickUpDistanceCheck(flyTo?: MapActions['moveToLocation']) {
  const isEnabledLocation = useAppSelector(({ map }) => map.isEnabledLocation);
  const [stationTooFar, setStationTooFar] = useState(true);
  useEffect(() => {
    // Without a position the press asks for one, where the operator needs it.
    setStationTooFar(Boolean(isEnabledLocation));
    if (!isEnabledLocation) return;

    let isThere = true;
    let isFirst = true;
    const check = async () => {
      const { position } = findStation() ?? {};
      const [longitude, latitude] = position?.coordinates ?? [];
      if (position && latitude !== undefined && longitude !== undefined) {
        void getDirectionAndDistance({ position });
        // The map moves to the vehicle only once; later it is the rider's again.
        if (isFirst) void flyTo?.(latitude, longitude, false, true, ZOOM);
        isFirst = false;
      }
      const result = await isTooFar();
      if (isThere) setStationTooFar(result);
    };
    void check();
    const timer = setInterval(check, BETWEEN_CHECKS);
    return () => {
      isThere = false;
      clearInterval(timer);
    };
  }, [isEnabledLocation]);
  return stationTooFar;
}
