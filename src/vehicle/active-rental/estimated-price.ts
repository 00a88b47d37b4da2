import { useGetCurrency, useGetGrossNetPrice } from '#/components/pricing';
import { Settings, useSettings } from '#/components/settings';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental } from '#/map/sheets';

/** What the ride costs so far, as the operator calculates it. It is as fresh as the list of rides. */
export function useActiveRentalEstimatedPrice(rentalId?: number | null) {
  const { hasSetting } = useSettings();
  const { activeRental } = useActiveRental(rentalId);
  const getAmount = useGetGrossNetPrice();
  const getCurrency = useGetCurrency();
  if (!hasSetting(Settings.RENTAL, (setting) => setting.displayActiveRentalEstimatedPrice)) {
    return { showEstimatedPrice: false };
  }
  const estimate = activeRental?.estimatedPrice;
  const price = estimate
    ? `${getAmount(estimate)}${getCurrency(activeRental?.currency)}`
    : strings('Map.dash');
  return { showEstimatedPrice: true, price };
}
