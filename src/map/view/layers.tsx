import { memo } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { UserLocation } from '#/platform/map';
import { BranchAreas } from '../layers/areas';
import { BookingStations } from '../layers/booking-stations';
import { BranchImages } from '../layers/branch-images';
import { Chargers } from '../layers/chargers';
import { ChosenPlace, SearchedPlace } from '../layers/chosen-places';
import { DockingStations } from '../layers/docking-stations';
import { PointsOfInterest } from '../layers/points-of-interest';
import { PromotionAreas } from '../layers/promotions';
import { UserRadarArea } from '../layers/radar-area';
import { RewardStations } from '../layers/reward-stations';
import { VehiclePointer } from '../layers/ridden-vehicle';
import { RouteLine } from '../layers/routes';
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
  <>
    <BranchAreas />
    <PromotionAreas />
    <UserRadarArea />
    <RouteLine />
    <BranchImages />
    <BookingStations />
    <RewardStations />
    <PointsOfInterest />
    <Chargers />
    <DockingStations />
    <SharingPointerCluster />
    <MapIcons />
    <SelectedVehicles />
    <VehiclePointer />
    <ChosenPlace />
    <SearchedPlace />
    <RiderPosition />
  </>
));
