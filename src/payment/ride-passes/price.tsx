import { StyleSheet } from 'react-native';
import { getFixedPrice } from '#/bookings/ride-card/costs';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { TranslatedText } from '#/components/legacy/translated-text';
import { Colors } from '#/design/theming/legacy-palette';
import type { RidePass } from '../products/packages';
import { useShowsGross } from '../products/vouchers-held/worth';

/** What the rider pays in the end. */
export const grossPriceOf = ({ priceDetails, price, currency }: RidePass) =>
  getFixedPrice(priceDetails?.gross ?? price, currency);

/** With or without tax, as the operator shows its prices. */
export function PassPrice({ ridePass, color }: { ridePass: RidePass; color: string }) {
  const showsGross = useShowsGross();
  const { priceDetails, currency } = ridePass;
  const text = showsGross ? grossPriceOf(ridePass) : getFixedPrice(priceDetails?.net, currency);
  return <Text style={[styles.price, { color }]}>{text || grossPriceOf(ridePass)}</Text>;
}

/** Says that the price holds the tax, and where the operator's text has a place for it, how much. */
export const TaxNote = ({ ridePass: { priceDetails, currency } }: { ridePass: RidePass }) => (
  <TranslatedText
    translationId="Payment.taxTransparency"
    style={[styles.tax, { color: ink(Colors.colors.GRAY_700) }]}
    params={{ components: { tax_value: getFixedPrice(priceDetails?.tax, currency) } }}
  />
);

const styles = StyleSheet.create({
  price: { fontSize: 18, fontWeight: '700', fontVariant: ['tabular-nums'] },
  tax: { fontSize: 12 },
});
