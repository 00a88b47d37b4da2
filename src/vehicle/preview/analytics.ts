/*
 * Reports two events of the vehicle sheet, its opening and the blocker banner in it. Two helpers
 * turn the pricing option and the positions into event parameters. Each hook waits in an effect
 * for its data and then asks a guard of its own, made once for the module, whether this route key
 * and vehicle are new.
 */
import { useContext, useEffect } from 'react';
import { useSelectedVehicle } from '#/backend/queries';
import { useGetGrossNetPrice } from '#/components/pricing';
import { Settings, useSettings } from '#/components/settings';
import { useAnalytics } from '#/foundation/analytics';
import { bucketNearbyDistance } from '#/foundation/analytics/distance-bucket';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { distance } from '#/foundation/places/geometry';
import type { PriceAmount, PricingOption, Vehicle } from '#/foundation/records';
import { selectUserPosition } from '#/foundation/state/home';
import { useAppSelector } from '#/foundation/store';
import { SheetRouteKeyContext } from '#/map/sheets';
import { toBlockerCodes } from '#/onboarding/requirements/blocker-codes';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useVehicleRentalRequirements } from '../rental-requirements';
import { createSheetTrackingGuard } from '../tracking';

export function buildPreviewPriceParams(
  option: PricingOption | null | undefined,
  getPrice: (price?: PriceAmount | null) => number,
) {
  // A missing option or missing details end in empty objects, so the result has the same keys
  // either way, with undefined for what isn't known.
  const { currency, onDemandRentalPricingDetails: details } = option?.pricingDetails ?? {};
  // Only the first timeslot counts for the event, even if there are more.
  const { basePrice, pricePerUnitDriving, pricePerKilometer } = details?.timeslots?.[0] ?? {};
  // A missing price stays undefined and doesn't reach getPrice, so the event keeps "no price"
  // apart from a price of 0.
  const amount = (price?: PriceAmount | null) => (price ? getPrice(price) : undefined);
  // The unlock fee of the details goes first. The timeslot's base price takes its place only where
  // that fee is null or undefined.
  return {
    priceSettingId: option?.priceSettingId,
    currency,
    unlockFee: amount(details?.unlockFee ?? basePrice),
    pricePerUnit: amount(pricePerUnitDriving),
    pricePerKilometer: amount(pricePerKilometer),
    priceTimeUnit: details?.timeUnit,
  };
}

export function bucketVehicleDistance(
  user: { latitude: number; longitude: number } | null,
  vehicle?: Partial<Vehicle>,
) {
  // Longitude comes first in the pair, while the distance takes latitude first. The null checks
  // below let a 0 through, so a vehicle on the equator still gets its bucket.
  const [longitude, latitude] = vehicle?.position?.coordinates ?? [];
  if (!user || longitude == null || latitude == null) return;
  return bucketNearbyDistance(distance(user.latitude, user.longitude, latitude, longitude, 'K'));
}

const isNewOpening = createSheetTrackingGuard();

export function useTrackVehiclePreviewOpened(vehicleId?: number) {
  const routeKey = useContext(SheetRouteKeyContext);
  const { track } = useAnalytics();
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  const category = useSelectedVehicleCategory(vehicle?.categoryId);
  const getPrice = useGetGrossNetPrice();
  const user = useAppSelector(selectUserPosition);
  const { hasSetting } = useSettings();
  useEffect(() => {
    // The guard is asked last, so an opening without pricing options doesn't reach it and can
    // still be reported when they arrive. The dependencies are just the id and whether the options
    // are there: a later change of battery or position doesn't run the effect again.
    if (!vehicle?.pricingOptions || !isNewOpening(routeKey, vehicle.id)) return;
    track(AnalyticsEvent.VehiclePreviewOpened, {
      vehicleId: vehicle.id,
      categoryId: vehicle.categoryId,
      vehicleType: category?.appProperties?.type,
      batteryLevel: vehicle.stateOfCharge,
      benefit: vehicle.benefits,
      ...buildPreviewPriceParams(vehicle.pricingOption, getPrice),
      priceDisplayed: hasSetting(Settings.RENTAL, (setting) => setting.displayRentalPrice),
      distanceBucket: bucketVehicleDistance(user, vehicle),
    });
  }, [vehicle?.id, !vehicle?.pricingOptions]);
}

const isNewBanner = createSheetTrackingGuard();

export function useTrackRentalBlockerBannerViewed(vehicleId?: number) {
  const routeKey = useContext(SheetRouteKeyContext);
  const { track } = useAnalytics();
  const { requirements, displayRequirements } = useVehicleRentalRequirements();
  useEffect(() => {
    // The requirements aren't among the dependencies, so a list that changes while the banner
    // stays up sends no second event.
    if (!displayRequirements || !vehicleId || !isNewBanner(routeKey, vehicleId)) return;
    const blockerCodes = toBlockerCodes(requirements);
    track(AnalyticsEvent.RentalBlockerBannerViewed, { vehicleId, blockerCodes });
  }, [displayRequirements, vehicleId]);
}
