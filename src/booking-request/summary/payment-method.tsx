/*
 * Shows how a private trip is paid: the first payment source in the store, or a link to add one if
 * there is none. Other rental types get nothing.
 */
import { Pressable, View } from 'react-native';
import { CreditCardIcon } from '#/components/legacy/payment-card';
import { Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { PAYPAL } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { getBrandLabel } from '#/foundation/texts/payment-labels';
import { strings } from '#/foundation/texts/translations';
import { useBookingRequest } from '../state';
import { Collapsible } from './collapsible';

/** How a private trip is paid. */
export function PaymentMethodSection() {
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { rentalType } = useBookingRequest().state;
  // Only the first entry counts, however many are stored. An empty list gives undefined, which
  // leads to the link below.
  const source = useAppSelector(({ payment }) => payment.creditCards.cards[0]);
  // Comes after the hooks on purpose: the rental type can change between renders, and React needs
  // the same hooks to run each time.
  if (rentalType !== 'PERSONAL') return null;
  return (
    <Collapsible collapsible={false} title={strings('Bookings.summary.paymentMethod')}>
      {source ? (
        <Source source={source} />
      ) : (
        <Pressable
          accessibilityRole="button"
          onPress={() => navigation.navigate('Payment')}
          style={styles.add}
        >
          <Text color="info">{strings('Bookings.summary.addPaymentMethod')}</Text>
        </Pressable>
      )}
    </Collapsible>
  );
}

/**
 * Leaves out whatever the source doesn't have, so the brand, the digits and the owner may each be
 * missing without an empty line.
 */
function Source({ source }: { source: PaymentSource }) {
  const styles = useThemedStyles(stylesFn);
  const label = getBrandLabel(source);
  // PayPal shows no digits even if some are stored. Any other source ending in 4242 is written as
  // four dots and 4242.
  return (
    <View style={styles.row}>
      <View style={styles.tile}>
        <CreditCardIcon card={source} customStyle={styles.picture} />
      </View>
      <View style={styles.words}>
        <View style={styles.line}>
          {label ? <Text style={styles.bold}>{label}</Text> : null}
          {source.type !== PAYPAL && source.last4 ? (
            <Text size={4} color="text.600">
              {`•••• ${source.last4}`}
            </Text>
          ) : null}
        </View>
        {source.owner ? (
          <Text size={4} color="text.600">
            {source.owner}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The tile has a fixed size, so the text beside it starts at the same place whatever the logo. The
 * picture of 28 by 20 is centred in 48 by 48, which leaves 10 at the sides and 14 above and below.
 */
const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => ({
  add: { justifyContent: 'center', minHeight: 44 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 48,
    height: 48,
    borderRadius: borderRadius.xs,
    // The logos of the card brands are drawn for a light ground.
    backgroundColor: colors.base.grayScale[50],
  },
  picture: { width: 28, height: 20 },
  words: { flex: 1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.xs },
  bold: { fontWeight: '700' },
}));
