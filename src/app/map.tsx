import { EachAlone } from '#/components/alone';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { ConsentService } from '#/foundation/analytics/consent';
import { useAppSelector } from '#/foundation/store';
import { BookingWithEndStationStartModal } from '#/legacy/map-sheets/booking-start/sheet';
import { CancelReservationModalsHandler } from '#/legacy/map-sheets/cancel-reservation';
import { OCPIStationSheetGate } from '#/legacy/map-sheets/charger/sheet';
import { CleanlinessRatingSheetGate } from '#/legacy/map-sheets/cleanliness-rating';
import { CustomLocationButton } from '#/legacy/map-sheets/custom-location/button';
import { SelectPointer } from '#/legacy/map-sheets/custom-location/pointer';
import { DockingStationSheetGate } from '#/legacy/map-sheets/docking-station/sheet';
import { ChooseEndStation } from '#/legacy/map-sheets/end-station/chooser';
import { GroupBookingCheckInModal } from '#/legacy/map-sheets/group-booking/check-in';
import { MultipleRentalsListModal } from '#/legacy/map-sheets/group-booking/rides-list';
import { DeleteAccountModal, StationNotAvailableModal, UserRoamingModal } from '#/legacy/map-sheets/notices';
import { PickUpSheetGate } from '#/legacy/map-sheets/pick-up/sheet';
import { PointOfInterestSheetGate } from '#/legacy/map-sheets/point-of-interest/sheet';
import { VehicleTypeFilterSheetGate } from '#/legacy/map-sheets/vehicle-filter/sheet';
import { NetworkErrors } from '#/legacy/network-errors';
import { VehiclePreviewSheetGate } from '#/legacy/vehicle-sheets/preview/sheet';
import { ActiveRentalSheetGate } from '#/legacy/vehicle-sheets/ride/sheet';
import { MapBottomActions } from '#/map/controls/bottom-actions';
import { MapSheetFloatingButtons } from '#/map/controls/sheet-buttons';
import { MapSideControls } from '#/map/controls/side-controls';
import { AreaLegend } from '#/map/dialogs/area-legend';
import { useFilterButton, useRadarButton } from '#/map/dialogs/buttons';
import { CompleteProfileModal } from '#/map/dialogs/complete-profile';
import * as when from '#/map/dialogs/conditions';
import { MapDialogEvents } from '#/map/dialogs/events';
import { ButtonToStartLocation, NavigateToStartModal } from '#/map/dialogs/guide-back';
import { MapDialogsProvider, OlderSheets, useChangeDialogs, useOpenDialogs, When } from '#/map/dialogs/host';
import { NewsletterQuestion } from '#/map/dialogs/newsletter';
import { PreRentalTutorial } from '#/map/dialogs/older-controls';
import { StationIntroduction, useChangeMode } from '#/map/dialogs/station-introduction';
import { NearbyVehiclesSheet } from '#/map/nearby';
import { NearbyVehiclesSheetPositionProvider } from '#/map/nearby/position';
import { RadarModal } from '#/map/radar/modal';
import { MapComponent } from '#/map/screen';
import { MapSheetAnimatedPositionProvider } from '#/map/sheets';
import { MapTopBar } from '#/map/top-bar';
import { ExtendReservationModal } from '#/vehicle/extend-reservation-modal';

const SideControls = () => (
  <MapSideControls onFilterPress={useFilterButton()} onRadarPress={useRadarButton()} />
);

function NearbyVehicles() {
  const { isFilterOpen } = useOpenDialogs();
  const changeMode = useChangeMode();
  const bookAhead = () => changeMode('STATION_BASED');
  return (
    <NearbyVehiclesSheetPositionProvider>
      <NearbyVehiclesSheet
        isFilterOpen={isFilterOpen}
        onBookAhead={bookAhead}
        onFilterPress={useFilterButton()}
      />
      <MapBottomActions onBookAhead={bookAhead} />
    </NearbyVehiclesSheetPositionProvider>
  );
}

function VehicleFilter() {
  const change = useChangeDialogs();
  return <VehicleTypeFilterSheetGate onClose={() => change({ isFilterOpen: false })} />;
}

/** The button that leads back to where the ride began. The older sheet of a ride has it by itself. */
function WayBack() {
  const hasSheets = useNewVehicleSheetUiEnabled();
  return (
    <When
      is={
        hasSheets
          ? when.canBeGuidedBackInRide
          : (...now) => when.canBeGuidedBack(...now) && !when.rides(...now)
      }
    >
      <ButtonToStartLocation />
    </When>
  );
}

/** The sheet of a place. Each place has its own, which opens anew. */
function PointOfInterest() {
  const id = useAppSelector(({ map }) => map.pointsOfInterest.selectedPoint?.id);
  return <PointOfInterestSheetGate key={id} />;
}

function RoamingNotice() {
  const isFirst = useAppSelector((state) => when.isConsentSettled(state, ConsentService.isEnabled()));
  return (
    isFirst && (
      <When is={when.isAbroad}>
        <UserRoamingModal />
      </When>
    )
  );
}

/**
 * Everything that lies over the map, the last on top. `When` says when something is there, by a rule of
 * `map/dialogs/conditions.ts`; what belongs to the older sheets stands inside `OlderSheets`.
 */
const MapDialogs = () => (
  <EachAlone>
    <When is={when.choosesPlace}>
      <SelectPointer />
    </When>
    <MapTopBar />
    <AreaLegend />
    <SideControls />
    <WayBack />
    <When is={when.isAskedForGuide}>
      <NavigateToStartModal />
    </When>
    <When is={when.mustCompleteProfile}>
      <CompleteProfileModal />
    </When>
    <NearbyVehicles />
    <When is={when.canChoosePlace}>
      <CustomLocationButton />
    </When>
    <NewsletterQuestion />
    <StationIntroduction />
    <RoamingNotice />
    <When is={when.findsNoStation}>
      <StationNotAvailableModal />
    </When>
    <When is={when.hasDeletedAccount}>
      <DeleteAccountModal />
    </When>
    <When is={when.cancels}>
      <CancelReservationModalsHandler />
    </When>
    <When is={when.choosesEndStation}>
      <ChooseEndStation />
    </When>
    <When is={when.startsBooking}>
      <BookingWithEndStationStartModal />
    </When>
    <When is={when.checksInTogether}>
      <GroupBookingCheckInModal />
    </When>
    <When is={when.listsRides}>
      <MultipleRentalsListModal />
    </When>
    <When is={when.buysTime}>
      <ExtendReservationModal />
    </When>
    <OlderSheets>
      <When is={when.rides}>
        <ActiveRentalSheetGate />
      </When>
      <MapSheetAnimatedPositionProvider>
        <When is={when.looksAtDockingStation}>
          <DockingStationSheetGate />
        </When>
        <When is={when.picksUp}>
          <PickUpSheetGate />
        </When>
        <When is={when.ratesCleanliness}>
          <CleanlinessRatingSheetGate />
        </When>
        <When is={when.looksAtPlace}>
          <PointOfInterest />
        </When>
        <When is={when.looksAtCharger}>
          <OCPIStationSheetGate />
        </When>
        <When is={when.looksAtVehicle}>
          <VehiclePreviewSheetGate />
        </When>
        <MapSheetFloatingButtons />
      </MapSheetAnimatedPositionProvider>
      <When is={when.setsRadar}>
        <RadarModal />
      </When>
      <PreRentalTutorial />
      <When is={when.filters}>
        <VehicleFilter />
      </When>
    </OlderSheets>
  </EachAlone>
);

export const MapScreen = () => (
  <EachAlone>
    <MapComponent>
      <MapDialogsProvider>
        <MapDialogEvents />
        <MapDialogs />
      </MapDialogsProvider>
    </MapComponent>
    {/* Network errors lie over the open sheets, too. */}
    <NetworkErrors />
  </EachAlone>
);
