import { memo, useMemo } from 'react';
import { Colors } from '#/design/theming/legacy-palette';
import type { LngLat } from '#/foundation/records';
import { type RootState, useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import { LineLayer, ShapeSource } from '#/platform/map';
import { isHeldOrRunning } from '#/rental/ride-records';
import { useRentalActiveRoute } from './rental-route';

/** The route service writes each point as its distance from the one before, in five-bit pieces. */
export function decodeLine(text: string): LngLat[] {
  const points: LngLat[] = [];
  const at = [0, 0];
  let axis = 0;
  let value = 0;
  let shift = 0;
  for (const letter of text) {
    const piece = letter.charCodeAt(0) - 63;
    value |= (piece & 0x1f) << shift;
    shift += 5;
    if (piece >= 0x20) continue;
    at[axis] = (at[axis] ?? 0) + (value & 1 ? ~(value >> 1) : value >> 1);
    if (axis) points.push([(at[1] ?? 0) / 1e5, (at[0] ?? 0) / 1e5]);
    axis = 1 - axis;
    value = 0;
    shift = 0;
  }
  return points;
}

/** Whether the rider has something to walk or ride to. */
export function leadsSomewhere({ map, docking }: RootState) {
  const isRiding = map.rental.state === 'ACTIVE';
  if (map.OCPIStations.selectedPoint || !isEmpty(map.selectedBranch)) return true;
  if (map.chooseEndStationOperation.startStation) return true;
  if (map.stateBooking === 'APPROVED' && !map.openBookingDialog && map.appMode === 'STATION_BASED')
    return true;
  return (
    !isRiding &&
    (!isEmpty(map.selectedSharingVehicle) ||
      isHeldOrRunning(map.rental) ||
      Boolean(docking.selectedDockingStation))
  );
}

/** The route is only a hint when it leads back to where the ride began, or to a booked vehicle. */
const isOnlyHint = ({ map }: RootState) =>
  map.navigateToStart || (!isEmpty(map.activeBooking.booking) && map.rental.state !== 'ACTIVE');

export const Directions = memo(() => {
  const points = useAppSelector(({ map }) => map.getDirection.direction?.paths?.[0]?.points);
  const isAllowed = useAppSelector(({ map }) => map.isEnabledLocation);
  const isNeededInRide = useRentalActiveRoute();
  const isNeeded = useAppSelector(leadsSomewhere);
  const isHint = useAppSelector(isOnlyHint);
  const data = useMemo(
    () => points && { type: 'LineString' as const, coordinates: decodeLine(points) },
    [points],
  );
  const isSolid = isNeededInRide || isNeeded;
  if (!data || !isAllowed || !(isSolid || isHint)) return null;
  return (
    <ShapeSource id="route" data={data}>
      <LineLayer
        // The map can't take the dots off an existing line, so a solid line is a layer of its own.
        key={isSolid ? 'solid' : 'dotted'}
        id={isSolid ? 'route line' : 'route dots'}
        level="routes"
        style={{
          lineColor: Colors.colors.PRIMARY,
          lineWidth: 5,
          lineCap: 'round',
          lineJoin: 'round',
          lineOpacity: 0.7,
          ...(!isSolid && { lineDasharray: [0, 2] }),
        }}
      />
    </ShapeSource>
  );
});
