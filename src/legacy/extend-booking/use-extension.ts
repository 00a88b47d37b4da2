/*
 * Keeps the extension options, their prices and the rider's choice for one booking. Opening the
 * dialog resets the options and asks for the prices of those that fit; changeCustom later asks
 * again for the custom length alone. Both remember the value of the opening counter before they
 * wait and drop their result if it has moved on.
 */
import { useEffect, useRef, useState } from 'react';
import { selectShowGrossPrice } from '#/backend/auth/selectors';
import { bookingPriceCalculatorApi } from '#/backend/endpoints';
import { captureException } from '#/foundation/crash-reports';
import type { Booking } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import {
  canBeCustom,
  type ExtensionOption,
  endAfter,
  fits,
  getAddedPrice,
  STEP,
  startingOptions,
} from './options';

/** The booking that is extended. Its additions are codes or whole records. */
export type ExtendedBooking = Booking<string | { code: string }>;

/**
 * Asks for the price of the whole booking with its later end, not for that of the extension. Null
 * means that the answer held no usable number.
 */
async function askForPrice(booking: ExtendedBooking, minutes: number, showsGross: boolean) {
  const { id, branch, startTime, additions = [], vehicleCategoryId, userGroupCode } = booking;
  // The end is sent without fractions of a second: 12:30:00.000Z becomes 12:30:00Z.
  const { data } = await bookingPriceCalculatorApi({
    bookingId: id,
    branchId: branch?.id,
    startTime,
    endTime: new Date(endAfter(booking, minutes)).toISOString().replace(/\.\d+/, ''),
    additions: additions.map((addition) => (typeof addition === 'string' ? addition : addition.code)),
    vehicleCategoryId,
    userGroupCode: userGroupCode || undefined,
  });
  const { grossPrice, netPrice } = data ?? {};
  const price = showsGross && typeof grossPrice === 'number' ? grossPrice : netPrice;
  return typeof price === 'number' ? price : null;
}

/** By how much the booking can be made longer, what each way costs, and which one the rider has chosen. */
export function useExtension(booking: ExtendedBooking | null | undefined, isVisible: boolean) {
  const showsGross = useAppSelector((state) => Boolean(selectShowGrossPrice(state)));
  const [options, setOptions] = useState(startingOptions);
  const [selected, setSelected] = useState<number | null>(null);
  /** Counts how often the choice was opened: prices that come after it was closed are dropped. */
  const opening = useRef(0);
  const { grossPrice, netPrice } = booking?.price ?? {};
  // Turns null into undefined, the one form of "not known" that the price helpers take for the old
  // total.
  const previousTotal = (showsGross ? grossPrice : netPrice) ?? undefined;

  async function price(option: ExtensionOption): Promise<ExtensionOption> {
    // Serves as the result for lengths that don't fit and for failed requests, so this function
    // doesn't reject and one failure can't spoil the other prices.
    const unknown = { ...option, price: null, isLoading: false };
    if (!booking || !fits(booking, option.minutes)) return unknown;
    try {
      const whole = await askForPrice(booking, option.minutes, showsGross);
      return { ...unknown, price: getAddedPrice(whole, previousTotal) };
    } catch (error) {
      captureException(error, 'ExtendBookingContent: Error fetching price for option', {
        title: 'BookingPriceFetchError',
        fingerprint: ['booking-price-fetch'],
      });
      return unknown;
    }
  }

  const isOpen = isVisible && Boolean(booking);
  useEffect(() => {
    // Runs on closing too, so an old choice or a longer custom length doesn't survive until the
    // next opening.
    setSelected(null);
    setOptions(startingOptions);
    if (!isOpen || !booking) return;
    const own = ++opening.current;
    // Only lengths that fit get a spinner, as no price is asked for the others.
    setOptions(startingOptions.map((one) => ({ ...one, isLoading: fits(booking, one.minutes) })));
    // The prices appear together once the slowest has come. Until then the custom option counts as
    // loading, which keeps its step buttons off and its length from being overwritten here.
    Promise.all(startingOptions.map(price)).then((priced) => {
      if (own === opening.current) setOptions(priced);
    });
    // If the dialog opened with the counter at 1, closing makes it 2, and answers that still
    // belong to 1 no longer match.
    return () => {
      opening.current += 1;
    };
  }, [isOpen]);

  async function changeCustom(direction: 1 | -1) {
    const index = options.findIndex(({ custom }) => custom);
    const custom = options[index];
    const minutes = (custom?.minutes ?? 0) + direction * STEP;
    if (!booking || !custom || !canBeCustom(booking, minutes)) return;
    // Works on the latest list and finds the custom option by its flag, so other changes made
    // during the request are kept.
    const put = (option: ExtensionOption) =>
      setOptions((all) => all.map((one) => (one.custom ? option : one)));
    const own = opening.current;
    const changed = { ...custom, minutes, price: null, isLoading: true };
    // The old choice stood for another length or price, so the rider starts without one until the
    // new price is there or a row is pressed.
    setSelected(null);
    put(changed);
    const priced = await price(changed);
    if (own !== opening.current) return;
    put(priced);
    // The suggestion doesn't replace what the rider has chosen meanwhile.
    setSelected((other) => other ?? index);
  }

  return { options, selected, select: setSelected, changeCustom, previousTotal, showsGross };
}
