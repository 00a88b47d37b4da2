/** What the app reports, by the names under which the operators' reports know it. */
export const AnalyticsEvent = {
  // Vehicles, reservations, rides and group rides on the map's sheets
  VehiclePreviewOpened: 'vehicle_preview_opened',
  VehiclePreviewDismissed: 'vehicle_preview_dismissed',
  VehicleReserveTapped: 'vehicle_reserve_tapped',
  RentalStartTapped: 'rental_start_tapped',
  VehicleLocateTapped: 'vehicle_locate_tapped',
  VehicleTailboxTapped: 'vehicle_tailbox_tapped',
  ProtectionToggled: 'protection_toggled',
  PricingDetailsOpened: 'pricing_details_opened',
  PricingOptionChanged: 'pricing_option_changed',
  ReservationCancelTapped: 'reservation_cancel_tapped',
  ReservationExtendTapped: 'reservation_extend_tapped',
  ActiveRentalOpened: 'active_rental_opened',
  ActiveReservationOpened: 'active_reservation_opened',
  ParkDriveToggled: 'park_drive_toggled',
  RentalEndTapped: 'rental_end_tapped',
  BringMeBackTapped: 'bring_me_back_tapped',
  BookingExtendOpened: 'booking_extend_opened',
  DamageReportOpened: 'damage_report_opened',
  VehicleCardPinToggled: 'vehicle_card_pin_toggled',
  VehicleCardDetailsOpened: 'vehicle_card_details_opened',
  SupportOpened: 'support_opened',
  VehicleSheetActionTapped: 'vehicle_sheet_action_tapped',
  GroupRideCancelled: 'group_ride_cancelled',
  GroupVehicleAdded: 'group_vehicle_added',
  GroupVehicleAddFailed: 'group_vehicle_add_failed',
  GroupRideRulesAccepted: 'group_ride_rules_accepted',
  GroupRideTapped: 'group_ride_tapped',
  GroupRideTappedDuringRental: 'group_ride_tapped_during_rental',

  // Booking a vehicle at a station
  BookingInterfaceOpened: 'booking_interface_opened',
  BookingStepViewed: 'booking_step_viewed',
  TripTypeSelected: 'trip_type_selected',
  StartLocationSelected: 'start_location_selected',
  ReturnLocationSelected: 'return_location_selected',
  BookingDatesSelected: 'booking_dates_selected',
  AvailableVehiclesShown: 'available_vehicles_shown',
  BookingAlternativesShown: 'booking_alternatives_shown',
  BookingNoVehiclesAvailable: 'booking_no_vehicles_available',
  BookingCalendarAvailabilityShown: 'booking_calendar_availability_shown',
  AlternativeTimeSlotSelected: 'alternative_time_slot_selected',
  NearbyStationSelected: 'nearby_station_selected',
  RequestBookingListOpened: 'request_booking_list_opened',
  VehicleSelected: 'vehicle_selected',
  AdditionToggled: 'addition_toggled',
  BookingSummaryViewed: 'booking_summary_viewed',
  PriceDetailsOpened: 'price_details_opened',
  ActionNeededTapped: 'action_needed_tapped',
  MissingRequirementResolveTapped: 'missing_requirement_resolve_tapped',
  MissingRequirementsBackTapped: 'missing_requirements_back_tapped',
  LocationDetailsToggled: 'location_details_toggled',
  LocationGuidelinesOpened: 'location_guidelines_opened',
  ViewRouteTapped: 'view_route_tapped',
  BookingConfirmed: 'booking_confirmed',
  BookingEditConfirmed: 'booking_edit_confirmed',
  BookingExtendConfirmed: 'booking_extend_confirmed',
  BookingConfirmFailed: 'booking_confirm_failed',
  BookingCancelled: 'booking_cancelled',
  BookingCancelFailed: 'booking_cancel_failed',
  BookingFlowAbandoned: 'booking_flow_abandoned',

  // The app itself
  AppOpened: 'app_opened',
  AppInstalled: 'app_installed',
  DeepLinkOpened: 'deep_link_opened',

  // Holding and renting a vehicle from the street
  VehicleHoldRequested: 'vehicle_hold_requested',
  VehicleHoldStarted: 'vehicle_hold_started',
  VehicleHoldRejected: 'vehicle_hold_rejected',
  VehicleHoldExpired: 'vehicle_hold_expired',
  VehicleHoldCancelled: 'vehicle_hold_cancelled',
  RentalBlockerViewed: 'rental_blocker_viewed',
  RentalBlockerBannerViewed: 'rental_blocker_banner_viewed',
  TripStartRequested: 'trip_start_requested',
  TripStartFailed: 'trip_start_failed',
  TripStarted: 'trip_started',
  TripEndRequested: 'trip_end_requested',
  TripEndBlocked: 'trip_end_blocked',
  TripCompleted: 'trip_completed',
  TripSummaryViewed: 'trip_summary_viewed',
  MapVehicleSelected: 'map_vehicle_selected',
  InsurancePromptAnswered: 'insurance_prompt_answered',
  RateOptionsOpened: 'rate_options_opened',
  RateConfirmed: 'rate_confirmed',
  RateDetailsViewed: 'rate_details_viewed',
  ParkingSpotReservationChanged: 'parking_spot_reservation_changed',
  PaymentModeChanged: 'payment_mode_changed',
  PaymentModeSelected: 'payment_mode_selected',

  // Signing up
  SignupStarted: 'signup_started',
  SignupStepViewed: 'signup_step_viewed',
  SignupStepCompleted: 'signup_step_completed',
  RegistrationCompleted: 'registration_completed',
  VerificationSubmitted: 'verification_submitted',
  PaymentMethodAdded: 'payment_method_added',
  PaymentMethodAddFailed: 'payment_method_add_failed',
  CompleteProfileBlockerViewed: 'complete_profile_blocker_viewed',

  // Packages, passes, subscriptions and vouchers
  ProductListViewed: 'product_list_viewed',
  ProductViewed: 'product_viewed',
  PurchaseStarted: 'purchase_started',
  PurchaseFailed: 'purchase_failed',
  PromotionVoucherRedeemed: 'promotion_voucher_redeemed',
  VoucherCodeSubmitted: 'voucher_code_submitted',
  VoucherRedemptionFailed: 'voucher_redemption_failed',
  SubscriptionCancellationRequested: 'subscription_cancellation_requested',
  SubscriptionSwitchRequested: 'subscription_switch_requested',

  // The account
  ConsentChoiceSubmitted: 'consent_choice_submitted',
  AccountClosureRequested: 'account_closure_requested',

  // Damage, condition and ratings
  PreRentalDamageAcknowledged: 'pre_rental_damage_acknowledged',
  DamageReportSubmitted: 'damage_report_submitted',
  ConditionCaptureStarted: 'condition_capture_started',
  ConditionCaptureCompleted: 'condition_capture_completed',
  ConditionCaptureAbandoned: 'condition_capture_abandoned',
  TripRated: 'trip_rated',
  TripRatingDismissed: 'trip_rating_dismissed',
  CleanlinessRatingSubmitted: 'cleanliness_rating_submitted',

  // The map's buttons, menu and scanner
  MapMenuOpened: 'map_menu_opened',
  MenuItemTapped: 'menu_item_tapped',
  MapSearchOpened: 'map_search_opened',
  MapFilterOpened: 'map_filter_opened',
  MapRadarOpened: 'map_radar_opened',
  VehicleFilterApplied: 'vehicle_filter_applied',
  QrCodeScanned: 'qr_code_scanned',
  MapLocateMeButtonClick: 'af_map_locate_me_button_click',
  QrButtonClick: 'af_qr_button_click',
  AppModeButtonClick: 'af_map_app_mode_button_click',

  // Searching a station to book at
  BookingSearchOpened: 'booking_search_opened',
  BookingSearchTabViewed: 'booking_search_tab_viewed',
  BookingSearchCleared: 'booking_search_cleared',
  BookingSearchResultSelected: 'booking_search_result_selected',
  BookingSearchNoResults: 'booking_search_no_results',
  BookingSearchAbandoned: 'booking_search_abandoned',
  BookingSearchCitiesOpened: 'booking_search_cities_opened',
  BookingSearchCitySelected: 'booking_search_city_selected',
  BookingSearchCityStationSelected: 'booking_search_city_station_selected',
  StationDetailsOpened: 'station_details_opened',
  StationDirectionsTapped: 'station_directions_tapped',
  StationSelectTapped: 'station_select_tapped',

  // The list of vehicles nearby
  NearbyVehicleSelected: 'nearby_vehicle_selected',
  NearbyVehicleTypeSelected: 'nearby_vehicle_type_selected',
  NearbyVehiclesShown: 'nearby_vehicles_shown',

  // Points of interest
  PoiDetailsOpened: 'poi_details_opened',
  PoiActionTapped: 'poi_action_tapped',
  PoiSectionExpanded: 'poi_section_expanded',
  PoiPhotosOpened: 'poi_photos_opened',

  // Screens
  ScreenViewed: 'screen_viewed',

  // Docking stations
  DockingStationOpened: 'physical_station_opened',
  DockingStationVehicleSelected: 'physical_station_vehicle_selected',
} as const;

/**
 * The union of the string values above, not of their keys: `DockingStationOpened` contributes
 * 'physical_station_opened'. It depends on the `as const` that closes the object; without it each
 * value would widen to `string`, and the sets in routing.ts and `track` would accept misspelt
 * names. An entry added above joins the union by itself. Changing a value makes the compiler
 * reject any routing set that still spells the old one, while renaming a key leaves those sets
 * untouched. Names written out only in `AppsFlyerEventNames`, such as 'af_app_open', are not
 * members, so `track` does not accept them.
 */
export type EventName = (typeof AnalyticsEvent)[keyof typeof AnalyticsEvent];

/** Reported straight to the attribution service, whatever the other destinations do. */
export const AppsFlyerEventNames = {
  APP_OPEN: 'af_app_open',
  HELP_CENTER_OPEN: 'af_help_center_open',
  MAP_LOCATE_ME_BUTTON_CLICK: AnalyticsEvent.MapLocateMeButtonClick,
  MAP_APP_MODE_BUTTON_CLICK: AnalyticsEvent.AppModeButtonClick,
  TUTORIAL_COMPLETION: 'af_tutorial_completion',
  QR_BUTTON_CLICK: AnalyticsEvent.QrButtonClick,
} as const;
