import { type GetPrice, shortTimeUnit } from '#/components/pricing';
import { getDurationInWords } from '#/foundation/dates';
import type { PriceAmount, PricingOption, PricingTimeslot } from '#/foundation/records';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { type KeysUnder, strings } from '#/foundation/texts/translations';

type Label = KeysUnder<'OnDemandPricing.pricingDetails'>;
const text = (key: Label, values?: Record<string, unknown>) =>
  strings(`OnDemandPricing.pricingDetails.${key}`, values);

/** Writes a price with its currency: "€0.25". */
type WritePrice = (price?: PriceAmount | null) => string;

/** A line of a rate: a price of its own, or a note about the prices that follow. */
export type RateLine = { label: string; amount: string } | { note: string };

/** What one part of a ride costs: what its package holds, then the prices that apply after it. */
export function describeTimeslot(slot: PricingTimeslot, timeUnit: string | undefined, write: WritePrice) {
  const { includedUnitCount: time, includedKilometerCount: kilometers, pricePerKilometer } = slot;
  const lines: RateLine[] = [];
  const add = (isThere: unknown, label: Label, amount: () => string) => {
    if (isThere) lines.push({ label: text(label), amount: amount() });
  };
  const after = (included: string) => lines.push({ note: text('afterIncluded', { included }) });
  const kilometer = strings('Unit.distance.kilometers.short');
  const perUnit = (price?: PriceAmount | null) => `${write(price)}/${shortTimeUnit(timeUnit) ?? ''}`;
  const includedTime = () => getDurationInWords(time ?? 0, timeUnit);
  const includedDistance = `${kilometers} ${kilometer}`;
  const addDistancePrice = () =>
    add(pricePerKilometer, 'pricePerKilometer', () => `${write(pricePerKilometer)}/${kilometer}`);

  add(slot.basePrice, 'basePrice', () => write(slot.basePrice));
  add(time, 'includedUnitCount', includedTime);
  add(kilometers, 'includedKilometerCount', () => includedDistance);
  if (!kilometers) addDistancePrice();
  add(slot.maxPrice, 'maxPrice', () => write(slot.maxPrice));
  if (time) after(includedTime());
  add(slot.pricePerUnitDriving, 'pricePerUnitDriving', () => perUnit(slot.pricePerUnitDriving));
  add(slot.pricePerUnitParking, 'pricePerUnitParking', () => perUnit(slot.pricePerUnitParking));
  if (kilometers && pricePerKilometer) {
    after(includedDistance);
    addDistancePrice();
  }
  return lines;
}

/** The parts of a ride in the order in which they come, with a heading each where there are several. */
export function describeRate(option: PricingOption, getPrice: GetPrice) {
  const write: WritePrice = (price) => getPriceWithCurrency(getPrice(price), option.pricingDetails?.currency);
  const { timeUnit, timeslots = {} } = option.pricingDetails?.onDemandRentalPricingDetails ?? {};
  const starts = Object.keys(timeslots)
    .filter((start) => timeslots[start])
    .sort((one, other) => Number(one) - Number(other));
  const headingOf = (start: string) =>
    Number(start) === 0
      ? text('startingTimeslotName')
      : text('subsequentTimeslotNames', { time: getDurationInWords(Number(start), timeUnit) });
  return starts.map((start) => ({
    start,
    heading: starts.length > 1 ? headingOf(start) : undefined,
    lines: describeTimeslot(timeslots[start], timeUnit, write),
  }));
}

/** The one price by which riders compare rates; nothing where a rate has none. */
export function getHeadlinePrice(option: PricingOption | null | undefined, getPrice: GetPrice) {
  const { currency, onDemandRentalPricingDetails } = option?.pricingDetails ?? {};
  const { timeUnit, unlockFee, timeslots } = onDemandRentalPricingDetails ?? {};
  const { basePrice, pricePerUnitDriving, pricePerKilometer } = timeslots?.[0] ?? {};
  const prices: [PriceAmount | null | undefined, per?: string][] = [
    [unlockFee],
    [basePrice],
    [pricePerUnitDriving, shortTimeUnit(timeUnit) ?? ''],
    [pricePerKilometer, strings('Unit.distance.kilometers.short')],
  ];
  const [price, per] = prices.find(([price]) => getPrice(price)) ?? [];
  if (!price) return undefined;
  return getPriceWithCurrency(getPrice(price), currency) + (per === undefined ? '' : `/${per}`);
}
