import { center } from '../town/ground';
import type { TenantPlan } from './tenant';

const [initialLongitude, initialLatitude] = center;

/** An operator that is still being set up: the older sheets and booking dialog, stations first, dark. */
export const larkfield: TenantPlan = {
  uuid: 'c2b8f1de-5a64-4e0b-8d3f-90a7e6d41c55',
  code: '1107',
  name: 'Larkfield',
  production: false,
  currency: 'GBP',
  appLink: 'https://go.larkfield.example/app/',
  features: [],
  rules: {
    verifyEmail: false,
    onboarding: [
      { type: 'terms_and_conditions', skippable: false },
      { type: 'profile_name', skippable: false },
      { type: 'payment_add', skippable: true },
    ],
  },
  settings: {
    'theme.colors.map': { mapStyle: 'fernwick/light' },
    'theme.colors.map.dark': { mapStyle: 'fernwick/dark' },
    'app.main': { name: 'Larkfield', initialCountryPhone: 'gb', dateFormat: 'DD/MM/YYYY' },
    theme: { darkMode: true },
    'theme.colors.main.dark': {
      primary: '#3D5AFE',
      active: '#FF8F00',
      activeButton: '#3D5AFE',
      success: '#43A047',
      danger: '#E53935',
      background: '#12161F',
    },
    logins: { email: false, phone: false, emailOTP: true, emailOTPTerms: true },
    'user.requiredFields': {
      profile: {
        email: { visible: true, required: true },
        firstName: { visible: true, required: true },
        lastName: { visible: true, required: true },
      },
    },
    navigation: { rides: true, wallet: true, tutorial: true, veriff: true },
    map: {
      initialLatitude,
      initialLongitude,
      mapLogo: false,
      vehicleFilterEnabled: true,
      routeKey: 'local',
      mapboxToken: 'local',
      useNavigateToStart: true,
      search: { enabled: true, features: ['on-demand-stations', 'mapbox-api'] },
    },
    rental: {
      qr: true,
      qrUnlock: true,
      dockingStations: true,
      displayRentalPrice: true,
      displayRentalRequirements: true,
      cancelReservationConfirmation: true,
      cancelReservationFeedback: true,
      takePhotoAfterRental: false,
      showAdditionsScreen: true,
    },
    dockingStations: {
      manualVehicleSelection: false,
      displayAvailableSlots: true,
      showVehiclesDuringActiveRental: true,
      reserveSpot: true,
    },
    radar: { active: true },
    rewardStations: { active: true },
    'reservation.extension': { active: true, extensionTime: 15 },
    booking: {
      booking: true,
      freeFloating: true,
      showGrossPrice: true,
      properties: {
        default: 'STATION_BASED',
        maxDateRange: 30,
        featuresDescriptionScreen: true,
        customBookingLocation: true,
        markerSizeBooking: 0.5,
        preselectedStartingTime: '09:00',
        preselectedEndingTime: '18:00',
      },
    },
    'payment.methods': { provider: 'GENERIC_REDIRECT', obligatory: true },
    currency: { showCode: true },
    'support.methods': { email: 'help@larkfield.example' },
  },
};
