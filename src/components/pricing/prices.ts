import { useCallback } from 'react';
import { selectShowGrossPrice } from '#/backend/auth/selectors';
import { getDurationInWords } from '#/foundation/dates';
import type { PriceAmount, PricingOption } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { textOr } from '#/foundation/texts/text';
import { type KeysUnder, strings, type TextKey } from '#/foundation/texts/translations';

type PriceText = KeysUnder<'VehicleSheets.price'>;
/** Finds the text with the operator's wording, and lets it be written. */
type Translate = (key: PriceText, write: (key: TextKey) => string) => string;

const isNumber = (value: unknown) => typeof value === 'number';

/** The amount with VAT where the operator shows that and the backend knows it, else the one without. */
export function resolvePrice(price: PriceAmount | null | undefined, showsGross: boolean): number {
  if (typeof price !== 'object' || price === null) return isNumber(price) ? (price as number) : 0;
  const { gross, priceGross, net, priceNet } = price;
  return [...(showsGross ? [gross, priceGross] : []), net, priceNet].find(isNumber) ?? 0;
}

export function useGetGrossNetPrice() {
  const showsGross = useAppSelector((state) => Boolean(selectShowGrossPrice(state)));
  return useCallback((price?: PriceAmount | null) => resolvePrice(price, showsGross), [showsGross]);
}

/** Short name of a time unit: "min" for "MINUTES". Weeks and months have none, and are written out. */
export const shortTimeUnit = (unit?: string | null) =>
  unit ? textOr(`Unit.time.${unit.toLowerCase()}.short`, getDurationInWords(1, unit)) : undefined;

/** What "per" is followed by: "hour" for "HOURS". */
export const perTimeUnit = (unit: string) =>
  textOr(`RentalPriceSlots.timeUnitsPoints.${unit}`, getDurationInWords(1, unit));

export const translateSharedPriceText: Translate = (key, write) => write(`OnDemandPricing.${key}`);

/**
 * Texts for prices in the vehicle's sheets. Operators may word any of them anew there; where they leave one
 * empty, the shared one holds.
 */
export const translateVehicleSheetPriceText: Translate = (key, write) =>
  write(`VehicleSheets.price.${key}`) || translateSharedPriceText(key, write);

export type GetPrice = (price?: PriceAmount | null) => number;

/** A rate in one line: "€1 unlock + €0.25/min", with the words marked as small print. */
export function buildPriceString(
  option: PricingOption | null | undefined,
  getGrossNetPrice: GetPrice,
  translate: Translate,
) {
  if (!option) return '';
  const { currency, onDemandRentalPricingDetails } = option.pricingDetails ?? {};
  const { timeUnit, unlockFee, timeslots } = onDemandRentalPricingDetails ?? {};
  const { basePrice, pricePerUnitDriving, pricePerKilometer } = timeslots?.[0] ?? {};
  const prices = {
    // A fee of nothing must not hide what the first hour costs.
    unlock: getGrossNetPrice(unlockFee) || getGrossNetPrice(basePrice),
    time: getGrossNetPrice(pricePerUnitDriving),
    distance: getGrossNetPrice(pricePerKilometer),
  };
  const units = {
    timeUnit: shortTimeUnit(timeUnit),
    distanceUnit: strings('Unit.distance.kilometers.short'),
  };
  const charged = (['unlock', 'time', 'distance'] as const).filter((part) => prices[part]);
  if (!charged.length) return '-';
  const write = (part: (typeof charged)[number]) =>
    translate(`components.${part}Price`, (key) =>
      stringsWithPrices(key, currency, { [`${part}Price`]: prices[part] }, units),
    );
  const texts = Object.fromEntries(charged.map((part) => [part, write(part)]));
  return translate(`description.${charged.join('-')}` as PriceText, (key) => strings(key, texts));
}

const generatorWith = (translate: Translate) => () => {
  const getGrossNetPrice = useGetGrossNetPrice();
  return useCallback(
    (option?: PricingOption | null) => buildPriceString(option, getGrossNetPrice, translate),
    [getGrossNetPrice],
  );
};

export const useGeneratePriceString = generatorWith(translateSharedPriceText);
export const useGenerateVehicleSheetPriceString = generatorWith(translateVehicleSheetPriceText);
