import { useEffect, useRef } from 'react';
import { selectBooking } from '#/backend/auth/selectors';
import { distance } from '#/foundation/places/geometry';
import type { Branch, LngLat } from '#/foundation/records';
import { getState, useAppSelector } from '#/foundation/store';
import { delay } from '#/foundation/values';
import type { MapBounds } from '#/platform/map';
import { selectAppMode } from '#/rental/selectors';
import { useMapScreen } from '../screen/access';
import { useMapActions } from '../sheets';

/** The station nearest to the middle of what the map shows, unless it is too far away to look at. */
export function findClosestBranch(bounds: MapBounds | null, branches: Branch[], maxKilometres: number) {
  if (!bounds) return null;
  const { ne, sw } = bounds;
  const [longitude, latitude] = [(ne[0] + sw[0]) / 2, (ne[1] + sw[1]) / 2];
  const [nearest] = branches
    .flatMap(({ types, position }) => {
      if (!types?.includes('STATION_BASED') || !position) return [];
      const [toLongitude, toLatitude] = position.coordinates;
      return {
        place: position.coordinates,
        away: distance(latitude, longitude, toLatitude, toLongitude, 'K'),
      };
    })
    .sort((one, other) => one.away - other.away);
  return nearest && nearest.away <= maxKilometres ? nearest.place : null;
}

/** Moves the map to a station when the rider changes to the stations. */
export function useStationMode() {
  const { map, camera } = useMapScreen();
  const { moveToLocation, getUserCoordinates } = useMapActions();
  const mode = useAppSelector(selectAppMode);
  const before = useRef(mode);

  useEffect(() => {
    const previous = before.current;
    before.current = mode;
    if (mode !== 'STATION_BASED' || !previous || previous === 'CUSTOM_LOCATION' || previous === mode) return;

    const timer = setTimeout(async () => {
      const { stateBooking, openBookingDialog, branch, appModeFocusBookingBranchId, isEnabledLocation } =
        getState().map;
      // The way to the vehicle that stands ready is on the map.
      if (stateBooking === 'APPROVED' && !openBookingDialog) return;
      const wanted = branch.find(({ id }) => id === appModeFocusBookingBranchId)?.position?.coordinates;
      if (wanted) {
        moveToLocation(wanted[1], wanted[0], false, true);
        return;
      }
      const { maxBranchDistance } = selectBooking(getState()).properties;
      const closest = findClosestBranch(
        (await map.current?.getVisibleBounds()) ?? null,
        branch,
        maxBranchDistance ?? 20,
      );
      if (!closest) return;
      const { latitude, longitude } = getUserCoordinates();
      if (isEnabledLocation && latitude !== null && longitude !== null) {
        const [ne, sw] = frame(closest, [longitude, latitude]);
        camera.current?.fitBounds(ne, sw, 100, 700);
        return;
      }
      camera.current?.zoomTo(12, 600);
      await delay(600);
      moveToLocation(closest[1], closest[0]);
    }, 300);
    return () => clearTimeout(timer);
  }, [mode, map, camera, moveToLocation, getUserCoordinates]);
}

const frame = (one: LngLat, other: LngLat): [ne: LngLat, sw: LngLat] => [
  [Math.max(one[0], other[0]), Math.max(one[1], other[1])],
  [Math.min(one[0], other[0]), Math.min(one[1], other[1])],
];
