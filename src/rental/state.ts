import type { Errors } from '#/foundation/failure';
import type {
  Booking,
  Branch,
  CurrentRental,
  Empty,
  LngLat,
  MapRegion,
  OCPIStation,
  PointOfInterest,
  PromotionArea,
  Radar,
  Rental,
  RentalAddition,
  RentalOperation,
  RewardStation,
  Vehicle,
  VehicleCategory,
} from '#/foundation/records';
import { idle, type RequestState } from '#/foundation/state/slice';
import type {
  AppMode,
  BatteryRange,
  BookingDraft,
  BookingFilters,
  CategoryRequirements,
  InfoDialog,
  RouteAnswer,
  RouteRequest,
} from './actions';

declare module '#/foundation/store' {
  interface RootState {
    map: MapState;
  }
}

export interface UntoldRide {
  id: number;
  /** How often its summary is still asked for. */
  tries: number;
}

/** What the map and the rides share. It is stored, and shown at once after a restart. */
export interface MapState {
  // App mode and the visible region
  /** Empty until the start-up has chosen. */
  appMode: AppMode | '';
  /** The station on which the map centres after a switch to the stations. */
  appModeFocusBookingBranchId: number | null;
  regionInfo: Required<MapRegion>;
  /** The camera has moved since the region was last taken over. */
  isRegionChange: boolean;
  /** A circle around the region whose vehicles were loaded last, twice as wide. */
  lastLoadedCircleArea: MapRegion;
  customLocationCoords: LngLat | [null, null];
  isEnabledLocation: boolean;
  mapTabVisible: boolean;

  // Vehicles, categories and filters
  getAllVehicles: RequestState<'vehicles', Vehicle[]>;
  /** The selected vehicle as far as it is known; empty when none is selected. */
  selectedSharingVehicle: Partial<Vehicle>;
  vehiclesCategories: RequestState<'categories', VehicleCategory[]>;
  /** The filters of the map. Null means: no limit. */
  onDemandFilters: {
    vehicleCategories: number[] | null;
    availableVehicleCategories: VehicleCategory[] | null;
    batteryRange: BatteryRange | null;
  };
  rentalPricing: { isBooking: boolean; [member: string]: unknown } | null;

  // Branches, areas and reward stations
  branch: Branch[];
  /** The branches are being fetched. */
  inProgress: boolean;
  /** The failures of three requests: the branches, the account deletion and the check before the end of a ride. */
  errors: Errors;
  promotionBranch: RequestState<'polygons', PromotionArea[]>;
  /** The branches that overlap the vehicle's; the map draws only them, or all when there are none. */
  intersectableBranches: Branch[];
  selectedVehicleBranchId: number | null;
  getRewardStations: RequestState<'stations', RewardStation[]> & { vehicleId?: number };

  // Holds and rides
  /** Of several rides the one on the screen. */
  rental: CurrentRental;
  shownRide: number | null;
  /** Every hold and ride of the rider; several in a group ride. */
  allRentals: Rental[];
  /** The rides that have ended and whose summary hasn't opened yet. */
  untoldRides: UntoldRide[];
  getActiveRental: RequestState<'rental', CurrentRental>;
  createReservation: RequestState<'reservation', Rental | Empty>;
  cancelReservation: RequestState<'reservation', Rental | Empty>;
  rentalOperation: RequestState<'rental', Rental | Empty>;
  locateVehicle: RequestState<'rental', Partial<Rental>>;
  endRentalHistory: RequestState<'rentalHistory', Rental | Empty>;
  endRentalRequirements: { inProgress: boolean };
  reservationExtension: { inProgress: boolean; errors: Errors };
  isOpenReservationExtensionModal: boolean;
  /** One entry for each vehicle category. */
  rentalRequirements: RequestState<'requirements', CategoryRequirements[]> & { running: number };
  getRentalAdditions: RequestState<'additions', RentalAddition[]> & {
    branchId: number | null;
    vehicleCategoryId: number | null;
  };
  multipleRentalProcess: { inProgress: boolean; rentalId: number | null; operation: RentalOperation | '' };
  /** Walking minutes; 0 when unknown. */
  duration: number;

  // Bookings and pick-up
  activeBooking: RequestState<'booking', Booking | null>;
  stateBooking: string;
  /** The booking as the pick-up answered it, with its ride. */
  pickUp: RequestState<'rental', Partial<Booking>>;
  bookingVehicle: RequestState<'booking', Booking | Empty>;

  // Legacy booking dialog
  openBookingDialog: boolean;
  selectedBranch: Partial<Branch>;
  /** The dialog's section, or the state of the booking that was just checked in. */
  bookingState: string;
  bookingData: BookingDraft;
  bookingFilters: BookingFilters;
  clearBookingFiltersModalOpen: boolean;
  chooseEndStationOperation: {
    opened: boolean;
    startStation: Branch | null;
    endStation: Branch | null;
    endStationConfirmed: boolean;
  };

  // Damage report and cleanliness rating
  checkingDamageReport: boolean;
  /** The damage report that was opened and not finished; it opens again while the ride goes on. */
  preRentalDamageReportPending: { rentalId: number } | null;
  preRentalDamageReportIsOpen: boolean;
  isOpenCleanlinessRatingDialog: boolean;
  cleanlinessRatingRentalId: number | null;

  // Directions and position
  getDirection: {
    direction: RouteAnswer;
    lastRequestParams: RouteRequest | null;
    errors: Errors | null;
    inProgress: boolean;
    showDirection?: boolean;
  };
  /** Latitude and longitude joined by ";", or an empty text. */
  setPosition: RequestState<'position', string>;

  // Radar
  radar: {
    isOpenRadarModal: boolean;
    isOpenStatusRadar: boolean;
    /** `radius` in kilometres; -1 and the empty text mean unset. */
    data: { radius: number; datetime: string; duration: number };
  };
  /** Metres; -1 when unset. */
  radarRadius: number;
  getActiveRadar: RequestState<'radar', Radar[]>;
  postRadarData: RequestState<'radar', unknown>;
  patchRadarData: RequestState<'radar', unknown>;
  deleteRadar: RequestState<'radar', unknown>;

  // Points of interest and chargers
  pointsOfInterest: RequestState<'pointsData', PointOfInterest[]> & { selectedPoint: PointOfInterest | null };
  OCPIStations: RequestState<'pointsData', OCPIStation[]> & { selectedPoint: OCPIStation | null };

  // Bluetooth
  bluetooth: { inProgress: boolean };
  /** The booking whose lock keys are kept ready; at most one. */
  btStore: number[];
  /**
   * The rides whose vehicle has opened, and wasn't closed by the phone since. Each stands here by the id of its lock's
   * keys. How any other one stands nobody knows, so its rider can open it.
   */
  openLocks: number[];

  // Dialogs and sheets of the map
  isOpenActiveBookingDialog: boolean;
  isOpenSharingModal: boolean;
  /** The rider is being guided back to where the ride began. */
  navigateToStart: boolean;
  deleteAccountDialog: boolean;
  isModeDialogChecked: boolean;
  infoDialog: InfoDialog;
}

/** Members that belong to the stored form of the state; nothing reads or changes them. */
const storedFormOnly = () => ({
  timeSlots: {},
  getRental: idle('rentalInfo', {}),
  getRentalById: idle('rental', {}),
  vehicleCategories: idle('categories', []),
});

export const initialBookingFilters = (): BookingFilters => ({ map: {}, calendar: {}, additionalFilters: [] });

export const initialMapState = (): MapState => ({
  ...storedFormOnly(),

  appMode: '',
  appModeFocusBookingBranchId: null,
  regionInfo: { latitude: 0, longitude: 0, rad: 0, viewport: { ne: [0, 0], sw: [0, 0] } },
  isRegionChange: false,
  lastLoadedCircleArea: { latitude: 0, longitude: 0, rad: 0 },
  customLocationCoords: [null, null],
  isEnabledLocation: false,
  mapTabVisible: true,

  getAllVehicles: idle('vehicles', []),
  selectedSharingVehicle: {},
  vehiclesCategories: idle('categories', []),
  onDemandFilters: { vehicleCategories: null, availableVehicleCategories: null, batteryRange: null },
  rentalPricing: null,

  branch: [],
  inProgress: false,
  errors: {},
  promotionBranch: idle('polygons', []),
  intersectableBranches: [],
  selectedVehicleBranchId: null,
  getRewardStations: idle('stations', []),

  rental: {},
  shownRide: null,
  allRentals: [],
  untoldRides: [],
  getActiveRental: idle('rental', {}),
  createReservation: idle('reservation', {}),
  cancelReservation: idle('reservation', {}),
  rentalOperation: idle('rental', {}),
  locateVehicle: idle('rental', {}),
  endRentalHistory: idle('rentalHistory', {}),
  endRentalRequirements: { inProgress: false },
  reservationExtension: { inProgress: false, errors: {} },
  isOpenReservationExtensionModal: false,
  rentalRequirements: { ...idle('requirements', []), running: 0 },
  getRentalAdditions: { ...idle('additions', []), branchId: null, vehicleCategoryId: null },
  multipleRentalProcess: { inProgress: false, rentalId: null, operation: '' },
  duration: 0,

  activeBooking: idle('booking', null),
  stateBooking: '',
  pickUp: idle('rental', {}),
  bookingVehicle: idle('booking', {}),

  openBookingDialog: false,
  selectedBranch: {},
  bookingState: 'FIRST_SECTION',
  bookingData: {
    branchId: '',
    startTime: '',
    endTime: '',
    vehicleType: '',
    editedBooking: null,
    userGroupCode: '',
    additions: [],
    reason: '',
  },
  bookingFilters: initialBookingFilters(),
  clearBookingFiltersModalOpen: false,
  chooseEndStationOperation: {
    opened: false,
    startStation: null,
    endStation: null,
    endStationConfirmed: false,
  },

  checkingDamageReport: false,
  preRentalDamageReportPending: null,
  preRentalDamageReportIsOpen: false,
  isOpenCleanlinessRatingDialog: false,
  cleanlinessRatingRentalId: null,

  getDirection: { direction: {}, lastRequestParams: null, errors: null, inProgress: false },
  setPosition: idle('position', ''),

  radar: {
    isOpenRadarModal: false,
    isOpenStatusRadar: false,
    data: { radius: -1, datetime: '', duration: -1 },
  },
  radarRadius: -1,
  getActiveRadar: idle('radar', []),
  postRadarData: idle('radar', {}),
  patchRadarData: idle('radar', {}),
  deleteRadar: idle('radar', {}),

  pointsOfInterest: { ...idle('pointsData', []), selectedPoint: null },
  OCPIStations: { ...idle('pointsData', []), selectedPoint: null },

  bluetooth: { inProgress: false },
  btStore: [],
  openLocks: [],

  isOpenActiveBookingDialog: true,
  isOpenSharingModal: false,
  navigateToStart: false,
  deleteAccountDialog: false,
  isModeDialogChecked: false,
  infoDialog: { isVisible: false, type: '', discount: 0, value: undefined, description: null },
});

/**
 * Members that are never restored: what was running, open or selected when the app was closed. The vehicles aren't
 * either, and with them goes the circle that they were loaded for.
 */
export const volatileNames = [
  'inProgress',
  'running',
  'checkingDamageReport',
  'preRentalDamageReportIsOpen',
  'clearBookingFiltersModalOpen',
  'selectedPoint',
  'openBookingDialog',
  'bookingData',
  'selectedBranch',
  'appModeFocusBookingBranchId',
  'selectedSharingVehicle',
  'shownRide',
  'chooseEndStationOperation',
  'isOpenActiveBookingDialog',
  'isOpenCleanlinessRatingDialog',
  'cleanlinessRatingRentalId',
  'isOpenSharingModal',
  'isOpenReservationExtensionModal',
  'isOpenRadarModal',
  'isOpenStatusRadar',
  'getAllVehicles',
  'onDemandFilters',
  'lastLoadedCircleArea',
];
