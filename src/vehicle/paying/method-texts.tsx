import Animated, { FadeIn } from 'react-native-reanimated';
import { StyleSheet, Text, type TextVariant } from '#/design';
import { PAYMENT_BALANCE_ANIMATION_DURATION } from './payment-method';

interface Props {
  title: string;
  subtitle?: string;
  variants: [title: TextVariant, subtitle: TextVariant];
  /** The most lines that the subtitle takes. */
  lines: number;
}

/** Who pays, in words. A new text fades in. */
export const PaymentMethodTexts = ({ title, subtitle, variants, lines }: Props) => (
  <Animated.View
    key={`${title}_${subtitle ?? ''}`}
    entering={FadeIn.duration(PAYMENT_BALANCE_ANIMATION_DURATION)}
    style={styles.texts}
  >
    <Text variant={variants[0]} numberOfLines={1}>
      {title}
    </Text>
    {subtitle ? (
      <Text variant={variants[1]} color="text.soft" numberOfLines={lines}>
        {subtitle}
      </Text>
    ) : null}
  </Animated.View>
);

const styles = StyleSheet.create({ texts: { flex: 1 } });
