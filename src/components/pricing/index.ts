export {
  type GetPrice,
  perTimeUnit,
  shortTimeUnit,
  useGeneratePriceString,
  useGenerateVehicleSheetPriceString,
  useGetGrossNetPrice,
} from './prices';
export { PricingSmallParsedText } from './small-parsed-text';
