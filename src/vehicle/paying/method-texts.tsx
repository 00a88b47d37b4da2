import Animated, { FadeIn } from 'react-native-reanimated';
import { PressableWithScale, StyleSheet, Text, type TextVariant } from '#/design';
import { PAYMENT_BALANCE_ANIMATION_DURATION } from './payment-method';

interface Props {
  title: string;
  subtitle?: string;
  variants: [title: TextVariant, subtitle: TextVariant];
  /** The most lines that the subtitle takes. */
  lines: number;
  /** Where the texts are a button of their own: what it does. */
  onPress?(): void;
  disabled?: boolean;
}

/** Who pays, in words. A new text fades in. */
export function PaymentMethodTexts({ title, subtitle, variants, lines, onPress, disabled }: Props) {
  const texts = (
    <Animated.View
      key={`${title}_${subtitle ?? ''}`}
      entering={FadeIn.duration(PAYMENT_BALANCE_ANIMATION_DURATION)}
      style={!onPress && styles.texts}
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
  if (!onPress) return texts;
  return (
    <PressableWithScale accessibilityRole="button" disabled={disabled} onPress={onPress} style={styles.texts}>
      {texts}
    </PressableWithScale>
  );
}

const styles = StyleSheet.create({ texts: { flex: 1 } });
