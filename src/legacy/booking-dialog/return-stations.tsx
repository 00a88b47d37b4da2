import type { RouteOf } from '#/foundation/navigation';
import { returnToCalendar } from './return-to-calendar';
import { StationPicker } from './station-picker';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** `branchId` is the station where the trip begins. */
    ReturnStationSelectionScreen: { branchId?: number } | undefined;
  }
}

export const ReturnStationSelectionScreen = ({
  route,
}: {
  route: RouteOf<'ReturnStationSelectionScreen'>;
}) => (
  <StationPicker
    startStationId={route.params?.branchId}
    onPick={(returnLocation) => returnToCalendar({ returnLocation })}
  />
);
