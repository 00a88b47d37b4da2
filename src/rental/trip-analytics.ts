import { call, select } from 'typed-redux-saga';
import { selectTenantFeatures } from '#/backend/auth/selectors';
import { isFeatureEnabled, TenantFeatures } from '#/backend/features';
import { VehicleService } from '#/backend/queries/vehicles';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { secondsElapsed, type Time } from '#/foundation/dates/time-spans';
import type { Rental, Vehicle, VehicleCategory } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { findInsurance, selectInsurance } from './insurance';
import { selectSelectedVehicle, selectVehicleCategories } from './selectors';

export function* trackTripStarted$(vehicleCategoryId?: number) {
  const categories = yield* select(selectVehicleCategories);
  analytics.track(AnalyticsEvent.TripStarted, {
    vehicleCategoryId,
    vehicleCategoryName: getVehicleCategoryName(categories, vehicleCategoryId),
  });
}

/**
 * Reports the answer to the question about insurance. Insured riders, and vehicles without insurance, don't count:
 * nobody was asked.
 */
export function* trackInsurancePromptAnswered$({
  vehicleId,
  decision,
  viaQrAlert,
}: {
  vehicleId?: number;
  decision: boolean;
  viaQrAlert: boolean;
}) {
  const { insurancePrompt } = yield* select(({ auth }: RootState) => auth.settings['additions.insurance']);
  const isInsured = yield* select(selectInsurance);
  if (!insurancePrompt || isInsured || !(yield* call(findInsurance, { vehicleId }))) return;

  const features = yield* select(selectTenantFeatures);
  const isNewSheet = yield* call(isFeatureEnabled, TenantFeatures.NEW_VEHICLE_SHEET_UI, features);
  const ui = getVehicleSheetVariant(isNewSheet);
  const promptSurface = viaQrAlert || ui === 'legacy' ? 'alert' : 'sheet_toggle';
  analytics.track(AnalyticsEvent.InsurancePromptAnswered, { decision, promptSurface, ui });
}

/** The vehicle that is about to be held, as far as the app knows it. */
export function* selectHoldVehicle$(vehicleId?: number) {
  const selected = yield* select(selectSelectedVehicle);
  if (selected.id && selected.id === vehicleId) return selected as Vehicle;
  if (!vehicleId) return { id: vehicleId } as unknown as Vehicle;
  const { data } = yield* select(VehicleService.endpoints.getSelectedVehicle.select({ vehicleId }));
  return data ?? ({ id: vehicleId } as Vehicle);
}

/** For analytics: which generation of the vehicle sheets the rider sees. */
export const getVehicleSheetVariant = (isNewSheet: boolean) => (isNewSheet ? 'sheet' : 'legacy');

export function getVehicleCategoryName(categories: readonly VehicleCategory[], categoryId?: number) {
  const category = categories.find(({ id }) => id === categoryId);
  return category?.appProperties?.name ?? category?.name;
}

export const buildHoldParams = (
  vehicle: Partial<Vehicle> | undefined,
  categories: readonly VehicleCategory[],
) => ({
  vehicleId: vehicle?.id,
  vehicleCategoryId: vehicle?.categoryId,
  vehicleCategoryName: getVehicleCategoryName(categories, vehicle?.categoryId),
});

export const buildHoldEndedParams = (rental: Rental, categories: readonly VehicleCategory[], end?: Time) => ({
  ...buildHoldParams(rental.vehicle, categories),
  ...(rental.startTime && { holdDurationSeconds: secondsElapsed(rental.startTime, end) }),
});
