import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import type { Voucher } from '#/foundation/records';
import { getFixedPrice } from '#/foundation/texts/prices';
import { benefitOf, useShowsGross, worthOf } from './worth';

interface TaxedPriceProps {
  price: { gross: number; net: number };
  currency?: string;
  /** Stands before amounts that aren't negative, such as "+". */
  positiveValuePrefix?: string;
  style?: StyleProp<TextStyle>;
}

/** A price with or without tax, as the operator shows its prices. */
export function TaxedPrice({ price, currency, positiveValuePrefix, style }: TaxedPriceProps) {
  const value = useShowsGross() ? price.gross : price.net;
  return <Text style={style}>{getFixedPrice(value, currency, positiveValuePrefix)}</Text>;
}

interface VoucherTextProps {
  voucherable: Voucher;
  style?: StyleProp<TextStyle>;
}

/** "€2.50". */
export const VoucherValueText = ({ voucherable, style }: VoucherTextProps) => (
  <Text style={style}>{worthOf(voucherable, useShowsGross()).value}</Text>
);

/** "3/5 trips, €2.50 off each trip". */
export default function VoucherBenefitText({ voucherable, style }: VoucherTextProps) {
  const { GRAY_700, WHITE } = Colors.colors;
  return (
    <Text style={[{ color: inkOn(WHITE, GRAY_700) }, style]}>{benefitOf(voucherable, useShowsGross())}</Text>
  );
}
