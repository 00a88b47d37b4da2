import type { CustomTutorial, VehicleCard } from '#/foundation/records';

/** The sheets that open over the map; each value is the route's name. */
export const SheetRoute = {
  RewardInfo: 'RewardInfo',
  CancelReservation: 'CancelReservation',
  ActiveReservation: 'ActiveReservation',
  ExtendReservation: 'ExtendReservation',
  VehiclePreview: 'VehiclePreview',
  ActiveRental: 'ActiveRental',
  PickUpBookedVehicle: 'PickUpBookedVehicle',
  CleanlinessRating: 'CleanlinessRating',
  RentalTutorial: 'RentalTutorial',
  DockingStation: 'DockingStation',
  PointOfInterest: 'PointOfInterest',
  OCPIStation: 'OCPIStation',
  ExtendBooking: 'ExtendBooking',
  Radar: 'Radar',
  VehicleTypeFilter: 'VehicleTypeFilter',
  VehicleCardDetails: 'VehicleCardDetails',
} as const;
export type SheetRoute = keyof typeof SheetRoute;

/** What each sheet is told by whoever opens it. */
export interface SheetParams {
  RewardInfo: { rentalRebate?: number | string; numberOfRentals?: number | string } | undefined;
  CancelReservation: { rentalId: number; categoryId?: number; vehicleTooFar: boolean };
  ActiveReservation: { vehicleId: number };
  ExtendReservation: undefined;
  VehiclePreview: {
    vehicleId: number;
    codeScanned?: boolean;
    withBackdrop?: boolean;
    keepPreviousSheetAttached?: boolean;
  };
  /** Without a rental it shows the first one; "all" is the overview of a group. */
  ActiveRental: { rentalId?: number | null; view?: 'all' } | undefined;
  PickUpBookedVehicle: undefined;
  CleanlinessRating: { rentalId: number };
  RentalTutorial: {
    tutorial: CustomTutorial;
    /**
     * What the rider wanted to do before the tutorial. It happens after the last slide, and not at all when the
     * sheet is closed.
     */
    callbackFunction(): void;
    keepPreviousSheetAttached?: boolean;
  };
  DockingStation: { id: number | string };
  PointOfInterest: { id: number };
  OCPIStation: undefined;
  ExtendBooking: undefined;
  Radar: undefined;
  VehicleTypeFilter: undefined;
  VehicleCardDetails: { card: VehicleCard };
}

/** An open sheet. */
export interface SheetEntry<Name extends SheetRoute = SheetRoute> {
  /** Stays the same until the sheet is closed, also when it is told something else. */
  key: string;
  name: Name;
  params?: Partial<SheetParams[Name]>;
}

/** The front sheet comes last. Without any open sheet there is no state either. */
export interface SheetStackState {
  routes: SheetEntry[];
  index: number;
}
