/**
 * How a field of the profile behaves. Without `editable` the profile decides by itself whether riders can
 * change it.
 */
export interface ProfileFieldRules {
  visible: boolean;
  required: boolean;
  editable?: boolean;
}

/**
 * What an operator can tune at run time, by the key that its backend uses.
 *
 * A member without a question mark has a built-in value (default-settings.ts), so every screen can read it
 * before the first answer and offline. The others are absent until the operator sends them.
 */
export interface TenantSettings {
  minimumRequiredAppVersion: {
    build: number;
    version: string;
    /** The oldest Android version that may go on. */
    androidVersion?: string;
    appStoreLink: string;
    playStoreLink: string;
    updateMessage: string;
  };
  'app.main': {
    /** The operator's name, as its riders know it. */
    name: string;
    initialCountryPhone: string;
    countryInit: string;
    websiteReferral: string;
    tcBranchId: number;
    mainBranchId: number;
    /** Minutes that the operator's texts stay fresh. */
    localeTTL: number;
    dateFormat: string;
  };
  'screens.login': { welcomeText: boolean; welcomeImage: string };
  'network.handling': {
    additionalNetworkHandling: boolean;
    /** Milliseconds that a rental request may take; 0 for no limit. */
    requestTimeout: number;
  };
  /** Unused: operators send it, and no screen asks for it. */
  stagings: { stagings: { name?: string; code?: string; [member: string]: unknown }[] };
  currency: { showCode: boolean; sign?: string };

  navigation: {
    faq: boolean;
    rides: boolean;
    veriff: boolean;
    wallet: boolean;
    packages: boolean;
    ridePasses?: boolean;
    referral: boolean;
    tutorial: boolean;
    promotions: boolean;
    user_stats: boolean;
    membershipCard?: boolean;
    custom_links: MenuLink[];
    custom_link_collections: MenuLinkCollection[];
    verification: boolean;
    manualVerification: boolean;
    manualDrivingLicenseVerification: boolean;
  };
  /** Without any, the menu has its usual divider. */
  drawer: { navigationElements: MenuElement[] | null; userStatsElements: MenuElement[] };
  logins: {
    active: boolean;
    emailOTP: boolean;
    /** Whether the rider must accept the terms before a code is mailed. */
    emailOTPTerms: boolean;
    email: boolean;
    phone: boolean;
    socialLogins: { active: boolean; apple: boolean; google: boolean; facebook: boolean };
  };
  'plugins.auth.google': { clientId: string };
  'user.accounts': {
    subscriptions: { active: boolean; allowImmediateSwitch: boolean };
    businessAccounts: { active: boolean; showInWallet: boolean };
  };
  'user.requiredFields': { profile: Record<ProfileField, ProfileFieldRules> };
  'user.feedback': { tags: string[] };
  'user.newsletter.options': Record<string, { enabled?: boolean; selected?: boolean }>;
  'support.methods': {
    email: string;
    phone: string;
    telegram: string;
    whatsapp: string;
    messenger: string;
    instagram?: string;
    faqUrl: string;
    zendesk?: boolean;
  };
  zendesk?: {
    key?: string;
    appId?: string;
    showAgentAvailability?: boolean;
    showChatTranscriptPrompt?: boolean;
    showOfflineForm?: boolean;
  };
  customizations?: { balanceHistoryIcon?: string; [member: string]: unknown };

  'payment.methods': {
    provider: PaymentProvider;
    obligatory: boolean;
    ideal: boolean;
    sofort: boolean;
    paypal: boolean;
    bancontact?: boolean;
    apaya?: boolean;
    applePay?: boolean;
    dropIn?: boolean;
    generic_push: boolean;
    genericPushIcon: string | null;
    /** The page that a provider's form leads back to. */
    website?: string;
    /** Unused: operators send it, and no screen asks for it. */
    website_success: string;
    asyncPaymentMinutesToProcess: number;
    allow_package_buy_with_stored_cc: boolean;
    minCardNameCharacters?: number;
  };
  'payment.applepay'?: {
    merchantIdentifier?: string;
    supportedNetworks?: string[];
    paymentRequestCountryCode?: string;
  };
  packages: {
    packagesBranchId: number;
    promotionBranchId: number;
    signupFeePaymentSources: ('ASYNC' | 'CREDIT_CARD')[];
    signupPromotion: boolean;
  };
  wallet: { hideBalance: boolean; showPackages: boolean };
  'additions.insurance': {
    active: boolean;
    insuranceButtonWidth: number | null;
    insurancePrompt: boolean;
  };

  rental: {
    displayParkingInfo: boolean;
    takePhotoAfterRental: boolean;
    /** Unused: operators send it, and no screen asks for it. */
    startPointNavigation: boolean;
    /** Whether the map offers the scanner. */
    qr: boolean;
    /** Whether a ride can only be started by scanning. */
    qrUnlock: boolean;
    qrVehicleIcon: string;
    forceGPS: boolean;
    minYears: number;
    showAdditionsScreen: boolean;
    endRentalConfirmation: boolean;
    showDamageReport: boolean;
    cancelReservationConfirmation: boolean;
    cancelReservationFeedback: boolean;
    /** Distance in metres. */
    cancelReservationFeedbackMaxDistance: number;
    displayRentalRequirements: boolean;
    /** Distances are in metres. */
    rentalsWithEndStations: { vehicleTypes: string[]; minDistanceEndStation: number };
    /** Unused: operators send it, and no screen asks for it. */
    vehicleTypesWithCharging: string[];
    vehicleTypesWithExtendedActiveModal?: string[];
    useCustomParkAndDriveIcons: boolean | { PARK?: string; DRIVE?: string };
    fetchVehiclesTimeIntervalMilliseconds: number;
    hideVehiclesDuringReservation?: boolean;
    displayRentalPrice: boolean;
    displayActiveRentalEstimatedPrice: boolean;
    parkingReport: boolean;
    /** Whether vehicles are returned to docking stations. */
    dockingStations?: boolean;
  };
  'reservation.extension': {
    active: boolean;
    /** Unused: riders choose among times of the app's own. */
    extensionTime: number;
  };
  'qr.code': { numberOfDigits: number; keyboardType: string };
  vehicles: { identifier: VehicleIdentifier | ''; damageReport: { showRedDots: boolean } };
  tutorial: { mandatory: boolean; showOnStartup: boolean };

  booking: {
    booking: boolean;
    freeFloating: boolean;
    showGrossPrice: boolean;
    showBookingTutorial: boolean;
    /** Keys of the texts that the summary of a booking shows. */
    bookingSummaryGoodToKnowItems?: string[];
    reason: { businessUser: 'disabled' | 'optional' | 'required' };
    properties: BookingProperties;
  };
  dockingStations: {
    manualVehicleSelection: boolean;
    displayAvailableSlots: boolean;
    showVehiclesDuringActiveRental: boolean;
    /** The older form of `dockingStationPins.vehicle`. */
    dockingStationPin: string;
    dockingStationPins?: { vehicle?: string; parking?: string };
    reserveSpot?: boolean;
    search?: boolean;
  };
  rewardStations: { active: boolean };

  map: {
    mapLogo: boolean;
    mapDefaultZoomLvl: number;
    initialLongitude: number;
    initialLatitude: number;
    /** Unused: operators send it, and no screen asks for it. */
    directionType: string;
    vehicleMinZoomLevel: number;
    vehicleMaxZoomLevel: number;
    vehicleFilterEnabled: boolean;
    /** Key of the route-planning service. */
    routeKey: string;
    mapboxToken?: string;
    useNavigateToStart: boolean;
    /** Distance in kilometres. */
    maxWalkingDistanceToShow: number;
    gpsThresholdForRouteRefreshMeters: number;
    hideUserMapLocation: boolean;
    minutesBeforeEndToShowRoute: number | null;
    search: { enabled?: boolean | null; features?: MapSearchFeature[] } | null;
    mapSearchSettings: MapSearchSettings;
    /** Unused: operators send it, and no screen asks for it. */
    customIcons: { appModeFreeFloatingIcon: string | null; appModeBookingIcon: string | null };
  };
  'map.clusterImage': { isVisible: boolean; branchImages: boolean };
  'map.mapSearchSettings'?: Partial<MapSearchSettings>;
  areas: { areas: { discount: { visible: boolean }; [area: string]: { visible?: boolean } } };
  radar: { active: boolean; radiusColor: string };
  poi: {
    /** Radius in metres. */
    showingRadius: number;
    maxAmount: number;
    fetchIntervalMs: number;
  };

  theme: { darkMode: boolean };
  'theme.splashScreen': { image: string; type: string; splashBackground: string };
  'theme.colors.main': MainColors;
  'theme.colors.main.dark': MainColors;
  'theme.colors.map': MapColors;
  'theme.colors.map.dark': MapColors;
  'theme.colors.balancehistory'?: ScreenColors;
  'theme.colors.balancehistory.dark'?: ScreenColors;
  'theme.colors.wallet'?: ScreenColors;
  'theme.colors.wallet.dark'?: ScreenColors;
  'theme.colors.packages.memberships'?: ScreenColors;
  'theme.colors.packages.memberships.dark'?: ScreenColors;
  'theme.colors.sharingModal'?: ScreenColors;
  'theme.colors.sharingModal.dark'?: ScreenColors;

  'plugins.activated': { appsFlyer: boolean; onesignal: boolean; braze: boolean };
  'plugins.onesignal': { appid: string };

  'custom.external-verification.setting'?: {
    enabled?: boolean;
    url?: string;
    enableUserDataSharing?: boolean;
    useInAppBrowser?: boolean;
  };
  idVerification?: { isProfileCompletionStep?: boolean };
}

export type SettingKey = keyof TenantSettings;

export type ProfileField =
  | 'email'
  | 'phone'
  | 'firstName'
  | 'lastName'
  | 'birthdate'
  | 'street'
  | 'city'
  | 'postcode'
  | 'houseNumber'
  | 'addressAddition'
  | 'country'
  | 'helmetSize';

export type PaymentProvider = 'STRIPE' | 'ADYEN' | 'CHECKOUT' | 'APCOPAY' | 'GENERIC_REDIRECT';
export type VehicleIdentifier = 'CODE' | 'NAME' | 'LICENSE_PLATE' | 'TYPE' | 'NAME+LICENSE_PLATE';

export const MapSearchFeature = {
  ON_DEMAND_STATIONS: 'on-demand-stations',
  MAPBOX_API: 'mapbox-api',
} as const;
export type MapSearchFeature = (typeof MapSearchFeature)[keyof typeof MapSearchFeature];

export interface MapSearchSettings {
  types: string;
  country: string[];
  limit: number;
}

export interface MenuLink {
  name?: string;
  url?: string;
  icon?: string;
  active?: boolean;
  openInWebView?: boolean;
  enableUserDataSharing?: boolean;
}
export interface MenuLinkCollection {
  name?: string;
  icon?: string;
  active?: boolean;
  links?: MenuLink[];
}
/** Moves or redraws a built-in entry of the side menu, or puts a divider between two. */
export interface MenuElement {
  element: string;
  index?: number;
  iconName?: string;
  iconColor?: string;
  display?: boolean;
  height?: number;
  color?: string;
}

export interface BookingProperties {
  /** The app mode that the map opens in. */
  default: 'FREE_FLOATING' | 'STATION_BASED';
  markerSizeBooking: number;
  markerSizeBookingNewBookingFlow: number;
  bookingVehicleTypeScreen: boolean;
  featuresDescriptionScreen?: boolean;
  infoSectionDisplayStations?: boolean;
  customLocation: boolean;
  customBookingLocation?: boolean;
  'icon.customLocation': string;
  /** How many days ahead riders can book. */
  maxDateRange: number;
  /** Distance in kilometres. */
  maxBranchDistance: number;
  aToBBookingEnabled?: boolean;
  cityBrowsingEnabled?: boolean;
  nearbyStationRadiusKm?: number;
  alternativeTimeRangeHours?: number;
  /** Minutes between two times that riders can choose. */
  timeGap?: number;
  /** Times as "HH:mm". */
  preselectedStartingTime?: string;
  preselectedEndingTime?: string;
  endDestinationEnabled?: boolean;
  endDestinationSearchField?: 'city' | 'street';
  /** Metres from the station within which a booking can be picked up; without it there is no limit. */
  startBookingMinimumDistance?: number;
}

export interface MainColors {
  primary: string;
  active: string;
  activeButton: string;
  success: string;
  danger: string;
  background: string;
}

export interface MapColors {
  businessArea: string;
  mapOverlayWarning: string;
  mapOverlayProhibited: string;
  mapOverlayDiscount: string;
  mapOverlaySurcharge: string;
  /** The end of the map style's address, behind "mapbox://styles/". */
  mapStyle: string;
  'businessArea.opacity': number;
  'mapOverlayWarning.opacity': number;
  'mapOverlayProhibited.opacity': number;
  'mapOverlayDiscount.opacity': number;
  'mapOverlaySurcharge.opacity': number;
  vehicleCircleColor: string | null;
  vehicleCircleStrokeColor: string | null;
}

/** Colours of one screen by the name of the part they paint. */
export type ScreenColors = Record<string, string | undefined>;
