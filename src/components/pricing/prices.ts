import getSymbolFromCurrency from 'currency-symbol-map';
import { useCallback } from 'react';
import { selectShowGrossPrice } from '#/backend/auth/selectors';
import type { PriceAmount, PricingOption } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { type KeysUnder, operatorStrings, strings } from '#/foundation/texts/translations';

type Values = Record<string, unknown>;
type PriceText = KeysUnder<'VehicleSheets.price'>;
type Translate = (key: PriceText, values?: Values) => string;

/** A currency's sign or code, without the blank that follows a code elsewhere. */
export function useGetCurrency() {
  const showsCode = useAppSelector(({ auth }) => Boolean(auth.settings.currency?.showCode));
  return useCallback(
    (code?: string | null): string => {
      if (code && showsCode) return code;
      return (code && getSymbolFromCurrency(code)) || strings('Currency');
    },
    [showsCode],
  );
}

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

/** Short name of a time unit: "min" for "MINUTES". */
export const shortTimeUnit = (unit?: string | null) =>
  unit ? operatorStrings(`Unit.time.${unit.toLowerCase()}.short`) : undefined;

export const translateSharedPriceText: Translate = (key, values) => strings(`OnDemandPricing.${key}`, values);

/**
 * Texts for prices in the vehicle's sheets. Operators may word any of them anew there; where they leave one
 * empty, the shared one holds.
 */
export const translateVehicleSheetPriceText: Translate = (key, values) =>
  strings(`VehicleSheets.price.${key}`, values) || translateSharedPriceText(key, values);

interface PriceWording {
  getCurrency(code?: string | null): string;
  getGrossNetPrice(price?: PriceAmount | null): number;
  translate: Translate;
}

/** A rate in one line: "1€ unlock + 0.25€/min", with the words marked as small print. */
export function buildPriceString(
  option: PricingOption | null | undefined,
  { getCurrency, getGrossNetPrice, translate }: PriceWording,
) {
  if (!option) return '';
  const { currency: code, onDemandRentalPricingDetails } = option.pricingDetails ?? {};
  const { timeUnit, unlockFee, timeslots } = onDemandRentalPricingDetails ?? {};
  const { basePrice, pricePerUnitDriving, pricePerKilometer } = timeslots?.[0] ?? {};
  const currency = getCurrency(code);

  // A fee of nothing must not hide what the first hour costs.
  const unlockPrice = getGrossNetPrice(unlockFee) || getGrossNetPrice(basePrice);
  const timePrice = getGrossNetPrice(pricePerUnitDriving);
  const distancePrice = getGrossNetPrice(pricePerKilometer);
  const distanceUnit = strings('Unit.distance.kilometers.short');
  const parts = {
    unlock: unlockPrice && translate('components.unlockPrice', { unlockPrice, currency }),
    time:
      timePrice &&
      translate('components.timePrice', { timePrice, currency, timeUnit: shortTimeUnit(timeUnit) ?? '' }),
    distance:
      distancePrice && translate('components.distancePrice', { distancePrice, currency, distanceUnit }),
  };
  const charged = Object.entries(parts).filter(([, text]) => text !== 0);
  if (!charged.length) return '-';
  const wording = `description.${charged.map(([name]) => name).join('-')}` as PriceText;
  return translate(wording, Object.fromEntries(charged));
}

const generatorWith = (translate: Translate) => () => {
  const getCurrency = useGetCurrency();
  const getGrossNetPrice = useGetGrossNetPrice();
  return useCallback(
    (option?: PricingOption | null) => buildPriceString(option, { getCurrency, getGrossNetPrice, translate }),
    [getCurrency, getGrossNetPrice],
  );
};

export const useGeneratePriceString = generatorWith(translateSharedPriceText);
export const useGenerateVehicleSheetPriceString = generatorWith(translateVehicleSheetPriceText);
