/*
 * Tells whether the active reservation can be extended, and opens the sheet for doing so.
 */
import { Settings, useSettings } from '#/components/settings';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useActiveReservation, useSheetNavigation } from '#/map/sheets';

/** Lets riders hold a vehicle longer, where the operator sells that. */
export function useExtendReservation() {
  const { hasSetting } = useSettings();
  const { reservation } = useActiveReservation();
  const { navigate } = useSheetNavigation();
  const { track } = useAnalytics();
  // The setting alone isn't enough: the reservation's own pricing has to carry extension prices
  // too, so without a reservation this is false.
  const canExtend =
    hasSetting(Settings.RESERVATION_EXTENSION, (setting) => setting?.active) &&
    Boolean(reservation?.pricingOption?.pricingDetails?.onDemandExtendedReservationPricingDetails);

  // Checks for itself, so that a caller who ignores `canExtend` neither tracks a tap nor opens a
  // sheet that has no prices to show.
  const extend = () => {
    if (!canExtend) return;
    track(AnalyticsEvent.ReservationExtendTapped, { rentalId: reservation?.id });
    navigate('ExtendReservation');
  };
  return { canExtend, extend };
}
