import { baseApi } from './base';
import { MapboxSearchService } from './mapbox-search';
import { OnboardingService } from './onboarding';
import { ParkingReservationService } from './parking-reservation';
import { StationSearchService } from './station-search';
import { SubscriptionsService } from './subscriptions';

/** Every query cache of the app: each has its place in the store, and all are emptied at sign-out. */
export const cachedQueryServices = [
  baseApi,
  ParkingReservationService,
  StationSearchService,
  MapboxSearchService,
  SubscriptionsService,
  OnboardingService,
] as const;

export * from './base';
export * from './branches';
export * from './cache-tags';
export * from './categories';
export * from './groups';
export * from './mapbox-search';
export * from './onboarding';
export * from './parking-reservation';
export * from './pricing';
export * from './rentals';
export * from './requirement-codes';
export * from './smart-stations';
export * from './station-search';
export * from './subscriptions';
export * from './terms';
export * from './vehicles';
