/*
 * Draws the small pieces of a dialog: a heading line, a text, a gap or rule, a payment method with
 * an optional button, and a line of two texts. The pieces keep no state; each takes its content
 * from props and its layout from the one style sheet at the end. Colours of the palette are read
 * while drawing, through `ink` or `Colors.colors`, and laid over that sheet. The choice of a
 * picture for a payment method is left to `CardSummary` and `CreditCardIcon`.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import {
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import type { PaymentSource } from '#/foundation/records';
import { ink } from './ink';
import { CardSummary, CreditCardIcon } from './payment-card';
import { TextComponent } from './text';

/** Parts of the dialogs that `ModalBottom` shows. */

interface HeaderProps {
  headerText?: string;
  /** A text at the end of the line, such as a price. */
  additionalHeader?: string;
  containerStyle?: StyleProp<ViewStyle>;
  customTextStyle?: StyleProp<TextStyle>;
}

/**
 * An empty `additionalHeader` draws nothing, while the title element is there even without
 * `headerText`. With a title, a price and one child, `space-between` puts the price in the middle
 * and the child at the end. `customTextStyle` comes last and so wins over size and colour, but for
 * the title alone: the price keeps the usual look.
 */
export const Header = ({
  headerText,
  additionalHeader,
  containerStyle,
  customTextStyle,
  children,
}: PropsWithChildren<HeaderProps>) => (
  <View style={containerStyle}>
    <View style={styles.line}>
      <TextComponent accessibilityRole="header" style={[styles.header, { color: ink() }, customTextStyle]}>
        {headerText}
      </TextComponent>
      {additionalHeader ? (
        <TextComponent style={[styles.header, { color: ink() }]}>{additionalHeader}</TextComponent>
      ) : null}
      {children}
    </View>
  </View>
);

interface TextProps {
  text?: string;
  isParagraph?: boolean;
  /** Content in place of a text. */
  children?: ReactNode;
}

/**
 * `text` goes before `children`, and because of `||` an empty string falls back to them too.
 */
export const Text = ({ text, isParagraph = false, children }: TextProps) => (
  <TextComponent
    style={[isParagraph ? styles.paragraph : styles.description, { color: ink(Colors.colors.GRAY_700) }]}
  >
    {text || children}
  </TextComponent>
);

interface SeparatorProps {
  hasLine?: boolean;
  /** Style in place of the usual distance. */
  style?: StyleProp<ViewStyle>;
}

/**
 * A given `style` replaces the default margin instead of adding to it, so a caller who passes only
 * a colour loses the 20 above and below. It comes after the rule and can override that as well.
 * Without `hasLine` the first entry is `false`, which React Native skips, and only the space
 * remains.
 */
export const Separator = ({ hasLine = false, style = styles.distance }: SeparatorProps) => (
  <View style={[hasLine && [styles.rule, { borderTopColor: Colors.colors.GRAY_600 }], style]} />
);

interface CardProps {
  card?: Partial<PaymentSource> | null;
  /** Text of a button beside the card, such as "Change". */
  textButtonText?: string;
  /**
   * Has no effect without `textButtonText`, since the button is then not drawn.
   */
  textButtonOnPress?(): void;
  /**
   * Goes to the card and to the button beside it alike, so a distance set here moves both.
   */
  customCardStyle?: StyleProp<ViewStyle>;
}

/** The payment method that will pay. */
export function Card({ card, textButtonText, textButtonOnPress, customCardStyle }: CardProps) {
  // Without a method the whole row goes, its button included.
  if (!card) return null;
  return (
    <View style={styles.cardLine}>
      <View style={[styles.card, customCardStyle]}>
        <CardSummary card={card} textStyle={{ color: ink() }} />
      </View>
      {textButtonText ? (
        <TouchableOpacity
          accessibilityRole="button"
          hitSlop={14}
          onPress={textButtonOnPress}
          style={[styles.cardButton, customCardStyle]}
        >
          <TextComponent style={styles.cardButtonText}>{textButtonText}</TextComponent>
        </TouchableOpacity>
      ) : null}
    </View>
  );
}

interface CardIconProps {
  icon: ImageSourcePropType;
  text?: string;
  customCardStyle?: StyleProp<ViewStyle>;
}

/** A way to pay that the rider hasn't stored. */
export const CardIcon = ({ icon, text, customCardStyle }: CardIconProps) => (
  <View style={styles.cardLine}>
    <View style={[styles.card, customCardStyle]}>
      <CreditCardIcon icon={icon} customStyle={styles.cardIcon} />
      {text ? <TextComponent style={[styles.cardText, { color: ink() }]}>{text}</TextComponent> : null}
    </View>
  </View>
);

export const TextBlock = ({ leftText, rightText }: { leftText?: string; rightText?: string }) => (
  <View style={[styles.line, styles.block]}>
    <TextComponent style={[styles.strong, { color: ink() }]}>{leftText}</TextComponent>
    <TextComponent style={[styles.plain, { color: ink(Colors.colors.GRAY_700) }]}>{rightText}</TextComponent>
  </View>
);

/**
 * The 20 above `card` and the 20 above `cardButton` belong together: `cardLine` centres both, so
 * changing one alone would set the button off from the middle of the card.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  header: { fontSize: 18, fontWeight: '700', lineHeight: 22, flexShrink: 1 },
  description: { fontSize: 15, fontWeight: '500', marginBottom: 20 },
  paragraph: { fontSize: 12, fontWeight: '500', lineHeight: 17, marginTop: 5, marginBottom: 20 },
  distance: { marginVertical: 20 },
  rule: { height: 1, borderTopWidth: 1, width: '100%', alignSelf: 'center' },
  cardLine: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    paddingVertical: 10,
  },
  card: { flexDirection: 'row', alignItems: 'center', paddingTop: 20, flexShrink: 1 },
  cardButton: { marginTop: 20 },
  cardButtonText: { fontSize: 15, fontWeight: '500', color: '#1479FD' },
  cardIcon: { height: 20, marginEnd: 10 },
  cardText: { fontSize: 14, fontWeight: '500', letterSpacing: -0.24, marginTop: 4 },
  block: { paddingVertical: 10 },
  strong: { fontSize: 15, fontWeight: '700' },
  plain: { fontSize: 15, fontWeight: '500', flexShrink: 1 },
});
