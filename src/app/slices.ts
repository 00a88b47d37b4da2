import { combineReducers, type Reducer } from '@reduxjs/toolkit';
import { authReducer } from '#/backend/auth/reducer';
import { openChangesReducer } from '#/backend/changes';
import { credentialsReducer } from '#/backend/credentials';
import { pushTokenReducer } from '#/backend/push-token';
import {
  baseApi,
  MapboxSearchService,
  OnboardingService,
  ParkingReservationService,
  StationSearchService,
  SubscriptionsService,
} from '#/backend/queries';
import { tutorialsReducer } from '#/backend/tutorials';
import { dockingReducer } from '#/bookings/docking-stations';
import { bookingsReducer } from '#/bookings/state';
import { theming } from '#/design/theming/state';
import { homeReducer } from '#/foundation/state/home';
import { netInfoReducer } from '#/foundation/state/net-info';
import { termsRefusalReducer } from '#/foundation/state/terms-refusal';
import type { RootState } from '#/foundation/store';
import { groupRideReducer } from '#/group-ride/state';
import { externalVerificationReducer } from '#/onboarding/verification/external';
import { idVerificationReducer } from '#/onboarding/verification/identity';
import { verificationReducers } from '#/onboarding/verification/state';
import { openPurchasesReducer } from '#/payment/buying/open-purchases';
import { packagesReducer } from '#/payment/products/packages';
import { voucherReducer } from '#/payment/products/vouchers';
import { paymentReducer } from '#/payment/state';
import { businessReducer } from '#/profile/business/state';
import { mapReducer } from '#/rental/reducer';
import { afterRideReducers } from '#/rental-end/after-ride';
import { damageReducer } from '#/rental-end/damage';

/** Every slice that declares a member of the state has its line here: the compiler names a forgotten one. */
export const slices: { [name in keyof RootState]: Reducer<RootState[name]> } = {
  auth: authReducer,
  credentials: credentialsReducer,
  map: mapReducer,
  payment: paymentReducer,
  verification: combineReducers({ ...verificationReducers, ...afterRideReducers }),
  bookings: bookingsReducer,
  voucher: voucherReducer,
  packages: packagesReducer,
  openPurchases: openPurchasesReducer,
  openChanges: openChangesReducer,
  damage: damageReducer,
  oneSignal: pushTokenReducer,
  business: businessReducer,
  netInfo: netInfoReducer,
  docking: dockingReducer,
  tutorials: tutorialsReducer,
  customExternalVerification: externalVerificationReducer,
  idVerification: idVerificationReducer,
  theming: theming.reducer,
  home: homeReducer,
  termsRefusal: termsRefusalReducer,
  groupRide: groupRideReducer,
  api: baseApi.reducer,
  parkingReservation: ParkingReservationService.reducer,
  stationSearch: StationSearchService.reducer,
  mapboxSearch: MapboxSearchService.reducer,
  subscriptions: SubscriptionsService.reducer,
  onboarding: OnboardingService.reducer,
};
