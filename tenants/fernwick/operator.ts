/*
 * Describes one operator as a plain object: its identity, features, texts of its own and settings.
 * What the app's build also contains is taken from the build settings beside it, so that the two
 * agree; the rest is written out here. The settings are grouped in sections, and a section's name
 * with dots, such as 'payment.methods', is a single key and not a path: the wallet reads its
 * provider with exactly that string. Light and dark colours are separate sections too, so a colour
 * changed in one has to be changed in the other by hand.
 */
import type { TenantPlan } from '../../sandbox/tenants/tenant';
import build from './tenant';

/**
 * These values run through the whole object. The slug "fernwick" makes up the domain and the
 * address for support. The primary colour #0E7C66 fills primary, active, activeButton and the
 * map's business area by day, and #12A386 fills the same four by night. From extra come the
 * directory id, the production flag and the link that opens the app. The code, the currency and
 * the names of the map styles are literals: "fernwick/light" doesn't follow a changed slug, so
 * whoever copies this folder has to look at them separately.
 */
const { name, slug, colors, extra } = build;

/**
 * What this operator's backend tells the app: colours, settings, texts, prices. The local operator plays it, and so
 * shows what the real one has to send. The control page lists all settings with their built-in values.
 */
const operator: TenantPlan = {
  uuid: extra.tenant,
  code: '2040',
  name,
  domain: `${slug}.example`,
  production: extra.production,
  currency: 'EUR',
  worthOfEuro: 1,
  appLink: extra.deepLinkUrl,
  features: ['new-vehicle-sheet-ui', 'on-demand:nearby-vehicles', 'booking:mobile-flow-v2'],
  texts: {
    en: {
      'Referral.shareCode': 'Share your code with friends: you both get €10.',
    },
  },
  rules: {},
  settings: {
    minimumRequiredAppVersion: {
      androidVersion: '1.0.0',
      playStoreLink: 'operator:/pages/store',
      updateMessage: 'Please update the app: this version no longer works with our vehicles.',
    },
    'app.main': { name, initialCountryPhone: 'at', websiteReferral: 'operator:/pages/referral' },
    theme: { darkMode: false },
    'theme.colors.main': {
      primary: colors.primary,
      active: colors.primary,
      activeButton: colors.primary,
      success: '#17803D',
      danger: '#C62828',
      background: '#FAFBFC',
    },
    'theme.colors.main.dark': {
      primary: colors.night,
      active: colors.night,
      activeButton: colors.night,
      success: '#35C978',
      danger: '#FF7A70',
      background: '#121517',
    },
    'theme.colors.map': { businessArea: colors.primary, mapStyle: 'fernwick/light' },
    'theme.colors.map.dark': { businessArea: colors.night, mapStyle: 'fernwick/dark' },
    logins: {
      email: true,
      phone: true,
      emailOTP: false,
      socialLogins: { active: true, google: true, facebook: true },
    },
    'plugins.auth.google': { clientId: 'local' },
    'user.accounts': {
      subscriptions: { active: true, allowImmediateSwitch: true },
      businessAccounts: { active: true, showInWallet: true },
    },
    'user.requiredFields': {
      profile: {
        email: { visible: true, required: true },
        phone: { visible: true, required: true },
        firstName: { visible: true, required: true },
        lastName: { visible: true, required: true },
        birthdate: { visible: true, required: false },
        street: { visible: true, required: false },
        houseNumber: { visible: true, required: false },
        postcode: { visible: true, required: false },
        city: { visible: true, required: false },
        country: { visible: true, required: false },
      },
    },
    'user.newsletter.options': {
      receiveNews: { enabled: true, selected: false },
      receiveOffers: { enabled: true, selected: false },
    },
    'support.methods': {
      email: `help@${slug}.example`,
      phone: '+431234567',
      faqUrl: 'operator:/pages/faq',
    },
    navigation: {
      faq: true,
      rides: true,
      wallet: true,
      packages: true,
      ridePasses: true,
      referral: true,
      tutorial: true,
      promotions: true,
      user_stats: true,
      membershipCard: true,
      custom_links: [
        {
          name: 'Business portal',
          url: 'operator:/pages/portal',
          active: true,
          openInWebView: true,
          enableUserDataSharing: true,
        },
      ],
    },
    map: {
      mapLogo: true,
      vehicleFilterEnabled: true,
      routeKey: 'local',
      mapboxToken: 'local',
      useNavigateToStart: true,
      search: { enabled: true, features: ['on-demand-stations', 'mapbox-api'] },
    },
    rental: {
      dockingStations: true,
      displayRentalPrice: true,
      displayActiveRentalEstimatedPrice: true,
      cancelReservationConfirmation: true,
      cancelReservationFeedback: true,
      endRentalConfirmation: true,
    },
    dockingStations: {
      manualVehicleSelection: true,
      dockingStationPins: true,
      displayAvailableSlots: true,
      reserveSpot: true,
    },
    booking: {
      booking: true,
      freeFloating: true,
      showGrossPrice: true,
      reason: { businessUser: 'optional' },
      properties: {
        default: 'FREE_FLOATING',
        aToBBookingEnabled: true,
        cityBrowsingEnabled: true,
        timeGap: 15,
        maxDateRange: 14,
        preselectedStartingTime: '09:00',
        preselectedEndingTime: '18:00',
        nearbyStationRadiusKm: 10,
        alternativeTimeRangeHours: 3,
      },
    },
    radar: { active: true },
    rewardStations: { active: true },
    'reservation.extension': { active: true, extensionTime: 30 },
    'additions.insurance': { active: true, insurancePrompt: true },
    wallet: { showPackages: true },
    'payment.methods': {
      provider: 'STRIPE',
      paypal: true,
      sofort: true,
      ideal: true,
      applePay: true,
      obligatory: false,
      website: 'operator:/pages/card-saved',
    },
    'payment.applepay': {
      merchantIdentifier: 'merchant.app.local',
      supportedNetworks: ['visa', 'MasterCard'],
      paymentRequestCountryCode: 'at',
    },
    vehicles: { identifier: 'NAME' },
    'custom.external-verification.setting': {
      enabled: false,
      url: 'operator:/pages/external-verification',
      enableUserDataSharing: true,
    },
  },
};

/**
 * Several settings above show directly in the wallet screen. As navigation.wallet is true, the
 * payment methods are drawn under the rows. As navigation.packages is true, packages are offered:
 * by the balance tile's button, or by a row of their own once wallet.hideBalance is set. The
 * annotation with TenantPlan lets the type checker compare the object with what the local operator
 * expects.
 */
export default operator;
