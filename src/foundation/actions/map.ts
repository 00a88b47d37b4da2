import { createAction, prepareAutoBatched } from '@reduxjs/toolkit';
import type {
  AttributeFilter,
  Booking,
  Branch,
  GeoPoint,
  LngLat,
  Radar,
  Rental,
  RentalAddition,
  RentalOperation,
  RentalType,
  RewardStation,
  Vehicle,
} from '../records';
import { failureAction } from '../state/slice';

/**
 * Actions of the map and the rides that lower rooms listen to or send. The others stand in `rental/actions`.
 */

// App mode, map view and map dialogs

export const checkLocationPermissionMap = createAction<boolean>('[MAP] check location permission map');

// Branches and reward stations

export const getRewardStationsByBranchId = createAction<{
  branchId: number;
  vehicleId: number;
  /** Ids of the stations that reward this vehicle. */
  stations: number[];
}>('[MAP] get reward stations by branch id');
export const getRewardStationsByBranchIdSuccess = createAction<{
  rewardStations: RewardStation[];
  vehicleId?: number;
}>('[MAP] get reward stations by branch id success');
export const getRewardStationsByBranchIdFail = failureAction('[MAP] get reward stations by branch id fail');
export const getIntersectableBranchesSuccess = createAction(
  '[MAP] get intersectable branches success',
  prepareAutoBatched<{ intersectableBranches: Branch[]; branchId: number | null }>(),
);
/** No selection of branches: the map draws every one. */
export const noIntersectingBranches = { intersectableBranches: [], branchId: null };
export const getIntersectableBranchesFail = failureAction('[MAP] get intersectable branches fail');

// Reservations and rentals

/** What the app asks for when a rider holds a vehicle or takes it at once. */
export interface RentalRequestPayload {
  /** "RESERVATION" holds the vehicle, "ACTIVE" starts the ride at once. */
  startRentalState: 'RESERVATION' | 'ACTIVE';
  vehicleId?: number;
  /** The scanned or typed code, in place of the id. */
  vehicleCode?: string;
  type?: RentalType;
  userGroupCode?: string | null;
  positionOfUser?: GeoPoint;
  priceSettingId?: number | null;
  /** The link through which the app was opened. */
  ref?: string;
  additions?: string[];
  paidReservationMinutes?: number;
}

/** How a screen hears of the start that it asked for. None of this is sent. */
export interface StartHandlers {
  /** Called in place of closing the screen. */
  onStartHandle?: (vehicle?: Vehicle) => void;
  /** `started`: the ride runs although a later step failed. */
  onErrorHandle?: (outcome: { started: boolean; reason?: string }) => void;
}

export interface OperationRequest extends StartHandlers {
  rentalId: number;
  state: RentalOperation;
  vehicleCode?: string;
  additions?: string[];
  fileId?: number | string;
  parkingReport?: ParkingReport;
}

export interface ParkingReport {
  note?: string;
}

export interface RideFeedback {
  rentalId: number;
  rating: number | null;
  ratingDescription?: string;
}

export const openReservationExtensionModal = createAction('[MAP] open reservation extension modal');
export const closeReservationExtensionModal = createAction('[MAP] close reservation extension modal');
export const getActiveRental = createAction<{ delay?: boolean } | undefined>('[MAP] get active rental');
export const getActiveRentalSuccess = createAction<Rental[]>('[MAP] get active rental success');
export const getActiveRentalFail = failureAction('[MAP] get active rental fail');
export const rentalOperation = createAction<OperationRequest>('[MAP] rental operation');
export const rentalOperationSuccess = createAction<Rental>('[MAP] rental operation success');
export const rentalOperationFail = failureAction('[MAP] rental operation fail');
export const getRentalAdditions = createAction(
  '[MAP] get rental additions',
  (kind?: { branchId?: number; vehicleCategoryId?: number }) => prepareAutoBatched<typeof kind>()(kind),
);
export const getRentalAdditionsSuccess = createAction(
  '[MAP] get rental additions success',
  prepareAutoBatched<RentalAddition[]>(),
);
export const getRentalAdditionsFail = failureAction('[MAP] get rental additions fail');
/** The summaries of these rides have opened. */
export const summariesOpened = createAction<number[]>('[MAP] summaries opened');
/** One of several rides is ended, or several booked vehicles are picked up. */
export const setMultipleRentalProcess = createAction(
  '[MAP] set multiple rental process',
  (inProgress: boolean, rentalId: number | null, operation: RentalOperation | '') => ({
    payload: { inProgress, rentalId, operation },
  }),
);

// Bookings and pick-up

export const getActivebookingVehicle = createAction('[MAP] get active booking vehicle');
/** The rider's current booking. The backend says "none" with an empty text. */
export const getActivebookingVehicleSuccess = createAction<Booking | '' | null>(
  '[MAP] get active booking vehicle success',
);
export const getActivebookingVehicleFail = failureAction('[MAP] get active booking vehicle fail');
export const getPickUpVehicle = createAction<{ bookingId: number }>('[MAP] get pick up vehicle');
export const getPickUpVehicleSuccess = createAction('[MAP] get pick up vehicle success');
export const getPickUpVehicleFail = failureAction('[MAP] get pick up vehicle fail');
export const pickUpVehicle = createAction<{
  bookingId: number;
  /** Whether the booking is one of several that are picked up in turn. */
  multipleBookings?: boolean;
  remainingBookings?: number[];
}>('[MAP] pick up vehicle');
export const pickUpVehicleSuccess = createAction<Booking>('[MAP] pick up vehicle success');
export const pickUpVehicleFail = failureAction('[MAP] pick up vehicle fail');
/** Ends the progress mark of a pick-up, although its type says that one is in progress. */
export const setPickUpVehicleInProgress = createAction('[MAP] pick up vehicle in progress');
export const clearPickupErrors = createAction('[MAP] pick up vehicle clear errors');
export const multipleVehiclesPickUps = createAction(
  '[MAP] multiple vehicles pickups',
  (multipleBookings?: number[]) => ({ payload: { multipleBookings } }),
);

// Legacy booking dialog

/** The booking that the dialog composes; each step merges its choice in. */
export interface BookingDraft {
  branchId?: number | '';
  startTime: string;
  endTime: string;
  vehicleType?: string;
  /** Where the trip ends. Absent or null: where it begins. */
  endBranchId?: number | null;
  /** The return station as the rider chose or booked it: the map may not know it yet. */
  endStation?: Partial<Branch> | null;
  editedBooking?: EditedBooking | null;
  userGroupCode?: string | null;
  reason?: string | null;
  rentalType?: RentalType | null;
  additions: unknown[];
  /**
   * Codes of the additions that the changed booking has already. They count until the rider has seen which
   * there are.
   */
  preselectedAdditions?: string[];
  areAdditionsChosen?: boolean;
  /** The chosen category as the backend offered it, with its price. */
  vehicle?: Record<string, unknown>;
  vehicleCategoryId?: number;
  linkedBookingId?: number;
  [member: string]: unknown;
}

export interface EditedBooking {
  id: number;
  startingDay?: string;
  endingDay?: string;
  /** The earliest and latest time to which the booking's end can move. */
  prolong?: { minProlongationDate: string; maxProlongationDate: string };
  /** True when the rider can move only the end of the booking. */
  extendable?: boolean;
}

export const openBookingDialog = createAction<Partial<Branch>>('[MAP] open booking dialog');
export const closeBookingDialog = createAction('[MAP] close booking dialog');
/** A section of the dialog, or the state of the booking that was just checked in. */
export const setBookingState = createAction<string>('[MAP] set booking state');
export const setBookingData = createAction<Partial<BookingDraft>>('[MAP] set booking data');

export interface BookingFilters {
  map: {
    place_name?: string;
    center?: LngLat;
    bbox?: [west: number, south: number, east: number, north: number];
    branchId?: number;
    [member: string]: unknown;
  };
  calendar: { startTime?: string; endTime?: string };
  additionalFilters: AttributeFilter[];
}

export const setBookingFilters = createAction<{ filters: BookingFilters; oldFilters?: BookingFilters }>(
  '[MAP] set booking filters',
);
export const clearBookingFilters = createAction('[MAP] clear booking filters');

// Directions and position

export type RouteProfile = 'foot' | 'car';
export interface RouteRequest {
  startLat: number;
  startLng: number;
  endLat: number;
  endLng: number;
  profile?: RouteProfile;
}

/** The route planner's answer. */
export interface RouteAnswer {
  paths?: {
    /** Duration of the way in milliseconds. */
    time?: number;
    /** The way as an encoded polyline. */
    points?: string;
    [member: string]: unknown;
  }[];
  [member: string]: unknown;
}

export const getDirection = createAction<RouteRequest>('[MAP] get direction');
export const getDirectionSuccess = createAction(
  '[MAP] get direction success',
  prepareAutoBatched<{ direction: RouteAnswer; lastRequestParams?: RouteRequest | null }>(),
);
export const getDirectionFail = failureAction('[MAP] get direction fail');
export const setDirectionLoading = createAction('[MAP] get direction loading');
export const getDirectionReset = createAction('[MAP] get direction reset');

// Radar

export const getActiveRadar = createAction('[MAP] get active radar');
export const getActiveRadarSuccess = createAction<Radar[]>('[MAP] get active radar success');
export const getActiveRadarFail = failureAction('[MAP] get active radar fail');
