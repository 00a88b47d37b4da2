import { selectBooking } from '#/backend/auth/selectors';
import type { Voucher } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { getFixedPrice, percentOf } from '#/foundation/texts/prices';
import { strings, type TextKey } from '#/foundation/texts/translations';

const isNumber = (value: unknown): value is number => typeof value === 'number';

interface Worth {
  value: string;
  description?: TextKey;
  /** False for credit and minutes, which are used up whatever the number of trips. */
  countsTrips: boolean;
}

/** What a voucher is worth. Operators show their prices with or without tax. */
export function worthOf(voucher: Voucher, showsGross: boolean): Worth {
  const { currency, discount, rentalRebate, rentalRebateNet, remainingFreeMinutes } = voucher;
  const { remainingValueGross, remainingValueNet } = voucher;
  const price = (gross: number, net: number) => getFixedPrice(showsGross ? gross : net, currency);
  if (isNumber(remainingFreeMinutes)) {
    const value = String(remainingFreeMinutes);
    return { value, description: 'Voucherable.minutesRemaining', countsTrips: false };
  }
  if (rentalRebate && rentalRebateNet) {
    const value = price(rentalRebate, rentalRebateNet);
    return { value, description: 'Voucherable.offEachTrip', countsTrips: true };
  }
  if (isNumber(remainingValueGross) && isNumber(remainingValueNet)) {
    const value = price(remainingValueGross, remainingValueNet);
    return { value, description: 'Voucherable.remaining', countsTrips: false };
  }
  if (discount) {
    const value = `${percentOf(discount)}%`;
    return { value, description: 'Voucherable.discount', countsTrips: true };
  }
  return { value: '', countsTrips: true };
}

/** "3/5 trips, €2.50 off each trip". */
export function benefitOf(voucher: Voucher, showsGross: boolean) {
  const { numberOfRentals: all, remainingNumberOfRentals: left } = voucher;
  const { value, description, countsTrips } = worthOf(voucher, showsGross);
  const trips =
    countsTrips && isNumber(all) && isNumber(left) ? `${left}/${all} ${strings('Voucherable.trips')}, ` : '';
  return `${trips}${value} ${description ? strings(description) : ''}`;
}

/** What the voucher was worth at the start. */
export function grantOf(voucher: Voucher, showsGross: boolean) {
  const { currency, discount, freeMinutes, valueGross, valueNet } = voucher;
  const hasTrips = isNumber(voucher.numberOfRentals) && isNumber(voucher.remainingNumberOfRentals);
  if (hasTrips || discount) return strings('Subscriptions.discountOnEachRental');
  const initial = strings('Subscriptions.initialValueDescription');
  if (isNumber(freeMinutes)) return `${initial} ${freeMinutes} ${strings('Packages.minutes')}`;
  if (valueGross && valueNet) {
    return `${initial} ${getFixedPrice(showsGross ? valueGross : valueNet, currency)}`;
  }
  return '';
}

export const useShowsGross = () => useAppSelector((state) => Boolean(selectBooking(state)?.showGrossPrice));
