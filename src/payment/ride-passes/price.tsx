import { StyleSheet } from 'react-native';
import { ink } from '#/components/legacy/ink';
import { TranslatedText } from '#/components/legacy/translated-text';
import { Colors } from '#/design/theming/legacy-palette';
import { getFixedPrice } from '#/foundation/texts/prices';
import type { RidePass } from '../products/packages';
import { TaxedPrice } from '../products/vouchers-held/benefit-text';

/** What the rider pays in the end. */
export const grossPriceOf = ({ priceDetails, price, currency }: RidePass) =>
  getFixedPrice(priceDetails?.gross ?? price, currency);

/** The pass's price with or without tax, as the operator shows its prices. */
export function PassPrice({ ridePass, color }: { ridePass: RidePass; color: string }) {
  const { priceDetails, price, currency } = ridePass;
  const gross = priceDetails?.gross ?? price;
  const taxed = { gross, net: priceDetails?.net ?? gross };
  return <TaxedPrice price={taxed} currency={currency} style={[styles.price, { color }]} />;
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
