/*
 * Builds a complete set of tenant settings from three values of the build. The app ids go into the
 * two store links, and `home` serves both as the referral address and as the payment's return
 * value. A key with dots, such as `theme.colors.main`, is one flat name and not a path into nested
 * records. The colours and profile fields come from helpers further down, called anew for each
 * group, so light and dark themes share no record. The only import is of types and vanishes at
 * runtime.
 */
import type { MainColors, MapColors, ProfileField, TenantSettings } from './tenant-settings';

/** What the built-in settings say of the build itself. */
interface Build {
  /** The app's id in the stores, Apple's and Google's. */
  appStoreId?: string;
  /**
   * Goes unencoded into the `id` parameter of the Play Store link, so `com.example.app` becomes
   * `id=com.example.app`. Unlike `appStoreId` it has no fallback, and each caller must supply it.
   */
  applicationId: string;
  /** The operator's own address. */
  home: string;
}

/**
 * The built-in settings, as new records at every call: the store must never share them with anybody. They import nothing,
 * as the local operator shows them, too.
 */
export const builtInSettings = ({ appStoreId = '', applicationId, home }: Build): TenantSettings => ({
  minimumRequiredAppVersion: {
    build: 81,
    version: '1.0.0',
    appStoreLink: `https://apps.apple.com/app/id${appStoreId}`,
    playStoreLink: `https://play.google.com/store/apps/details?id=${applicationId}`,
    updateMessage:
      'A new obligatory version of the app was released. Please update the app to continue using our service. Thank you!',
  },
  'app.main': {
    name: 'Orvanti',
    initialCountryPhone: 'at',
    countryInit: '',
    // Friends are invited to the operator's own address.
    websiteReferral: home,
    tcBranchId: 2,
    mainBranchId: 2,
    localeTTL: 60,
    dateFormat: 'YYYY-MM-DD',
  },
  'screens.login': { welcomeText: true, welcomeImage: 'logoShort' },
  'network.handling': { additionalNetworkHandling: true, requestTimeout: 0 },
  stagings: { stagings: [] },
  currency: { showCode: false },

  navigation: {
    faq: false,
    rides: false,
    veriff: false,
    wallet: false,
    packages: false,
    referral: false,
    tutorial: false,
    promotions: false,
    user_stats: false,
    custom_links: [],
    custom_link_collections: [],
    verification: false,
    manualVerification: false,
    manualDrivingLicenseVerification: false,
  },
  drawer: { navigationElements: [], userStatsElements: [] },
  logins: {
    active: true,
    emailOTP: false,
    emailOTPTerms: false,
    email: true,
    phone: true,
    socialLogins: { active: false, apple: true, google: true, facebook: true },
  },
  'plugins.auth.google': { clientId: '' },
  'user.accounts': {
    subscriptions: { active: false, allowImmediateSwitch: true },
    businessAccounts: { active: false, showInWallet: false },
  },
  'user.requiredFields': { profile: hiddenProfileFields() },
  'user.feedback': { tags: ["Won't start"] },
  'user.newsletter.options': {},
  'support.methods': { email: '', phone: '', telegram: '', whatsapp: '', messenger: '', faqUrl: '' },

  'payment.methods': {
    ideal: false,
    sofort: false,
    provider: 'STRIPE',
    obligatory: false,
    website_success: home,
    paypal: false,
    asyncPaymentMinutesToProcess: 10,
    generic_push: false,
    genericPushIcon: null,
    allow_package_buy_with_stored_cc: true,
  },
  packages: {
    packagesBranchId: 2,
    promotionBranchId: 2,
    signupFeePaymentSources: ['ASYNC', 'CREDIT_CARD'],
    signupPromotion: false,
  },
  wallet: { hideBalance: false, showPackages: false },
  'additions.insurance': { active: false, insuranceButtonWidth: null, insurancePrompt: false },

  rental: {
    displayParkingInfo: false,
    takePhotoAfterRental: true,
    startPointNavigation: false,
    qr: true,
    qrUnlock: false,
    forceGPS: false,
    minYears: 18,
    qrVehicleIcon: 'scooter',
    showAdditionsScreen: false,
    endRentalConfirmation: false,
    showDamageReport: true,
    cancelReservationConfirmation: false,
    cancelReservationFeedback: false,
    cancelReservationFeedbackMaxDistance: 500,
    displayRentalRequirements: false,
    rentalsWithEndStations: { vehicleTypes: [], minDistanceEndStation: 20000 },
    vehicleTypesWithCharging: [],
    useCustomParkAndDriveIcons: false,
    fetchVehiclesTimeIntervalMilliseconds: 30000,
    displayRentalPrice: true,
    displayActiveRentalEstimatedPrice: false,
    parkingReport: false,
  },
  'reservation.extension': { active: false, extensionTime: 30 },
  'qr.code': { numberOfDigits: 4, keyboardType: 'default' },
  vehicles: { identifier: '', damageReport: { showRedDots: true } },
  tutorial: { mandatory: false, showOnStartup: false },

  booking: {
    booking: false,
    freeFloating: true,
    showGrossPrice: false,
    showBookingTutorial: false,
    reason: { businessUser: 'disabled' },
    properties: {
      default: 'FREE_FLOATING',
      markerSizeBooking: 1,
      markerSizeBookingNewBookingFlow: 0.5,
      bookingVehicleTypeScreen: true,
      customLocation: false,
      'icon.customLocation': 'selectPin',
      maxDateRange: 14,
      maxBranchDistance: 20,
    },
  },
  dockingStations: {
    manualVehicleSelection: false,
    displayAvailableSlots: false,
    showVehiclesDuringActiveRental: false,
    dockingStationPin: 'bike',
  },
  rewardStations: { active: false },

  map: {
    mapLogo: true,
    mapDefaultZoomLvl: 16,
    initialLongitude: 16.3701653,
    initialLatitude: 48.2067034,
    directionType: 'mapbox/walking',
    vehicleMinZoomLevel: 9,
    vehicleMaxZoomLevel: 14,
    vehicleFilterEnabled: false,
    routeKey: '',
    useNavigateToStart: false,
    maxWalkingDistanceToShow: 2,
    gpsThresholdForRouteRefreshMeters: 3,
    hideUserMapLocation: false,
    minutesBeforeEndToShowRoute: null,
    search: { enabled: false, features: [] },
    mapSearchSettings: { types: 'region,postcode,locality,place,address,poi', country: [], limit: 10 },
    customIcons: { appModeFreeFloatingIcon: null, appModeBookingIcon: null },
  },
  'map.clusterImage': { isVisible: true, branchImages: true },
  areas: { areas: { discount: { visible: true } } },
  radar: { active: false, radiusColor: '#4DDCFB' },
  poi: { showingRadius: 1000, maxAmount: 100, fetchIntervalMs: 30000 },

  theme: { darkMode: false },
  'theme.splashScreen': {
    image: 'logoLight',
    type: 'SPLASH_DEFAULT_BACKGROUND',
    splashBackground: '#0B1B2A',
  },
  'theme.colors.main': mainColors({ primary: '#0B1B2A', active: '#4DDCFB' }),
  'theme.colors.main.dark': mainColors({ primary: '#CC8816', active: '#FFAA1B' }),
  'theme.colors.map': mapColors(),
  'theme.colors.map.dark': mapColors(),

  'plugins.activated': { appsFlyer: false, onesignal: false, braze: false },
  'plugins.onesignal': { appid: '' },
});

/**
 * Completes the two colours in which the themes differ with four that they share. A change to
 * `background` or `activeButton` here therefore reaches the light and the dark theme alike; to let
 * them differ, the colour has to move into `own`. As a constant, this helper exists only once the
 * module has been evaluated, so `builtInSettings` mustn't be called further up at the top level.
 */
const mainColors = (own: Pick<MainColors, 'primary' | 'active'>): MainColors => ({
  ...own,
  activeButton: '#0B1B2A',
  success: '#01E2B3',
  danger: '#FF0605',
  background: '#FAFBFC',
});

/**
 * The light and the dark map start with equal values but get a record each, so changing one leaves
 * the other as it was. An opacity belongs to the colour whose name stands before its dot:
 * `mapOverlayWarning.opacity` of 0.15 goes with `mapOverlayWarning`. A new overlay colour needs
 * its partner, too. The two circle colours are `null`, which means that no colour is set here, not
 * that it is black.
 */
const mapColors = (): MapColors => ({
  businessArea: '#00A4C7',
  mapOverlayWarning: '#FFAA1B',
  mapOverlayProhibited: '#FF0605',
  mapOverlayDiscount: '#01E2B3',
  mapOverlaySurcharge: '#FF8853',
  mapStyle: 'mapbox/streets-v12',
  'businessArea.opacity': 0,
  'mapOverlayWarning.opacity': 0.15,
  'mapOverlayProhibited.opacity': 0.15,
  'mapOverlayDiscount.opacity': 0.15,
  'mapOverlaySurcharge.opacity': 0.15,
  vehicleCircleColor: null,
  vehicleCircleStrokeColor: null,
});

/**
 * Turns the list of names into a record with one entry for each: `email` becomes `email: {
 * visible: false, required: false }`. By default the profile thus neither shows nor demands any of
 * them, and a tenant's settings have to switch on what they need.
 */
function hiddenProfileFields() {
  // The type rejects a misspelt name but doesn't notice a missing one. Whoever extends
  // `ProfileField` has to add the new name here as well, or its entry is `undefined` and reading
  // `visible` from it throws.
  const fields: ProfileField[] = [
    'email',
    'phone',
    'firstName',
    'lastName',
    'birthdate',
    'street',
    'city',
    'postcode',
    'houseNumber',
    'addressAddition',
    'country',
    'helmetSize',
  ];
  // The callback makes a new object for each field, so switching on `phone` can't switch on
  // `email` with it. `Object.fromEntries` knows its keys only as strings, hence the cast, which
  // also keeps the compiler from checking that the record is complete.
  return Object.fromEntries(
    fields.map((field) => [field, { visible: false, required: false }]),
  ) as TenantSettings['user.requiredFields']['profile'];
}
