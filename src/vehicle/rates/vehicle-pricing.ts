import { skipToken } from '@reduxjs/toolkit/query';
import { ownOf, useGetPricingOptionsQuery, useSelectedVehicle } from '#/backend/queries';
import { useGenerateVehicleSheetPriceString } from '#/components/pricing';
import { percentOf } from '#/foundation/texts/prices';
import { useActiveRental, useActiveReservation, useSheetRouteParams } from '#/map/sheets';

/** The rates of a vehicle, and the one that the next ride is billed by. A hold keeps the rate it was made with. */
export function useVehiclePricing(vehicleId?: number) {
  const { data: pricingOptions, ...query } = useGetPricingOptionsQuery(
    vehicleId == null ? skipToken : { vehicleId },
    { selectFromResult: ownOf },
  );
  const writePrice = useGenerateVehicleSheetPriceString();
  const { activeRental } = useActiveRental(useSheetRouteParams('ActiveRental').rentalId);
  const { reservation, isActiveReservation, isReservationForSelectedVehicle, isReservationEmptyOrCanceled } =
    useActiveReservation(vehicleId);
  const isHeld = isActiveReservation && isReservationForSelectedVehicle;
  const { data: vehicle } = useSelectedVehicle(vehicleId);
  const selectedOption = (isHeld && reservation?.pricingOption) || vehicle?.pricingOption;
  // The rates may be there before the vehicle tells which of them is in force.
  const isComplete = pricingOptions && (!vehicle || vehicle.pricingOptions);
  return {
    ...query,
    isLoading: vehicleId != null && !isComplete && !query.isError,
    pricingOptions,
    selectedOption,
    priceText: writePrice(selectedOption),
    canChangePricing: !activeRental && (pricingOptions?.length ?? 0) > 1 && isReservationEmptyOrCanceled,
  };
}

interface Discount {
  discountPercentage?: number;
  discountValue?: number;
}

/** What the operator takes off a ride on this vehicle, in percent or as an amount. */
export function useVehicleDiscount(vehicleId?: number) {
  const { pricing } = useSelectedVehicle(vehicleId).data ?? {};
  const { discountPercentage: fraction, discountValue } = (pricing?.discount ?? {}) as Discount;
  const discountPercentage = fraction ? String(Math.round(percentOf(fraction))) : undefined;
  return { discountPercentage, discountValue };
}
