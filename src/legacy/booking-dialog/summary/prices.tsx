/*
 * Works out the price part of the booking summary and draws it. The draft in the store feeds the
 * price calculator, and for an edited booking the existing one is fetched too. From both,
 * priceLines makes labelled amounts, which Prices writes with currency, sign and colour, followed
 * by the distance price and the included distance if there are any. While the price is loading or
 * absent, plain replacement lines are shown.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectShowGrossPrice } from '#/backend/auth/selectors';
import { writePrice } from '#/booking-request/prices';
import { useRequestBookingGetQuery } from '#/booking-request/service';
import { Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { toFailure } from '#/foundation/failure';
import type { Booking } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { type BookingPrice, useBookingPriceCalculator } from '../queries';
import { getDistanceUnitShort } from '../vehicle-category-card';
import { additionCodesOf, branchOf } from './request';

/**
 * Keeps NaN out of the sums: undefined, null and text that isn't a number give 0, while "12.5"
 * gives 12.5.
 */
const numberOf = (value: unknown) => (Number.isFinite(Number(value)) ? Number(value) : 0);

/** What the booking cost before the change. */
function originalPriceOf(booking: Booking, isGross: boolean) {
  // The earlier price can stand in two places under different field names, gross and net on the
  // booking or priceGross and priceNet on its rental; the cast names just these.
  const { estimatedPrice, rental } = booking as {
    estimatedPrice?: { gross?: number; net?: number };
    rental?: { estimatedPrice?: { priceGross?: number; priceNet?: number } } | null;
  };
  // The booking's own estimate goes first, and the rental's is read only if that object is absent.
  // With neither, the result is 0.
  if (estimatedPrice) return numberOf(isGross ? estimatedPrice.gross : estimatedPrice.net);
  const ride = rental?.estimatedPrice;
  return numberOf(isGross ? ride?.priceGross : ride?.priceNet);
}

export interface PriceLine {
  label: string;
  amount: number;
  /**
   * Set only on the difference line, where it picks the colour and, for "more", puts a plus sign
   * in front.
   */
  tone?: 'more' | 'less';
}

/** A changed booking is compared with what it was, as soon as that is known. */
export function priceLines(price: BookingPrice, isGross: boolean, booked?: Booking): PriceLine[] {
  const total = numberOf(isGross ? price.grossPrice : price.netPrice);
  // Closes both variants below. Prices marks the total by its position, so it has to stay the last
  // element.
  const last = { label: strings('Bookings.summary.total'), amount: total };
  if (booked) {
    const original = originalPriceOf(booked, isGross);
    // A booking that cost 80 and now costs 95 gives 15 and "more"; at 70 it gives -10 and "less".
    // No change counts as "more".
    const difference = total - original;
    return [
      { label: strings('Bookings.summary.originalPrice'), amount: original },
      { label: strings('Bookings.summary.updatedPrice'), amount: total },
      {
        label: strings('Bookings.summary.priceDifference'),
        amount: difference,
        tone: difference < 0 ? 'less' : 'more',
      },
      last,
    ];
  }
  const extras = (price.additions ?? []).map((one) => ({
    label: one.name || one.code,
    amount: numberOf(one.price),
  }));
  // The total is taken to contain the additions, so the booking line is what remains: a total of
  // 120 with extras of 15 and 5 gives 100, 15, 5 and 120. The lines above the total thus add up to
  // it.
  const sum = extras.reduce((all, { amount }) => all + amount, 0);
  return [{ label: strings('Bookings.summary.bookingPrice'), amount: total - sum }, ...extras, last];
}

/**
 * Uses the same branchOf and additionCodesOf as the request that is sent, so the price is asked
 * for the same branch and additions that get booked.
 */
function usePrice() {
  const data = useAppSelector(({ map }) => map.bookingData);
  const bookingId = data.editedBooking?.id;
  const price = useBookingPriceCalculator({
    branchId: branchOf(data),
    startTime: data.startTime,
    endTime: data.endTime,
    additions: additionCodesOf(data),
    vehicleCategoryId: data.vehicle?.categoryId as number | undefined,
    bookingId,
    userGroupCode: data.userGroupCode,
  });
  // A new booking has no id; skip then holds the request back, and the 0 only fills the argument.
  // Unlike data, currentData is empty while a different id is loading, so a draft isn't compared
  // with another booking's price.
  const { currentData: booked } = useRequestBookingGetQuery(bookingId ?? 0, { skip: !bookingId });
  return { ...price, booked };
}

/** What the booking costs, line by line. */
export function Prices() {
  const isGross = useAppSelector(selectShowGrossPrice);
  const { data, loading, error, booked } = usePrice();
  const { DANGER, SUCCESS } = Colors.colors;
  const tones = { more: ink(SUCCESS), less: ink(DANGER) };
  if (loading) {
    return <Line label={strings('Bookings.summary.bookingPrice')} value={<Spinner size={24} />} />;
  }
  // Neither loading nor data: the message for the user goes first, then the error's own message,
  // then a general text. The total is written as "--" so that no amount is claimed.
  if (!data) {
    const { userMessage, errorMessage } = toFailure(error).data;
    return (
      <>
        <Line
          label={strings('Bookings.summary.bookingPrice')}
          value={userMessage || errorMessage || strings('Alert.error')}
        />
        <Line isTotal label={strings('Bookings.summary.total')} value="--" />
      </>
    );
  }
  const currency = data.currency || booked?.pricing?.currency;
  const distancePrice = data.pricing?.distancePrice;
  // A missing or zero rate or included distance leaves out its line below.
  const { rate, included } = distancePrice?.rate ?? {};
  const unit = getDistanceUnitShort(distancePrice ?? {});
  const lines = priceLines(data, isGross, booked);
  return (
    <>
      {lines.map(({ label, amount, tone }, index) => (
        <Line
          // biome-ignore lint/suspicious/noArrayIndexKey: two additions may have one name
          key={index}
          label={label}
          value={`${tone === 'more' ? '+' : ''}${writePrice(amount, currency)}`}
          color={tone && tones[tone]}
          isTotal={index === lines.length - 1}
        />
      ))}
      {rate ? (
        <Text style={[styles.rate, styles.total, { color: ink() }]}>
          {stringsWithPrices('Bookings.summaryDistancePrice', currency, { price: rate }, { unit })}
        </Text>
      ) : null}
      {included ? (
        <Text style={[styles.rate, { color: ink(Colors.colors.GRAY_700) }]}>
          {strings('Bookings.summaryIncludedDistance', { included, unit })}
        </Text>
      ) : null}
    </>
  );
}

interface LineProps {
  label: string;
  /**
   * A string is written in the amount style; any other node, such as the spinner, is placed as it
   * is.
   */
  value: ReactNode;
  color?: string;
  isTotal?: boolean;
}

/**
 * The colour applies to the value alone, and the label keeps the plain ink. The default is worked
 * out on each render.
 */
const Line = ({ label, value, color = ink(), isTotal = false }: LineProps) => (
  <View style={styles.line}>
    <Text style={[styles.label, isTotal && styles.total, { color: ink() }]}>{`${label}:`}</Text>
    {typeof value === 'string' ? (
      <Text style={[styles.amount, isTotal && styles.total, { color }]}>{value}</Text>
    ) : (
      value
    )}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline', gap: 16 },
  label: { flexShrink: 1, fontSize: 14, lineHeight: 22 },
  amount: { flexShrink: 1, fontSize: 14, lineHeight: 22, fontVariant: ['tabular-nums'], textAlign: 'right' },
  total: { fontSize: 16, fontWeight: '700' },
  rate: { textAlign: 'right', fontSize: 13, lineHeight: 18 },
});
