/*
 * Fixes at compile time which properties each event is reported with. `EventProperties` maps event
 * names to their properties, `OrUnknown` lets each value be null or undefined, and `EventReport`
 * turns a name into the argument list of its report: name and properties if the map has the name,
 * else the name alone. A key renamed here without its event name therefore turns that event into
 * one without properties. Nothing is checked at run time.
 */
import type { DistanceBucket } from './distance-bucket';
import type { EventName } from './events';

type Id = number | string;
/**
 * Tells two booking flows apart. Each event from `booking_interface_opened` to
 * `booking_flow_abandoned` requires it, and so does `station_select_tapped`.
 */
type Flow = 'legacy' | 'new';
type Mode = 'create' | 'edit' | 'extend';
type Sheets = 'legacy' | 'sheet';
type PaymentMode = 'personal' | 'business';
type ProductType = 'package' | 'ride_pass' | 'subscription';
type VoucherContext = 'signup_fee' | 'promotions';
/** A time in ISO 8601. */
type Time = string;

/**
 * Extended by the hold events and intersected into booking events, so a member added here becomes
 * required in each of them.
 */
interface Category {
  vehicleCategoryId: Id;
  vehicleCategoryName: string;
}
interface Hold extends Category {
  vehicleId: Id;
}
interface EndedHold extends Hold {
  /** How long the vehicle was held; only when the hold's begin is known. */
  holdDurationSeconds?: number;
}
interface Station {
  stationId: Id;
  stationName: string;
}

/** What events tell beside their name. Members without "?" belong to every report, though their value may be unknown. */
export interface EventProperties {
  /**
   * The distance goes in as a bucket, not as a number: 0.3 km gives '250-500m'. The upper ends are
   * exclusive, so exactly 0.5 km already falls in '500m-1km'.
   */
  vehicle_preview_opened: {
    vehicleId: Id;
    categoryId: Id;
    vehicleType: string;
    batteryLevel: number;
    benefit: string[];
    priceSettingId: Id;
    currency: string;
    unlockFee: number;
    pricePerUnit: number;
    pricePerKilometer: number;
    priceTimeUnit: string;
    priceDisplayed: boolean;
    distanceBucket: DistanceBucket;
  };
  vehicle_preview_dismissed: { vehicleId: Id };
  vehicle_reserve_tapped: { vehicleId: Id };
  rental_start_tapped: {
    vehicleId: Id;
    withInsurance: boolean;
    source: 'reservation' | 'qr' | 'preview' | 'group';
  };
  vehicle_locate_tapped: { vehicleId: Id };
  vehicle_tailbox_tapped: { rentalId: Id };
  protection_toggled: { vehicleId: Id; enabled: boolean };
  pricing_details_opened: { vehicleId: Id; priceSettingId: Id };
  pricing_option_changed: { vehicleId: Id; priceSettingId: Id };
  reservation_cancel_tapped: { rentalId: Id; vehicleTooFar: boolean };
  reservation_extend_tapped: { rentalId: Id };
  active_rental_opened: { rentalId: Id; categoryId: Id; isBookingRental: boolean };
  active_reservation_opened: { rentalId: Id; vehicleId: Id; categoryId: Id };
  park_drive_toggled: { rentalId: Id; operation: 'PARK' | 'DRIVE'; source: string };
  rental_end_tapped: { rentalId: Id; source?: string };
  bring_me_back_tapped: { rentalId: Id };
  booking_extend_opened: { bookingId: Id };
  damage_report_opened: { vehicleId: Id; source: string };
  vehicle_card_pin_toggled: { rentalId: Id; cardType: string; visible: boolean };
  vehicle_card_details_opened: { rentalId: Id; cardType: string };
  support_opened: { source: string };
  /**
   * Both ids are optional, so a sheet can report an action with a vehicle, a rental, both or
   * neither.
   */
  vehicle_sheet_action_tapped: { action: string; sheet: string; vehicleId?: Id; rentalId?: Id };
  group_ride_cancelled: { waitingCount: number };
  group_vehicle_added: { method: string; groupSize: number };
  group_vehicle_add_failed: { reason: string; method?: string };
  group_ride_tapped: { source: string };
  group_ride_tapped_during_rental: { source: string };

  /**
   * The station's members have a `start` prefix here, so `Station` can't be reused as in the
   * location events below.
   */
  booking_interface_opened: { mode: Mode; flow: Flow; startStationId: Id; startStationName: string };
  booking_step_viewed: { step: string; flow: Flow };
  trip_type_selected: { rentalType: string; flow: Flow };
  start_location_selected: Station & { flow: Flow };
  return_location_selected: Station & { flow: Flow };
  booking_dates_selected: { startTime: Time; endTime: Time; flow: Flow };
  available_vehicles_shown: { count: number; flow: Flow };
  booking_alternatives_shown: { alternativeSlotsCount: number; nearbyStationsCount: number; flow: Flow };
  booking_no_vehicles_available: Station & {
    startTime: Time;
    endTime: Time;
    nearbyStationsCount: number;
    flow: Flow;
  };
  booking_calendar_availability_shown: Station & {
    daysCount: number;
    unavailableDaysCount: number;
    partiallyAvailableDaysCount: number;
    flow: Flow;
  };
  alternative_time_slot_selected: { startTime: Time; endTime: Time; badges: string[]; flow: Flow };
  nearby_station_selected: Station & { distanceKm: number; flow: Flow };
  request_booking_list_opened: { categoriesCount: number; flow: Flow };
  vehicle_selected: Category & { flow: Flow };
  addition_toggled: { additionCode: string; additionName: string; selected: boolean; flow: Flow };
  booking_summary_viewed: Category & { mode: Mode; flow: Flow };
  price_details_opened: { flow: Flow };
  action_needed_tapped: Category & { flow: Flow };
  missing_requirement_resolve_tapped: { requirement: string; flow: Flow };
  missing_requirements_back_tapped: { flow: Flow };
  location_details_toggled: { expanded: boolean; flow: Flow };
  location_guidelines_opened: { stationId: Id; source: 'summary' | 'my_trips'; flow: Flow };
  view_route_tapped: { stationId: Id; flow: Flow };
  booking_confirmed: { bookingId: Id; rentalType: string; isRequestBooking: boolean; flow: Flow };
  booking_edit_confirmed: { bookingId: Id; flow: Flow };
  booking_extend_confirmed: { bookingId: Id; flow: Flow; addedMinutes?: number };
  booking_confirm_failed: { mode: Mode; isRequestBooking: boolean; flow: Flow };
  booking_cancelled: { bookingId: Id; flow: Flow };
  booking_cancel_failed: { bookingId: Id; flow: Flow };
  booking_flow_abandoned: { lastScreen: string; mode: Mode; flow: Flow };

  app_opened: { entrySource: 'push' | 'deeplink' | 'organic' };
  /**
   * Only the names of the link's parameters have a place here, in `paramKeys`; there is no member
   * for their values.
   */
  deep_link_opened: { path: string; source: string; outcome: string; paramKeys: string[] };

  vehicle_hold_requested: Hold;
  vehicle_hold_started: Hold;
  /**
   * A rejected hold is reported with its reason alone, so this event by itself doesn't tell which
   * vehicle was asked for.
   */
  vehicle_hold_rejected: { reason: string };
  vehicle_hold_expired: EndedHold;
  vehicle_hold_cancelled: EndedHold;
  rental_blocker_viewed: { blocker: string; blockerCodes: string[]; ui: Sheets };
  rental_blocker_banner_viewed: { vehicleId: Id; blockerCodes: string[] };
  trip_start_failed: { reason: string };
  /**
   * `{ vehicleCategoryId: 3, vehicleCategoryName: undefined }` fits, and the destinations then get
   * only the id. `{ vehicleCategoryId: 3 }` alone doesn't compile, so a caller can't forget the
   * name unnoticed.
   */
  trip_started: Category;
  trip_end_blocked: { reason: string };
  trip_completed: { vehicleCategoryId: Id; entryPath: 'booking' | 'on_demand' };
  map_vehicle_selected: { ui: Sheets };
  insurance_prompt_answered: { decision: boolean; promptSurface: 'alert' | 'sheet_toggle'; ui: Sheets };
  rate_options_opened: { optionCount: number; currentPriceSettingId: Id };
  rate_confirmed: { priceSettingId: Id; rateName: string; changedFromDefault: boolean };
  rate_details_viewed: { priceSettingId: Id; context: string; ui: Sheets };
  /**
   * One event covers reserving, switching and cancelling, so `availableCount` must be named for
   * each action, as null or undefined where no count is known.
   */
  parking_spot_reservation_changed: {
    action: 'reserve' | 'switch' | 'cancel';
    stationId: Id;
    availableCount: number;
  };
  payment_mode_changed: { from: PaymentMode; to: PaymentMode; surface: string };
  payment_mode_selected: { mode: PaymentMode };

  /**
   * The literal `true` keeps a report with a refused policy from compiling; null and undefined
   * still pass through `OrUnknown`.
   */
  signup_started: { method: string; privacyPolicyAccepted: true; newsletterOptins?: string[] };
  signup_step_viewed: { step: string; newSignup?: boolean };
  signup_step_completed: { step: string; skipped: boolean; newSignup?: boolean };
  verification_submitted: { verificationType: 'manual' | 'license' | 'id'; provider?: string };
  payment_method_added: { provider: string; context: 'signup' | 'wallet' };
  payment_method_add_failed: { provider: string; reason: string };
  complete_profile_blocker_viewed: { blocker: string };

  product_list_viewed: { listSurface: 'promotion' | 'package' | 'voucher' | 'pass' | 'subscription' };
  /**
   * 'post_purchase' is a context for views only: `purchase_started` accepts just the catalogue and
   * the signup fee.
   */
  product_viewed: {
    productType: ProductType;
    owned: boolean;
    context: 'catalogue' | 'signup_fee' | 'post_purchase';
  };
  purchase_started: {
    productType: ProductType;
    code: string;
    context: 'catalogue' | 'signup_fee';
    paymentMethod: string;
  };
  purchase_failed: { productType: ProductType; reason: string };
  promotion_voucher_redeemed: { context: VoucherContext };
  voucher_code_submitted: { source: string; context: VoucherContext };
  voucher_redemption_failed: { reason: string; context: VoucherContext };
  subscription_cancellation_requested: { code: string; state: string };
  subscription_switch_requested: {
    fromCode: string;
    toCode: string;
    immediate: boolean;
    isReswitch: boolean;
  };

  /**
   * Granting and refusing share this event and differ in `granted`. `cleanProperties` keeps false,
   * so a refusal isn't lost on the way.
   */
  consent_choice_submitted: {
    channel: string;
    granted: boolean;
    surface: 'map_dialog' | 'profile' | 'terms_reaccept' | 'terms_step';
  };
  account_closure_requested: { source: 'profile' };

  pre_rental_damage_acknowledged: { reportedDamage: boolean };
  damage_report_submitted: { partCode: string; photoCount: number };
  condition_capture_completed: { photoCount: number };
  condition_capture_abandoned: { lastStep: string; stepIndex: number };
  trip_rated: { score: number; tags?: string[]; rentalId: Id };
  trip_rating_dismissed: { method: 'closed' | 'done_without_score' };
  cleanliness_rating_submitted: { rating: string; rentalId: Id };

  map_menu_opened: { indicatorShown: boolean };
  menu_item_tapped: { destination: string; linkName?: string };
  map_filter_opened: { source: 'side_controls' | 'nearby_sheet'; filtersApplied: boolean };
  map_radar_opened: { radarActive: boolean };
  vehicle_filter_applied: { vehicleCategories: string[] };
  /**
   * Success and failure share one event. The type doesn't tie the optional members to `outcome`,
   * so it is up to the caller to give `reason` with a failure and the ids with a success.
   */
  qr_code_scanned: {
    outcome: 'success' | 'failure';
    purpose: 'find_vehicle' | 'booking_pickup' | 'start_rental';
    input: string;
    vehicleId?: Id;
    categoryId?: Id;
    reason?: string;
  };
  af_map_app_mode_button_click: { mode: string };

  booking_search_tab_viewed: { tab: string };
  booking_search_cleared: { source: 'search' | 'city' };
  booking_search_result_selected: { group: string };
  /**
   * Tells how long the query was, not what was typed.
   */
  booking_search_no_results: { queryLength: number };
  booking_search_city_selected: { city: string; stationCount: number };
  booking_search_city_station_selected: { branchId: Id };
  station_details_opened: { branchId: Id; source: 'search' | 'city' };
  station_directions_tapped: { branchId: Id };
  station_select_tapped: { branchId: Id; flow: Flow };

  nearby_vehicle_selected: {
    vehicleId: Id;
    categoryId: Id;
    vehicleType: string;
    listPosition: number;
    listSize: number;
    distanceBucket: DistanceBucket;
    typeFilter: string;
    filtersApplied: boolean;
  };
  nearby_vehicle_type_selected: { vehicleType: string };
  /**
   * With a `vehicleCount` of 0 there is no nearest vehicle; the bucket must still be named and can
   * be null or undefined, which `cleanProperties` then drops.
   */
  nearby_vehicles_shown: {
    vehicleCount: number;
    nearestDistanceBucket: DistanceBucket;
    filtersApplied: boolean;
  };

  poi_details_opened: { poiId: Id; categoryId: Id };
  poi_action_tapped: { poiId: Id; action: string; source: string; linkTarget?: 'app' | 'external' };
  poi_section_expanded: { poiId: Id; section: string };
  poi_photos_opened: { poiId: Id; photoIndex: number; photoCount: number };

  /**
   * The index signature admits route parameters under their own names and of any type. It also
   * switches off the check for excess members, so a misspelt parameter compiles, while a missing
   * `screen` doesn't.
   */
  screen_viewed: { screen: string; [routeParameter: string]: unknown };

  physical_station_opened: { stationId: Id; availableVehicleCount: number; source: string };
  /**
   * `listPosition` may be left out, so a report with 'auto' can do without a place in the list.
   */
  physical_station_vehicle_selected: {
    stationId: Id;
    vehicleId: Id;
    categoryId: Id;
    selection: 'auto' | 'manual';
    listPosition?: number;
  };
}

/**
 * Mapping over the keys keeps the `?` of optional members, so those may be absent, while the
 * others must be written even if their value is unknown. For `cleanliness_rating_submitted` a
 * report without `rentalId` fails to compile, but `rentalId: undefined` is accepted, and
 * `cleanProperties` strips it before it reaches a destination.
 */
type OrUnknown<Properties> = { [Name in keyof Properties]: Properties[Name] | null | undefined };

/** Events without members are reported by their name alone. */
export type EventReport<Name extends EventName> = Name extends keyof EventProperties
  ? [name: Name, properties: OrUnknown<EventProperties[Name]>]
  : [name: Name];
