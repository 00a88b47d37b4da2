import { useCallback, useSyncExternalStore } from 'react';
import { selectTenantFeatures } from '#/backend/auth/selectors';
import { ExperimentService } from '#/backend/experiments';
import {
  type FeatureKey,
  getBookingFlowVariant,
  isAmplitudeEnabled,
  isFeatureEnabled,
  TenantFeatures,
} from '#/backend/features';
import { ConsentService, type Destination } from '#/foundation/analytics/consent';
import { useAppSelector } from '#/foundation/store';

interface Options {
  /** False where asking shows the rider nothing of the feature. */
  trackExposure?: boolean;
}

function subscribe(listener: () => void) {
  const stops = [ExperimentService.subscribe(listener), ConsentService.subscribe(listener)];
  return () => {
    for (const stop of stops) stop();
  };
}

/**
 * Whether the rider has a feature. Follows the operator's list, the experiments and the rider's consent while
 * the screen is open.
 */
export function useFeatureEnabled(featureKey: FeatureKey, { trackExposure = true }: Options = {}) {
  const features = useAppSelector(selectTenantFeatures);
  const read = useCallback(
    () => isFeatureEnabled(featureKey, features, { trackExposure }),
    [featureKey, features, trackExposure],
  );
  return useSyncExternalStore(subscribe, read);
}

/** Whether the current sheets lie over the map, or the older ones. */
export const useNewVehicleSheetUiEnabled = () => useFeatureEnabled(TenantFeatures.NEW_VEHICLE_SHEET_UI);

export const useBookingFlow = (options?: Options) =>
  getBookingFlowVariant(useFeatureEnabled(TenantFeatures.NEW_BOOKING_FLOW, options));

/** Whether the rider allows this service to hear of them; follows their decisions. */
export const useConsentAllowed = (service: Destination) =>
  useSyncExternalStore(ConsentService.subscribe, () => ConsentService.isAllowed(service));

/** Whether the operator hears what riders do in the app. */
export function useAmplitudeEnabled() {
  const isAllowed = useConsentAllowed('amplitude');
  const isEnabled = useAppSelector((state) => isAmplitudeEnabled(selectTenantFeatures(state)));
  return isAllowed && isEnabled;
}
