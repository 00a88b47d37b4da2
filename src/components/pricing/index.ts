export {
  type GetPrice,
  shortTimeUnit,
  useGeneratePriceString,
  useGenerateVehicleSheetPriceString,
  useGetGrossNetPrice,
} from './prices';
export { PricingSmallParsedText } from './small-parsed-text';
