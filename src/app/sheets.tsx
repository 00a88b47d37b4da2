/*
 * Pairs each sheet route with the component that draws it and hands the pairs to the provider
 * around the app's children. The names and the rules for each sheet come from #/map/sheets; only
 * the components are added here. The type of the table makes the compiler ask for a component as
 * soon as SheetRoute gains a name.
 */
import type { ComponentType, PropsWithChildren } from 'react';
import { ExtendBookingBottomSheet } from '#/legacy/extend-booking/sheet';
import { OCPIStationBottomSheet } from '#/legacy/map-sheets/charger/sheet';
import { DockingStationBottomSheet } from '#/legacy/map-sheets/docking-station/sheet';
import { PickUpBottomSheet } from '#/legacy/map-sheets/pick-up/sheet';
import { PointOfInterestBottomSheet } from '#/legacy/map-sheets/point-of-interest/sheet';
import { VehicleTypeFilterBottomSheet } from '#/legacy/map-sheets/vehicle-filter/sheet';
import { RadarBottomSheet } from '#/map/radar/sheet';
import type { SheetRoute } from '#/map/sheets';
import { SheetStackProvider } from '#/map/sheets/provider';
import { sheetRules } from '#/map/sheets/rules';
import { RentalTutorialSheet } from '#/rental-end/rental-tutorial-sheet';
import { ActiveRentalSheet } from '#/vehicle/active-rental/sheet';
import { ActiveReservationSheet } from '#/vehicle/preview/reservation-sheet';
import { VehiclePreviewSheet } from '#/vehicle/preview/sheet';
import { CancelReservationBottomSheet } from '#/vehicle/sheets/cancel-reservation';
import { VehicleCardDetailsSheet } from '#/vehicle/sheets/card-details';
import { CleanlinessRatingBottomSheet } from '#/vehicle/sheets/cleanliness-rating';
import { ExtendReservationSheet } from '#/vehicle/sheets/extend-reservation';
import { RewardInfoBottomSheet } from '#/vehicle/sheets/reward-info';

/** The sheet behind each route name. */
const sheets: { [route in SheetRoute]: ComponentType } = {
  ActiveReservation: ActiveReservationSheet,
  ActiveRental: ActiveRentalSheet,
  CancelReservation: CancelReservationBottomSheet,
  CleanlinessRating: CleanlinessRatingBottomSheet,
  DockingStation: DockingStationBottomSheet,
  ExtendBooking: ExtendBookingBottomSheet,
  ExtendReservation: ExtendReservationSheet,
  OCPIStation: OCPIStationBottomSheet,
  PointOfInterest: PointOfInterestBottomSheet,
  Radar: RadarBottomSheet,
  PickUpBookedVehicle: PickUpBottomSheet,
  RentalTutorial: RentalTutorialSheet,
  RewardInfo: RewardInfoBottomSheet,
  VehicleCardDetails: VehicleCardDetailsSheet,
  VehiclePreview: VehiclePreviewSheet,
  VehicleTypeFilter: VehicleTypeFilterBottomSheet,
};

/**
 * Keeps the order and the fields of sheetRules and adds the component: the rule named Radar
 * becomes the same rule with RadarBottomSheet. A sheet without a rule never reaches the provider,
 * even if the table above has it. The list is made once, outside the component, so the provider
 * gets the same array at every render.
 */
const screens = sheetRules.map((rule) => ({ ...rule, component: sheets[rule.name] }));

/**
 * Holds the sheets over the map, which stay open while another screen covers it. Every component inside can
 * open and close them.
 */
export const BottomSheetStack = ({ children }: PropsWithChildren) => (
  <SheetStackProvider screens={screens}>{children}</SheetStackProvider>
);
