import { createAction, prepareAutoBatched } from '@reduxjs/toolkit';
import type {
  ParkingReport,
  RentalRequestPayload,
  RideFeedback,
  StartHandlers,
} from '#/foundation/actions/map';
import type {
  Booking,
  Branch,
  GeoPoint,
  LngLat,
  MapRegion,
  OCPIStation,
  PointOfInterest,
  PromotionArea,
  Radar,
  Rental,
  RentalRequirement,
  RentalType,
  Vehicle,
  VehicleCategory,
} from '#/foundation/records';
import { failureAction } from '#/foundation/state/slice';

/** The actions that rooms below this one need, too. */
export * from '#/foundation/actions/map';

/** The screen's own navigation, handed to a workflow that leaves the screen. */
export interface CallerNavigation {
  navigate(route: string, params?: object): void;
}

// Polling and account

export const startDispatchEveryMinutes = createAction('[MAP] start dispatch');
export const getRentalFor6sec = createAction('[MAP] get rental for 6 sec');
export const scheduleGetVehicle = createAction('[MAP] get vehicle for 30 sec');
export const checkVeriff = createAction('[MAP] check veriff');
export const requestDeletion = createAction('[MAP] request deletion');
export const requestDeletionSuccess = createAction('[MAP] request deletion success');
export const requestDeletionFail = failureAction('[MAP] request deletion fail');

// App mode, map view and map dialogs

export type AppMode = 'FREE_FLOATING' | 'STATION_BASED' | 'CUSTOM_LOCATION';
/** The legend of a tapped area. */
export interface InfoDialog {
  isVisible: boolean;
  type: string;
  discount?: number;
  value?: number;
  description?: string | null;
}

export const setModeApp = createAction<AppMode>('[MAP] set mode app');
/** Payload: the station on which the map centres. */
export const switchToBookingStation = createAction<number>('[MAP] switch to booking station');
export const setRegionInfo = createAction<Partial<MapRegion>>('[MAP] set region info');
export const setRegionChanges = createAction<boolean>('[MAP] set region changes');
export const setLastLoadedCircleArea = createAction<MapRegion>('[MAP] set last loaded circle area');
export const setCustomLocationCoords = createAction<LngLat | [null, null]>(
  '[MAP] set custom location coords',
);
// The blank at the end belongs to the action's type.
export const setMapTabVisible = createAction<boolean>('[MAP] set map tab visible ');
export const setNavigateToStart = createAction<boolean>('[MAP] set show navigation to starting position');
export const setDeleteAccountDialog = createAction<boolean>('[MAP] set delete dialog');
export const setModeDialogChecked = createAction('[MAP] mode dialog checked');
export const setInfoDialog = createAction<(InfoDialog & { x?: unknown; y?: unknown }) | undefined>(
  '[Modal] set info dialog',
);

// Vehicles, categories and filters

/** Percent. */
export interface BatteryRange {
  min: number;
  max: number;
}

export const getAllVehicles = createAction<{ forceFetch?: boolean } | undefined>(
  '[MAP] get vehicle for user',
);
export const getAllVehiclesSuccess = createAction<Vehicle[]>('[MAP] get vehicle for user success');
export const getAllVehiclesFail = failureAction('[MAP] get vehicle for user fail');
/** The tapped vehicle as far as it is known, or an empty record to select none. */
export const selectSharingVehicle = createAction<Partial<Vehicle> | false>('[MAP] select sharing pointer');
export const selectSharingVehicleSuccess = createAction(
  '[MAP] select sharing pointer success',
  prepareAutoBatched<Partial<Vehicle>>(),
);
export const selectSharingVehicleFail = failureAction('[MAP] select sharing pointer fail');
export const updateSelectSharingVehicle = createAction<Partial<Vehicle>>(
  '[MAP] select sharing pointer update',
);
export const openSharingModal = createAction<boolean>('[MAP] open sharing modal');
export const openLinkedVehicle = createAction<{ vehicleId?: number; vehicleCode?: string }>(
  '[MAP] open linked vehicle',
);
export const getVehiclesCategories = createAction('[MAP] get vehicles position');
export const getVehiclesCategoriesSuccess = createAction<VehicleCategory[]>(
  '[MAP] get vehicles position success',
);
export const getVehiclesCategoriesFail = failureAction('[MAP] get vehicles position fail');
/** The categories to show; null keeps every one. */
export const filterVehicleCategories = createAction<{ vehicleCategories: number[] | null }>(
  '[MAP] filter vehicle categories',
);
export const availableFilterCategories = createAction<{ vehicleCategories: VehicleCategory[] }>(
  '[MAP] available filter vehicle categories',
);
export const setBatteryRange = createAction<BatteryRange | null>('[MAP] set battery range');

// Branches and reward stations

export const getBranch = createAction('[MAP] get branch');
export const getBranchSuccess = createAction<Branch[]>('[MAP] get branch success');
export const getBranchFail = failureAction('[MAP] get branch fail');
export const getPromotionBranch = createAction('[MAP] get promotion branch');
export const getPromotionBranchSuccess = createAction<PromotionArea[]>('[MAP] get promotion branch success');
export const getPromotionBranchFail = failureAction('[MAP] get promotion branch fail');
export const checkRewardStations = createAction('[MAP] check reward stations');
export const clearRewardStations = createAction('[MAP] clear reward stations');

// Reservations and rentals

export interface RequirementsQuery {
  branchId?: number | null;
  vehicleCategoryId?: number | null;
  bookingStartTime?: string | null;
  bookingEndTime?: string | null;
  userGroupCode?: string | null;
}

export interface CategoryRequirements {
  requirementsArray: RentalRequirement[];
  categoryId: number | null;
  request: RequirementsQuery;
}

export const createReservation = createAction<
  RentalRequestPayload & StartHandlers & { insurancePromptViaAlert?: boolean }
>('[MAP] make reservation');
export const createReservationSuccess = createAction<Rental>('[MAP] make reservation success');
export const createReservationFail = failureAction('[MAP] make reservation fail');
export const cancelReservation = createAction<{ rentalId: number; feedback?: RideFeedback }>(
  '[MAP] cancel reservation',
);
export const cancelReservationSuccess = createAction<Rental>('[MAP] cancel reservation success');
export const cancelReservationFail = failureAction('[MAP] cancel reservation fail');
/** `time` in minutes. */
export const extendReservationTime = createAction<{ rentalId: number; time: number }>(
  '[MAP] extend reservation time',
);
export const extendReservationSuccess = createAction('[MAP] extend reservation success');
export const extendReservationFail = failureAction('[MAP] extend reservation fail');
/** @public */
export const setUnactiveRental = createAction('unactive rental');
export const locateVehicle = createAction<{ vehicleId: number }>('[MAP] locate vehicle');
export const locateVehicleSuccess = createAction<Partial<Rental>>('[MAP] locate vehicle success');
export const locateVehicleFail = failureAction('[MAP] locate vehicle fail');
export const getRentalRequirements = createAction(
  '[MAP] get rental requirements',
  (
    branchId?: number | null,
    vehicleCategoryId?: number | null,
    bookingStartTime?: string | null,
    bookingEndTime?: string | null,
    userGroupCode?: string | null,
  ): { payload: RequirementsQuery } => ({
    payload: { branchId, vehicleCategoryId, bookingStartTime, bookingEndTime, userGroupCode },
  }),
);
export const getRentalRequirementsSuccess = createAction(
  '[MAP] get rental requirements success',
  prepareAutoBatched<CategoryRequirements>(),
);
export const getRentalRequirementsFail = failureAction('[MAP] get rental requirements fail');
export const getEndRentalRequirements = createAction<{
  rental: Rental;
  navigation?: CallerNavigation;
  takePhotoAfterRental?: boolean;
}>('[MAP] end rental requirements');
export const endRentalRequirementsSuccess = createAction('[MAP] end rental requirements success');
export const endRentalRequirementsFail = failureAction('[MAP] end rental requirements fail');
// The second blank belongs to the types of these actions.
/** What the rider says of a ride, or of a hold that was given up. */
export const submitFeedback = createAction<RideFeedback>('[VERIFICATION]  submit feedback');
export const submitFeedbackSuccess = createAction<unknown>('[VERIFICATION]  submit feedback success');
export const submitFeedbackFail = failureAction('[VERIFICATION]  submit feedback fail');
/** Asks for a ride by itself, also once it is over. @public */
export const endRentalHistory = createAction<{ rentalId: number }>('[MAP] end rental operation');
export const endRentalHistorySuccess = createAction<Rental>('[MAP] end rental operation success');
export const endRentalHistoryFail = failureAction('[MAP] end rental operation fail');
export const parkingReportCompleted = createAction<{ parkingReport?: ParkingReport } | undefined>(
  '[MAP] parking report completed',
);
export const parkingReportAborted = createAction('[MAP] parking report aborted');
export const openActiveBookingDialog = createAction<boolean>('[MAP] open active booking dialog');
/** Without a rental, the rating closes. */
export const openCleanlinessRatingDialog = createAction<{ rentalId?: number } | undefined>(
  '[MAP] open cleanliness rating dialog',
);
export const getPricingInfo = createAction('[MAP] fetch and update selected vehicle data');
export const getPricingInfoFail = failureAction('[MAP] fetch and update selected vehicle data fail');
/** The pricing of the ride's vehicle, beside `isBooking`. */
export const setRentalPricing = createAction<{ isBooking: boolean; [member: string]: unknown }>(
  '[MAP] set estimated price',
);
export const clearRentalPricing = createAction('[MAP] clear estimated price');

// Legacy bookings

export interface LegacyBookingRequest {
  reason?: string | null;
  branchId?: number;
  startTime?: string;
  endTime?: string;
  vehicleCategoryId?: number;
  userGroupCode?: string | null;
  rentalType?: RentalType;
  additions?: string[];
  startPosition?: GeoPoint;
  endBranchId?: number | null;
  linkedBookingId?: number;
}

export const clearActiveBooking = createAction('[MAP] clear active booking');
export const bookingVehicle = createAction<LegacyBookingRequest & { navigation: CallerNavigation }>(
  '[MAP] booking vehicle',
);
export const bookingVehicleSuccess = createAction<Booking>('[MAP] booking vehicle success');
export const bookingVehicleFail = failureAction('[MAP] booking vehicle fail');
export const editBooking = createAction<{
  bookingId: number;
  params: LegacyBookingRequest;
  navigation: CallerNavigation;
}>('[MAP] edit booking');
export const editBookingSuccess = createAction<Booking>('[MAP] edit booking success');
export const editBookingFail = failureAction('[MAP] edit booking fail');

// Legacy booking dialog

export const openChooseEndStation = createAction<Branch>('[MAP] open choose end station');
export const closeChooseEndStation = createAction('[MAP] close choose end station');
export const chooseEndStation = createAction<Branch>('[MAP] choose end station');
export const setClearBookingFiltersModalOpen = createAction<boolean>(
  '[MAP] set clear booking filters modal open',
);

// Damage report before the ride

export const setCheckingDamageReport = createAction<boolean>('[MAP] set checking damage report');
/** Payload: the rental. */
export const preRentalDamageReportOpened = createAction<number | undefined>(
  '[MAP] pre rental damage report opened',
);
/** A ride has begun without the look at its vehicle. Payload: the rental. */
export const preRentalDamageReportMissed = createAction<number>('[MAP] pre rental damage report missed');
/** The rider has confirmed the vehicle's state at the start of the ride. */
export const preRentalDamageReportComplete = createAction('[DAMAGE] pre rental damage report complete');
/** The rider has left the report unfinished. */
export const preRentalDamageReportCancelled = createAction('[DAMAGE] pre rental damage report cancelled');
export const preRentalDamageReportNoLongerRequired = createAction(
  '[MAP] pre rental damage report no longer required',
);

// Directions and position

export const getDirectionCacheHit = createAction('[MAP] get direction cache hit');
/** Minutes. */
export const setDuration = createAction('[MAP] set duration', prepareAutoBatched<{ duration: number }>());
export const setPosition = createAction('[MAP] set position');
/** Latitude and longitude joined by ";", or an empty text. */
export const setPositionSuccess = createAction<string>('[MAP] set position success');
export const setPositionFail = failureAction('[MAP] set position fail');

// Radar

export const openRadarModal = createAction<boolean>('[MAP] open radar modal');
export const openRadarStatusModal = createAction<boolean>('[MAP] open radar status modal');
/** What the rider prepares. Here and below, a radius is in metres. */
export const setRadarData = createAction<{ radius: number; datetime: string; duration: number }>(
  '[MAP] set radar data',
);
export const setRadarRadius = createAction<number>('[MAP] set radar radius');
export const postRadarData = createAction<{ startTime: string; position: GeoPoint; radius: number }>(
  '[MAP] post radar data',
);
export const postRadarDataSuccess = createAction<Radar>('[MAP] post radar data success');
export const postRadarDataFail = failureAction('[MAP] post radar data fail');
export const patchRadarData = createAction<{ id: number; startTime?: string; radius?: number }>(
  '[MAP] patch radar data',
);
export const patchRadarDataSuccess = createAction<Radar>('[MAP] patch radar data success');
export const patchRadarDataFail = failureAction('[MAP] patch radar data fail');
export const deleteRadar = createAction<{ id: number; unasked?: boolean }>('[MAP] delete radar data');
export const deleteRadarSuccess = createAction<unknown>('[MAP] delete radar data success');
export const deleteRadarFail = failureAction('[MAP] delete radar data fail');

// Points of interest and chargers

export const getPointsOfInterest = createAction('[MAP] get points of interest');
export const getPointsOfInterestSuccess = createAction<{ pointsData: PointOfInterest[] }>(
  '[MAP] get points of interest success',
);
export const getPointsOfInterestFail = failureAction('[MAP] get points of interest fail');
export const selectPointsOfInterest = createAction<PointOfInterest | null>('[MAP] select points of interest');
export const getOCPIStations = createAction('[MAP] get OCPI stations');
export const getOCPIStationsSuccess = createAction<{ pointsData: OCPIStation[] }>(
  '[MAP] get OCPI stations success',
);
export const getOCPIStationsFail = failureAction('[MAP] get OCPI stations fail');
export const selectOCPIStation = createAction<OCPIStation | null>('[MAP] select OCPI station');
export const getOCPIStationPorts = createAction<Pick<OCPIStation, 'id'>>("[MAP] get OCPI station's ports");
export const setOCPIStationPorts = createAction<OCPIStation>("[MAP] set OCPI station's ports");

// Bluetooth

export const setBluetoothInProgress = createAction<boolean>('[MAP] set bluetooth inProgress');
/** The ride on the screen, for riders with several. */
export const showRide = createAction<number | null>('[MAP] show ride');
/** How the phone left a vehicle's own lock. `key` names the lock as its keys do. */
export const noteLock = createAction<{ key: number; isOpen: boolean }>('[MAP] note lock');
/** Payload: the booking whose lock keys are kept ready. */
export const setBtStore = createAction<number>('[MAP] set bluetooth store');
export const clearBtStore = createAction('[MAP] clear bluetooth store');
