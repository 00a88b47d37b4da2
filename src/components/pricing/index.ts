export {
  resolvePrice,
  shortTimeUnit,
  useGeneratePriceString,
  useGenerateVehicleSheetPriceString,
  useGetCurrency,
  useGetGrossNetPrice,
} from './prices';
export { PricingSmallParsedText } from './small-parsed-text';
