import { createAction } from '@reduxjs/toolkit';
import type {
  Booking,
  Branch,
  OCPIStation,
  PointOfInterest,
  Radar,
  Rental,
  Vehicle,
  VehicleCategory,
} from '../records';
import { failureAction } from '../slice';

export const startDispatchEveryMinutes = createAction('[MAP] start dispatch');
export const getRentalFor6sec = createAction('[MAP] get rental for 6 sec');
export const scheduleGetVehicle = createAction('[MAP] get vehicle for 30 sec');
export const checkVeriff = createAction('[MAP] check veriff');
export const requestDeletion = createAction('[MAP] request deletion');
export const requestDeletionSuccess = createAction('[MAP] request deletion success');
export const requestDeletionFail = failureAction('[MAP] request deletion fail');

// App mode, map view and map dialogs
export const setModeApp = createAction<string>('[MAP] set mode app');
export const switchToBookingStation = createAction<number>('[MAP] switch to booking station');
export const setRegionInfo = createAction<{
  latitude?: number;
  longitude?: number;
  rad?: number;
  viewport?: unknown;
}>('[MAP] set region info');
export const setRegionChanges = createAction<boolean>('[MAP] set region changes');
export const setLastLoadedCircleArea = createAction<Record<string, unknown>>(
  '[MAP] set last loaded circle area',
);
export const setCustomLocationCoords = createAction<Record<string, unknown>>(
  '[MAP] set custom location coords',
);
export const checkLocationPermissionMap = createAction<boolean>('[MAP] check location permission map');
export const setMapTabVisible = createAction<boolean>('[MAP] set map tab visible ');
export const setNavigateToStart = createAction<boolean>('[MAP] set show navigation to starting position');
export const setDeleteAccountDialog = createAction<boolean>('[MAP] set delete dialog');
export const setModeDialogChecked = createAction('[MAP] mode dialog checked');
export const setInfoDialog = createAction<{
  isVisible?: unknown;
  type?: string;
  discount?: number;
  value?: unknown;
  description?: unknown;
}>('[Modal] set info dialog');

// Vehicles, categories and filters
export const getAllVehicles = createAction<{ forceFetch?: unknown } | undefined>(
  '[MAP] get vehicle for user',
);
export const getAllVehiclesSuccess = createAction<Vehicle[]>('[MAP] get vehicle for user success');
export const getAllVehiclesFail = failureAction('[MAP] get vehicle for user fail');
export const selectSharingVehicle = createAction<Record<string, unknown>>('[MAP] select sharing pointer');
export const selectSharingVehicleSuccess = createAction<Record<string, unknown>>(
  '[MAP] select sharing pointer success',
);
export const selectSharingVehicleFail = failureAction('[MAP] select sharing pointer fail');
export const updateSelectSharingVehicle = createAction<Record<string, unknown>>(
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
export const filterVehicleCategories = createAction<{ vehicleCategories?: unknown }>(
  '[MAP] filter vehicle categories',
);
export const availableFilterCategories = createAction<{ vehicleCategories?: unknown }>(
  '[MAP] available filter vehicle categories',
);
export const setBatteryRange = createAction<{ min?: number; max?: number }>('[MAP] set battery range');

// Branches and reward stations
export const getBranch = createAction('[MAP] get branch');
export const getBranchSuccess = createAction<Branch[]>('[MAP] get branch success');
export const getBranchFail = failureAction('[MAP] get branch fail');
export const getPromotionBranch = createAction('[MAP] get promotion branch');
export const getPromotionBranchSuccess = createAction<Record<string, unknown>>(
  '[MAP] get promotion branch success',
);
export const getPromotionBranchFail = failureAction('[MAP] get promotion branch fail');
export const getRewardStationsByBranchId = createAction<{
  branchId?: number;
  vehicleId?: number;
  stations?: unknown;
}>('[MAP] get reward stations by branch id');
export const getRewardStationsByBranchIdSuccess = createAction<{
  rewardStations?: unknown;
  vehicleId?: number;
}>('[MAP] get reward stations by branch id success');
export const getRewardStationsByBranchIdFail = failureAction('[MAP] get reward stations by branch id fail');
export const getIntersectableBranchesSuccess = createAction<{
  intersectableBranches?: unknown;
  branchId?: number;
}>('[MAP] get intersectable branches success');
export const getIntersectableBranchesFail = failureAction('[MAP] get intersectable branches fail');
export const checkRewardStations = createAction('[MAP] check reward stations');
export const clearRewardStations = createAction('[MAP] clear reward stations');

// Reservations and rentals
export const createReservation = createAction<{
  startRentalState?: unknown;
  vehicleId?: number;
  vehicleCode?: string;
  paidReservationMinutes?: unknown;
  userGroupCode?: string;
  type?: string;
  onStartHandle?: unknown;
  onErrorHandle?: boolean;
  insurancePromptViaAlert?: unknown;
}>('[MAP] make reservation');
export const createReservationSuccess = createAction<Rental>('[MAP] make reservation success');
export const createReservationFail = failureAction('[MAP] make reservation fail');
export const cancelReservation = createAction<{
  rentalId?: number;
  feedback?: unknown;
  rating?: unknown;
  ratingDescription?: unknown;
}>('[MAP] cancel reservation');
export const cancelReservationSuccess = createAction<Rental>('[MAP] cancel reservation success');
export const cancelReservationFail = failureAction('[MAP] cancel reservation fail');
export const extendReservationTime = createAction<{ rentalId?: number; time?: number }>(
  '[MAP] extend reservation time',
);
export const extendReservationSuccess = createAction('[MAP] extend reservation success');
export const extendReservationFail = failureAction('[MAP] extend reservation fail');
export const openReservationExtensionModal = createAction('[MAP] open reservation extension modal');
export const closeReservationExtensionModal = createAction('[MAP] close reservation extension modal');
export const getActiveRental = createAction<{ delay?: boolean } | undefined>('[MAP] get active rental');
export const getActiveRentalSuccess = createAction<Rental[]>('[MAP] get active rental success');
export const getActiveRentalFail = failureAction('[MAP] get active rental fail');
export const setUnactiveRental = createAction('unactive rental');
export const rentalOperation = createAction<{
  rentalId?: number;
  state?: unknown;
  vehicleCode?: string;
  additions?: unknown;
  fileId?: number;
  onStartHandle?: unknown;
  onErrorHandle?: unknown;
}>('[MAP] rental operation');
export const rentalOperationSuccess = createAction<Rental>('[MAP] rental operation success');
export const rentalOperationFail = failureAction('[MAP] rental operation fail');
export const locateVehicle = createAction<{ vehicleId?: number }>('[MAP] locate vehicle');
export const locateVehicleSuccess = createAction<Record<string, unknown>>('[MAP] locate vehicle success');
export const locateVehicleFail = failureAction('[MAP] locate vehicle fail');
export const getRentalAdditions = createAction<{ branchId?: number; vehicleCategoryId?: number } | undefined>(
  '[MAP] get rental additions',
);
export const getRentalAdditionsSuccess = createAction<Record<string, unknown>[]>(
  '[MAP] get rental additions success',
);
export const getRentalAdditionsFail = failureAction('[MAP] get rental additions fail');
export const getRentalRequirements = createAction<Record<string, unknown>>('[MAP] get rental requirements');
export const getRentalRequirementsSuccess = createAction<{
  requirementsArray?: unknown;
  categoryId?: number;
  request?: unknown;
}>('[MAP] get rental requirements success');
export const getRentalRequirementsFail = failureAction('[MAP] get rental requirements fail');
export const getEndRentalRequirements = createAction<{
  rental?: unknown;
  navigation?: unknown;
  takePhotoAfterRental?: unknown;
}>('[MAP] end rental requirements');
export const endRentalRequirementsSuccess = createAction('[MAP] end rental requirements success');
export const endRentalRequirementsFail = failureAction('[MAP] end rental requirements fail');
export const endRentalHistory = createAction<{ rentalId?: number }>('[MAP] end rental operation');
export const endRentalHistorySuccess = createAction<Record<string, unknown>>(
  '[MAP] end rental operation success',
);
export const endRentalHistoryFail = failureAction('[MAP] end rental operation fail');
export const parkingReportCompleted = createAction<{ parkingReport?: unknown; note?: unknown }>(
  '[MAP] parking report completed',
);
export const parkingReportAborted = createAction('[MAP] parking report aborted');
export const setMultipleRentalProcess = createAction<Record<string, unknown>>(
  '[MAP] set multiple rental process',
);
export const openActiveBookingDialog = createAction<boolean>('[MAP] open active booking dialog');
export const openCleanlinessRatingDialog = createAction<{ rentalId?: number } | undefined>(
  '[MAP] open cleanliness rating dialog',
);
export const getPricingInfo = createAction('[MAP] fetch and update selected vehicle data');
export const getPricingInfoFail = failureAction('[MAP] fetch and update selected vehicle data fail');
export const setRentalPricing = createAction<{ isBooking?: unknown }>('[MAP] set estimated price');
export const clearRentalPricing = createAction('[MAP] clear estimated price');

// Bookings and pick-up
export const getActivebookingVehicle = createAction('[MAP] get active booking vehicle');
export const getActivebookingVehicleSuccess = createAction<Booking>(
  '[MAP] get active booking vehicle success',
);
export const getActivebookingVehicleFail = failureAction('[MAP] get active booking vehicle fail');
export const clearActiveBooking = createAction('[MAP] clear active booking');
export const bookingVehicle = createAction<{
  reason?: unknown;
  branchId?: number;
  startTime?: unknown;
  endTime?: string;
  vehicleCategoryId?: number;
  userGroupCode?: string;
  rentalType?: unknown;
  additions?: unknown;
  startPosition?: unknown;
  customLocationCoords?: unknown;
  endBranchId?: number;
  linkedBookingId?: number;
  navigation?: unknown;
}>('[MAP] booking vehicle');
export const bookingVehicleSuccess = createAction<Booking>('[MAP] booking vehicle success');
export const bookingVehicleFail = failureAction('[MAP] booking vehicle fail');
export const editBooking = createAction<{
  navigation?: unknown;
  bookingId?: number;
  params?: unknown;
  endTime?: unknown;
}>('[MAP] edit booking');
export const editBookingSuccess = createAction<Booking>('[MAP] edit booking success');
export const editBookingFail = failureAction('[MAP] edit booking fail');
export const getPickUpVehicle = createAction<{ bookingId?: number }>('[MAP] get pick up vehicle');
export const getPickUpVehicleSuccess = createAction('[MAP] get pick up vehicle success');
export const getPickUpVehicleFail = failureAction('[MAP] get pick up vehicle fail');
export const pickUpVehicle = createAction<{
  bookingId?: number;
  multipleBookings?: boolean;
  remainingBookings?: unknown;
}>('[MAP] pick up vehicle');
export const pickUpVehicleSuccess = createAction<Record<string, unknown>>('[MAP] pick up vehicle success');
export const pickUpVehicleFail = failureAction('[MAP] pick up vehicle fail');
export const setPickUpVehicleInProgress = createAction('[MAP] pick up vehicle in progress');
export const clearPickupErrors = createAction('[MAP] pick up vehicle clear errors');
export const multipleVehiclesPickUps = createAction<number>('[MAP] multiple vehicles pickups');

// Legacy booking dialog
export const openBookingDialog = createAction<Record<string, unknown>>('[MAP] open booking dialog');
export const closeBookingDialog = createAction('[MAP] close booking dialog');
export const openChooseEndStation = createAction<Record<string, unknown>>('[MAP] open choose end station');
export const closeChooseEndStation = createAction('[MAP] close choose end station');
export const chooseEndStation = createAction<Record<string, unknown>>('[MAP] choose end station');
export const setBookingState = createAction<Record<string, unknown>>('[MAP] set booking state');
export const setBookingData = createAction<Record<string, unknown>>('[MAP] set booking data');
export const setBookingFilters = createAction<{ filters?: unknown; oldFilters?: unknown }>(
  '[MAP] set booking filters',
);
export const clearBookingFilters = createAction('[MAP] clear booking filters');
export const setClearBookingFiltersModalOpen = createAction<boolean>(
  '[MAP] set clear booking filters modal open',
);

// Damage report before the rental
export const setCheckingDamageReport = createAction<boolean>('[MAP] set checking damage report');
export const preRentalDamageReportOpened = createAction<number>('[MAP] pre rental damage report opened');
export const preRentalDamageReportNoLongerRequired = createAction(
  '[MAP] pre rental damage report no longer required',
);

// Directions and position
export const getDirection = createAction<{
  startLat?: number;
  startLng?: number;
  endLat?: number;
  endLng?: number;
  profile?: unknown;
}>('[MAP] get direction');
export const getDirectionSuccess = createAction<{ direction?: unknown; lastRequestParams?: unknown }>(
  '[MAP] get direction success',
);
export const getDirectionFail = failureAction('[MAP] get direction fail');
export const setDirectionLoading = createAction('[MAP] get direction loading');
export const getDirectionCacheHit = createAction('[MAP] get direction cache hit');
export const getDirectionReset = createAction('[MAP] get direction reset');
export const setDuration = createAction<{ duration?: number }>('[MAP] set duration');
export const setPosition = createAction('[MAP] set position');
export const setPositionSuccess = createAction<Record<string, unknown>>('[MAP] set position success');
export const setPositionFail = failureAction('[MAP] set position fail');

// Radar
export const openRadarModal = createAction<boolean>('[MAP] open radar modal');
export const openRadarStatusModal = createAction<boolean>('[MAP] open radar status modal');
export const setRadarData = createAction<{ radius?: unknown; datetime?: unknown; duration?: number }>(
  '[MAP] set radar data',
);
export const setRadarRadius = createAction<number>('[MAP] set radar radius');
export const getActiveRadar = createAction('[MAP] get active radar');
export const getActiveRadarSuccess = createAction<Radar[]>('[MAP] get active radar success');
export const getActiveRadarFail = failureAction('[MAP] get active radar fail');
export const postRadarData = createAction<{ startTime?: unknown; position?: unknown; radius?: unknown }>(
  '[MAP] post radar data',
);
export const postRadarDataSuccess = createAction<Radar>('[MAP] post radar data success');
export const postRadarDataFail = failureAction('[MAP] post radar data fail');
export const patchRadarData = createAction<{ id?: unknown; startTime?: unknown; radius?: unknown }>(
  '[MAP] patch radar data',
);
export const patchRadarDataSuccess = createAction<Radar>('[MAP] patch radar data success');
export const patchRadarDataFail = failureAction('[MAP] patch radar data fail');
export const deleteRadar = createAction<{ id?: unknown }>('[MAP] delete radar data');
export const deleteRadarSuccess = createAction<Record<string, unknown>>('[MAP] delete radar data success');
export const deleteRadarFail = failureAction('[MAP] delete radar data fail');

// Points of interest and chargers
export const getPointsOfInterest = createAction<Record<string, unknown>>('[MAP] get points of interest');
export const getPointsOfInterestSuccess = createAction<{ pointsData?: unknown }>(
  '[MAP] get points of interest success',
);
export const getPointsOfInterestFail = failureAction('[MAP] get points of interest fail');
export const selectPointsOfInterest = createAction<PointOfInterest | null>('[MAP] select points of interest');
export const getOCPIStations = createAction('[MAP] get OCPI stations');
export const getOCPIStationsSuccess = createAction<{ pointsData?: unknown }>(
  '[MAP] get OCPI stations success',
);
export const getOCPIStationsFail = failureAction('[MAP] get OCPI stations fail');
export const selectOCPIStation = createAction<OCPIStation | null>('[MAP] select OCPI station');
export const getOCPIStationPorts = createAction<Record<string, unknown>>("[MAP] get OCPI station's ports");
export const setOCPIStationPorts = createAction<Record<string, unknown>>("[MAP] set OCPI station's ports");

// Bluetooth
export const setBluetoothInProgress = createAction<boolean>('[MAP] set bluetooth inProgress');
export const setBtStore = createAction<number>('[MAP] set bluetooth store');
export const clearBtStore = createAction('[MAP] clear bluetooth store');
