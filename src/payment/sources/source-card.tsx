/*
 * Draws one payment source as a small tile in a list, with its brand, two telling lines and a
 * button for more. The place in the list decides whether it is marked as the default. The button
 * takes one of two ways: a PayPal account is handed to the parent through openPaypal, while
 * another source is put into the store and opened on the details screen.
 */
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { CreditCardIcon } from '#/components/legacy/payment-card';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, labelOn } from '#/design/tokens/colors';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import { APPLE_PAY_CARDS, PAYPAL } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { setCardDetails } from '../actions';

export type PaypalAccount = Pick<PaymentSource, 'id' | 'owner'>;

interface CreditCardItemProps {
  /**
   * Nothing is drawn without it.
   */
  card?: PaymentSource;
  /** The method's place in the list. The first one pays unless the rider says otherwise. */
  index: number;
  openPaypal(account: PaypalAccount): void;
  /** The business account that pays with this method. */
  userGroupId?: number | null;
  /**
   * Unchecked on arrival. What isn't a hex colour gives way to the palette's success colour.
   */
  defaultIndicatorColor?: unknown;
}

/**
 * The limit given to limitTextLength for each line. A number such as "**** 4242" has 9 characters
 * and fits; long owner names are what it is for.
 */
const LINE_LENGTH = 16;

/** Two lines that tell one payment method from another. */
export function describeSource({ type, brand = '', owner, last4 }: Partial<PaymentSource>) {
  const isPaypal = type === PAYPAL;
  // Asks for own keys only, so a brand that happens to read "constructor" doesn't pick up
  // something that objects inherit.
  const applePayBrand = Object.hasOwn(APPLE_PAY_CARDS, brand)
    ? APPLE_PAY_CARDS[brand as keyof typeof APPLE_PAY_CARDS]
    : undefined;
  // Without an owner there is no name line, whatever the type. Otherwise a known Apple Pay brand
  // wins, then the PayPal label, then the owner.
  const name = owner && (applePayBrand ?? (isPaypal ? strings('Payment.payPal') : owner));
  // PayPal's name line is taken by the label, so the owner moves down here: PayPal and "Ann". A
  // card of the same owner gives "Ann" and "**** 4242".
  const number = isPaypal ? owner : last4 && `**** ${last4}`;
  return [name, number].map((line) => limitTextLength(line || '', LINE_LENGTH));
}

export function CreditCardItem({
  card,
  index,
  openPaypal,
  userGroupId = null,
  defaultIndicatorColor,
}: CreditCardItemProps) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  // Comes after the hooks, which must run on every render.
  if (!card) return null;
  const { BLACK, BLACK_500, SUCCESS, WHITE } = Colors.colors;
  // Holds because both lists have the default first.
  const isDefault = index === 0;
  const mark = checkIfValueIsHexColor(defaultIndicatorColor) || SUCCESS;
  const [name, number] = describeSource(card);

  const openPaymentDetails = () => {
    if (card.type === PAYPAL) {
      openPaypal({ id: card.id, owner: card.owner });
      return;
    }
    // Must come before the navigation: the details screen reads the card from the store, not from
    // its params.
    dispatch(setCardDetails({ card, defaultParam: isDefault }));
    // Carries the group id along, so that changes made there reach the business account.
    navigation.navigate('CreditCardDetails', { userGroupId });
  };

  // The border is there for every tile, in the tile's own white when it isn't the default, so the
  // mark doesn't shift the content. The icon of 20 and a hitSlop of 12 on each side make about 44
  // points to touch.
  return (
    <View style={[styles.card, { backgroundColor: WHITE, borderColor: isDefault ? mark : WHITE }]}>
      {isDefault && (
        <View
          accessible
          role="img"
          aria-label={strings('PaymentDetail.setDefault')}
          style={[styles.badge, { backgroundColor: mark }]}
        >
          <Icon name="check" size={20} color={labelOn(mark, WHITE)} />
        </View>
      )}
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={`${strings('Payment.paymentDetails')} ${number || name}`}
        hitSlop={12}
        onPress={openPaymentDetails}
        style={styles.more}
      >
        <Icon name="more-horizontal" size={20} color={inkOn(WHITE, BLACK_500)} />
      </TouchableOpacity>
      <View style={styles.brand}>
        <CreditCardIcon card={card} />
      </View>
      {[name, number].map(
        (line, place) =>
          !!line && (
            // biome-ignore lint/suspicious/noArrayIndexKey: the two lines may read the same
            <Text key={place} numberOfLines={1} style={[styles.line, { color: inkOn(WHITE, BLACK) }]}>
              {line}
            </Text>
          ),
      )}
    </View>
  );
}

/**
 * The badge and the button are placed by start and end, so they swap sides in right-to-left
 * languages. The zIndex keeps the button above the brand area, which is drawn after it.
 */
const styles = StyleSheet.create({
  card: {
    width: 150,
    height: 150,
    borderWidth: 2,
    borderRadius: 8,
    padding: 12,
    marginEnd: 20,
    ...cardShadow,
  },
  badge: {
    position: 'absolute',
    top: 8,
    start: 8,
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
  more: { position: 'absolute', top: 8, end: 12, zIndex: 1 },
  brand: { flex: 1, justifyContent: 'center', paddingTop: 16 },
  /** Names and numbers as they are printed on cards, in every language. */
  line: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    fontSize: 14,
    fontWeight: '500',
    fontVariant: ['tabular-nums'],
    writingDirection: 'ltr',
  },
});
