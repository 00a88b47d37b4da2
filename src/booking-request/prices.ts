import { skipToken } from '@reduxjs/toolkit/query';
import { useMemo } from 'react';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { additionCodesOf, type BookingRequestDraft } from './draft';
import { type BookingPrice, type BookingPriceArgs, useRequestBookingEstimatedPricingQuery } from './service';
import { useBookingRequest } from './state';

/**
 * The price with or without VAT, as the operator wishes. Where that one is missing, the other is used and marked
 * as such.
 */
export function resolvePriceWithVat(showGrossPrice: boolean, gross?: number, net?: number) {
  const price = showGrossPrice ? (gross ?? net) : (net ?? gross);
  return { price, isGrossPrice: gross != null && (showGrossPrice || net == null) };
}

/** "€12.50". The prices of vehicles go without decimals where they have none, those that are added up never. */
export const writePrice = (amount?: number | null, currency?: string | null, decimals = 2) =>
  stringsWithPrices('Bookings.price', currency, { price: amount }, {}, decimals);

/**
 * The question to the price calculator for the draft as it stands. All who show a price of it share this question.
 */
export function priceArgsOf(draft: BookingRequestDraft): BookingPriceArgs | undefined {
  const { branchId, startTime, endTime, vehicleCategory, userGroupCode, bookingId } = draft;
  if (!branchId || !startTime || !endTime || !vehicleCategory?.id) return undefined;
  return {
    branchId,
    startTime: startTime.toISOString(),
    endTime: endTime.toISOString(),
    vehicleCategoryId: vehicleCategory.id,
    additions: additionCodesOf(draft),
    ...(userGroupCode && { userGroupCode }),
    ...(bookingId && { bookingId: String(bookingId) }),
  };
}

/** What is paid for and no longer on offer: it came with the booking, and only its price tells of it. */
export const unlistedAdditionsOf = (
  { pendingAdditionCodes = [] }: BookingRequestDraft,
  price?: BookingPrice,
) => (price?.additions ?? []).filter(({ code, price }) => price && pendingAdditionCodes.includes(code));

/** The calculator's whole answer, for those who show its parts. */
export function useDraftPriceQuery() {
  const { state } = useBookingRequest();
  const args = useMemo(() => priceArgsOf(state), [state]);
  return useRequestBookingEstimatedPricingQuery(args ?? skipToken);
}

export function useCurrentBookingPrice() {
  const { data, isFetching } = useDraftPriceQuery();
  return {
    newGrossPrice: data?.grossPrice,
    newNetPrice: data?.netPrice,
    currency: data?.currency,
    isFetching,
  };
}

/** What the booking cost before it is changed. */
export function useOriginalBookingPrice() {
  const { originalPricingArgs, bookingId } = useBookingRequest().state;
  const args = useMemo(
    () =>
      originalPricingArgs && { ...originalPricingArgs, ...(bookingId && { bookingId: String(bookingId) }) },
    [originalPricingArgs, bookingId],
  );
  const { data, isFetching } = useRequestBookingEstimatedPricingQuery(args ?? skipToken);
  return {
    hasOriginal: Boolean(originalPricingArgs),
    oldGrossPrice: data?.grossPrice,
    oldNetPrice: data?.netPrice,
    currency: data?.currency,
    isFetching,
  };
}
