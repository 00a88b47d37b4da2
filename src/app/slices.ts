import type { Reducer } from '@reduxjs/toolkit';
import { authReducer } from '#/backend/auth/reducer';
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
import { theming } from '#/design/theming/state';
import { homeReducer } from '#/foundation/state/home';
import { netInfoReducer } from '#/foundation/state/net-info';
import { termsRefusalReducer } from '#/foundation/state/terms-refusal';
import type { RootState } from '#/foundation/store';
import { mapReducer } from '#/rental/reducer';
import { damageReducer } from '#/rental-end/damage';

/** Every slice that declares a member of the state has its line here: the compiler names a forgotten one. */
export const slices: { [name in keyof RootState]: Reducer<RootState[name]> } = {
  auth: authReducer,
  credentials: credentialsReducer,
  map: mapReducer,
  damage: damageReducer,
  oneSignal: pushTokenReducer,
  netInfo: netInfoReducer,
  docking: dockingReducer,
  tutorials: tutorialsReducer,
  theming: theming.reducer,
  home: homeReducer,
  termsRefusal: termsRefusalReducer,
  api: baseApi.reducer,
  parkingReservation: ParkingReservationService.reducer,
  stationSearch: StationSearchService.reducer,
  mapboxSearch: MapboxSearchService.reducer,
  subscriptions: SubscriptionsService.reducer,
  onboarding: OnboardingService.reducer,
};
