/*
 * Turns a payment method into a picture that screen readers can name, and into a row of that
 * picture and a short text. A picture is sought by type, then by brand, then taken from the
 * caller's `icon`; if all three fail, a sign from the icon font is drawn. `CardSummary` builds on
 * `CreditCardIcon` and hands it the colour of the text, so that a drawn sign matches the words
 * beside it.
 */
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import {
  AMEX,
  APPLE_PAY_CARDS,
  APPLEPAY,
  GOOGLEPAY,
  MASTER_CARD,
  PAYPAL,
  SEPA,
  VISA,
} from '#/foundation/constants';
import type { PaymentSource } from '#/foundation/records';
import { getCardLabel } from '#/foundation/texts/payment-labels';
import { limitTextLength } from '#/foundation/texts/text';
import { Icon } from '../icon-font';
import { styles as paymentStyles } from './payment-styles';

type Card = Partial<PaymentSource>;

interface Picture {
  source: ImageSourcePropType;
  /** What the picture shows, for riders who hear the screen. */
  alt?: string;
  /**
   * Applied last, so it wins over both the box and the caller's `customStyle`.
   */
  size?: ImageStyle;
}

const applePay = { source: Images.applePay, alt: 'Apple Pay' };

/**
 * PayPal and SEPA give no size and keep that of their box. The key type admits `undefined`, so a
 * card without a type can be looked up directly and finds nothing.
 */
const pictureOfType = new Map<string | undefined, Picture>([
  [APPLEPAY, { ...applePay, size: { width: 42, height: 52 } }],
  [GOOGLEPAY, { source: Images.googlePay, alt: 'Google Pay', size: { width: 48, height: 32 } }],
  [PAYPAL, { source: Images.paypal, alt: 'PayPal' }],
  [SEPA, { source: Images.sepa, alt: 'SEPA' }],
]);

/**
 * The order counts: Apple Pay brands come first, so such a card shows Apple Pay even if
 * `brandNormalized` names Mastercard or Visa. Without `brand` the search ends at once, and
 * `brandNormalized` isn't consulted.
 */
function pictureOfBrand({ brand, brandNormalized }: Card): Picture | undefined {
  if (!brand) return undefined;
  if (Object.hasOwn(APPLE_PAY_CARDS, brand)) return { ...applePay, size: { height: 50 } };
  if (brand === AMEX) return { source: Images.amex, alt: 'American Express' };
  const names = [brand, brandNormalized];
  if (names.includes(MASTER_CARD)) return { source: Images.mastercard, alt: 'Mastercard' };
  // Matches 'VISA' and 'visa' alike, in either of the two names.
  const isVisa = names.some((name) => name?.toLowerCase() === VISA.toLowerCase());
  return isVisa ? { source: Images.visa, alt: VISA } : undefined;
}

interface CreditCardIconProps {
  card?: Card | null;
  /** The picture for a method that has no brand of its own. */
  icon?: ImageSourcePropType;
  customStyle?: StyleProp<ImageStyle>;
  /** The sign of a card without a picture is drawn in it. The usual one is for white rows. */
  color?: string;
}

export function CreditCardIcon({
  card,
  icon,
  customStyle,
  color = Colors.colors.BLACK_100,
}: CreditCardIconProps) {
  const { type, brand } = card ?? {};
  // A caller's `icon` brings no `alt`, so it is drawn without being announced as an image.
  const picture = pictureOfType.get(type) ?? pictureOfBrand(card ?? {}) ?? (icon && { source: icon });
  if (!picture) return <Icon name="credit-card" size={32} color={color} />;

  const { source, alt, size }: Picture = picture;
  const { creditCardBrand, creditCardBrandPaypal, amexCardBrand } = paymentStyles(Colors.colors);
  // The box follows the type and the raw brand, not the picture that was found. For 'mc_applepay'
  // it is the common one, 50 wide, to which the picture's own size adds a height of 50.
  const box = type === PAYPAL ? creditCardBrandPaypal : brand === AMEX ? amexCardBrand : creditCardBrand;
  return (
    <Image
      accessible={Boolean(alt)}
      role={alt ? 'img' : undefined}
      aria-label={alt}
      source={source}
      resizeMode="contain"
      style={[box, customStyle, size]}
    />
  );
}

interface CardSummaryProps {
  card?: Card | null;
  containerStyle?: StyleProp<ViewStyle>;
  iconStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
  textLengthLimit?: number;
}

/** A payment method in short: its brand, and its last digits or its owner. */
export function CardSummary({
  card,
  containerStyle,
  iconStyle,
  textStyle,
  textLengthLimit = 25,
}: CardSummaryProps) {
  if (!card) return null;
  const label = getCardLabel(card);
  // Flattening finds the colour even in nested style lists. A platform colour is an object and not
  // a string; it is dropped, and `undefined` lets `CreditCardIcon` use its default.
  const color = StyleSheet.flatten(textStyle)?.color;
  return (
    <View style={[styles.summary, containerStyle]}>
      <CreditCardIcon
        card={card}
        customStyle={iconStyle}
        color={typeof color === 'string' ? color : undefined}
      />
      {label ? (
        <Text style={[styles.label, { color: Colors.colors.BLACK }, textStyle]}>
          {limitTextLength(label, textLengthLimit)}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  /** The label runs from left to right: the other way the digits would come before the stars. */
  label: { fontSize: 14, fontWeight: '400', marginStart: 10, flexShrink: 1, writingDirection: 'ltr' },
});
