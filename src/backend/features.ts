import { ConsentService } from '#/foundation/analytics/consent';
import type { Variant } from '#/platform/analytics';
import { ExperimentService } from './experiments';

/** What operators switch on and off. */
export const TenantFeatures = {
  NEW_BOOKING_FLOW: 'booking:mobile-flow-v2',
  NEW_VEHICLE_SHEET_UI: 'new-vehicle-sheet-ui',
  NEARBY_VEHICLES: 'on-demand:nearby-vehicles',
  PRODUCT_INSIGHTS_AMPLITUDE: 'product-insights:amplitude',
  POI_ICON_SCALE: 'tech:poi-icon-scale',
} as const;
export type FeatureKey = (typeof TenantFeatures)[keyof typeof TenantFeatures];

type FeatureList = readonly { key: string }[];
const holds = (features: FeatureList, key: FeatureKey) => features.some((feature) => feature.key === key);

/** Whether product analytics runs. Only then do experiments decide about other features. */
export const isAmplitudeEnabled = (features: FeatureList) =>
  holds(features, TenantFeatures.PRODUCT_INSIGHTS_AMPLITUDE) && ConsentService.isAllowed('amplitude');

export const resolveFeatureEnabled = (experimentsOn: boolean, variant: Variant, inTenantList: boolean) =>
  experimentsOn && variant.key ? variant.value === 'on' : inTenantList;

/** Whether the rider has a feature. `trackExposure` is for callers that now show it. */
export function isFeatureEnabled(
  featureKey: FeatureKey,
  tenantFeatures: FeatureList,
  { trackExposure = false }: { trackExposure?: boolean } = {},
) {
  const experimentsOn = isAmplitudeEnabled(tenantFeatures);
  const read = trackExposure ? ExperimentService.variant : ExperimentService.peekVariant;
  return resolveFeatureEnabled(
    experimentsOn,
    experimentsOn ? read(featureKey) : {},
    holds(tenantFeatures, featureKey),
  );
}

/** Name of the way to book through which the rider is led. */
export const getBookingFlowVariant = (isNewFlow: boolean) => (isNewFlow ? 'new' : 'legacy');
