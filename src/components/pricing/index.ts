export {
  buildPriceString,
  resolvePrice,
  shortTimeUnit,
  translateSharedPriceText,
  translateVehicleSheetPriceText,
  useGeneratePriceString,
  useGenerateVehicleSheetPriceString,
  useGetCurrency,
  useGetGrossNetPrice,
} from './prices';
export { PricingSmallParsedText } from './small-parsed-text';
