import { memo } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { UserLocation } from '#/platform/map';
import { VehiclePointer } from '../layers/ridden-vehicle';
import { SelectedVehicles } from '../layers/selected-vehicles';
import { MapIcons } from '../layers/vehicles';

function RiderPosition() {
  const isShown = useAppSelector(
    (state) => state.map.isEnabledLocation && !selectMapSettings(state).hideUserMapLocation,
  );
  return isShown && <UserLocation />;
}

/**
 * All that is drawn on the town. Each layer reads its own state, decides by itself whether it shows, and says
 * in which of the map's levels it lies; the order here decides only inside a level.
 */
export const MapLayers = memo(() => (
  <>
    <MapIcons />
    <SelectedVehicles />
    <VehiclePointer />
    <RiderPosition />
  </>
));
