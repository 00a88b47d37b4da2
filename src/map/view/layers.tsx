import { memo } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { EachAlone } from '#/components/alone';
import { useAppSelector } from '#/foundation/store';
import { UserLocation } from '#/platform/map';
import { Areas } from '../layers/areas';
import { BookingStations } from '../layers/booking-stations';
import { Branches } from '../layers/branch-images';
import { OCPIStationPointer } from '../layers/chargers';
import { CustomBookingPointer, SearchedLocationPointer } from '../layers/chosen-places';
import { FreeFloatingLayers } from '../layers/docking-stations';
import { PointOfInterestPointer } from '../layers/points-of-interest';
import { UserRadarArea } from '../layers/radar-area';
import { Stations } from '../layers/reward-stations';
import { VehiclePointer } from '../layers/ridden-vehicle';
import { Directions } from '../layers/routes';
import { SelectedVehicles } from '../layers/selected-vehicles';
import { SharingPointerCluster } from '../layers/vehicle-clusters';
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
  <EachAlone>
    <Areas />
    <UserRadarArea />
    <Directions />
    <Branches />
    <BookingStations />
    <Stations />
    <PointOfInterestPointer />
    <OCPIStationPointer />
    <FreeFloatingLayers />
    <SharingPointerCluster />
    <MapIcons />
    <SelectedVehicles />
    <VehiclePointer />
    <CustomBookingPointer />
    <SearchedLocationPointer />
    <RiderPosition />
  </EachAlone>
));
