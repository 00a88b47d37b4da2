/*
 * Turns a vehicle id into the text of its default price and a function that opens the details of
 * that same price, or into undefined when there is nothing to show.
 */
import { skipToken } from '@reduxjs/toolkit/query';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { useGetPricingOptionsQuery } from '#/backend/queries';
import { RootRoute } from '#/backend/routes';
import { useGenerateVehicleSheetPriceString } from '#/components/pricing';
import { NavigationService } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';

/** What a vehicle that waits for its start will cost, where the operator shows that. */
export function useWaitingVehiclePrice(vehicleId: number) {
  const isShown = useAppSelector((state) => Boolean(selectRentalSettings(state)?.displayRentalPrice));
  // While the operator hides prices, skipToken keeps the request from being sent. currentData,
  // unlike data, is empty while another vehicle's options load, so a row can't show the previous
  // price.
  const { currentData: options } = useGetPricingOptionsQuery(isShown ? { vehicleId } : skipToken);
  const generatePrice = useGenerateVehicleSheetPriceString();
  const pricing = isShown && options?.find(({ defaultForCategoryAndBranch }) => defaultForCategoryAndBranch);
  if (!pricing) return;
  return {
    priceText: generatePrice(pricing),
    openDetails: () => NavigationService.navigate(RootRoute.PricingDetailsNewVehicleSheet, { pricing }),
  };
}
