/*
 * Draws the payer's mode either as a fixed badge or as a two-button track with a sliding mark. It
 * keeps no state: the caller passes in the result of usePaymentBalanceSwitch, a press calls one of
 * its select handlers, and the new mode comes back through isBusinessSelected and
 * paymentAnimation. The same progress value moves the mark and fades the highlighted icons, which
 * keeps them in step.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Icon, type IconName, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import type { usePaymentBalanceSwitch } from './payment-method';

export type PaymentVariant = 'all' | 'personal' | 'business';

interface Props {
  state: ReturnType<typeof usePaymentBalanceSwitch>;
  variant: PaymentVariant;
  disabled: boolean;
  /** The size of each button, and the gap between them. */
  size: number;
  gap?: number;
}

/** The switch between private and business, or the one of them that can't be changed. */
export function PaymentModeSwitch({ state, variant, disabled, size, gap = 0 }: Props) {
  const styles = useStyles(sheet);
  const { paymentAnimation, isBusinessSelected, selectPersonal, selectBusiness } = state;
  // Distance from the first button to the second: 28 + 2 = 30 in the compact row, 44 + 0 = 44 in
  // the card. The mark's start offset follows the layout direction but translateX does not, hence
  // the minus sign for right-to-left.
  const step = (isRtlSet() ? -1 : 1) * (size + gap);
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: step * paymentAnimation.get() }] }));
  const square = { width: size, height: size };
  if (variant !== 'all') {
    return (
      <View style={[styles.box, styles.filled, square]}>
        <Icon
          name={variant === 'business' ? 'Briefcase' : 'User'}
          size={size > 40 ? '6' : '5'}
          color="brand.onFill"
        />
      </View>
    );
  }
  // Each button stacks two copies of its icon: a soft one that stays, and one in the on-brand
  // colour that Chosen fades in above it. The end value is the progress at which this button is
  // the chosen one.
  const option = (icon: IconName, label: string, isSelected: boolean, end: 0 | 1, select: () => void) => (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected: isSelected }}
      disabled={disabled}
      hitSlop={{ top: 8, bottom: 8 }}
      onPress={select}
      style={[styles.box, square]}
    >
      <Icon name={icon} size="5" color="icon.soft" />
      <Chosen progress={paymentAnimation} end={end}>
        <Icon name={icon} size="5" color="brand.onFill" />
      </Chosen>
    </PressableWithScale>
  );
  return (
    <View style={[styles.track, { gap }]}>
      <Animated.View style={[styles.mark, styles.filled, square, moved]} />
      {option('User', strings('Payment.personal'), !isBusinessSelected, 0, selectPersonal)}
      {option('Briefcase', strings('Payment.business'), isBusinessSelected, 1, selectBusiness)}
    </View>
  );
}

/** The icon as it looks on the mark of the chosen mode. It comes and goes with that mark. */
function Chosen({
  progress,
  end,
  children,
}: {
  progress: SharedValue<number>;
  end: 0 | 1;
  children: ReactNode;
}) {
  const styles = useStyles(sheet);
  // At progress 0.25 the private icon has opacity 0.75 and the business icon 0.25.
  const faded = useAnimatedStyle(() => ({ opacity: end ? progress.get() : 1 - progress.get() }));
  return (
    <Animated.View aria-hidden style={[styles.over, faded]}>
      {children}
    </Animated.View>
  );
}

/**
 * Shared by the track's padding and the mark's top and start offsets; if they differed, the mark
 * would not line up with the buttons.
 */
const PADDING = 4;

const sheet = StyleSheet.create(({ colors, borderRadius }) => ({
  track: {
    flexDirection: 'row',
    padding: PADDING,
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.weak,
  },
  box: { alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.xs },
  filled: { backgroundColor: colors.brand.base },
  mark: {
    position: 'absolute',
    top: PADDING,
    start: PADDING,
    borderRadius: borderRadius.xs,
    pointerEvents: 'none',
  },
  over: { ...StyleSheet.absoluteFillObject, alignItems: 'center', justifyContent: 'center' },
}));
