import { useGetGrossNetPrice } from '#/components/pricing';
import { Settings, useSettings } from '#/components/settings';
import { getFixedPrice } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental } from '#/map/sheets';

/** What the ride costs so far, as the operator calculates it. It is as fresh as the list of rides. */
export function useActiveRentalEstimatedPrice(rentalId?: number | null) {
  const { hasSetting } = useSettings();
  const { activeRental } = useActiveRental(rentalId);
  const getAmount = useGetGrossNetPrice();
  if (!hasSetting(Settings.RENTAL, (setting) => setting.displayActiveRentalEstimatedPrice)) {
    return { showEstimatedPrice: false };
  }
  const estimate = activeRental?.estimatedPrice;
  const price = estimate ? getFixedPrice(getAmount(estimate), activeRental?.currency) : strings('Map.dash');
  return { showEstimatedPrice: true, price };
}
