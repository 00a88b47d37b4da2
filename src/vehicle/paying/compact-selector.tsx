/*
 * Draws the payer of the ride as one tappable row: a badge or switch, the payer's texts and a
 * caret. The texts come from the balance through usePaymentMethodConfig, while
 * usePaymentBalanceSwitch supplies the handlers and one animated progress value. That value drives
 * both the row's tint and the mark inside PaymentModeSwitch, so the two move together.
 */
import { View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Icon, Loader, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { useAuthorizedAction } from '#/map/sheets';
import { PaymentMethodTexts } from './method-texts';
import { PaymentModeSwitch } from './mode-switch';
import { usePaymentBalanceSwitch, usePaymentMethodConfig } from './payment-method';
import type { PaymentSelectorProps } from './selector-card';

export const COMPACT_SWITCHER_BUTTON_SIZE = 28;
export const COMPACT_SWITCHER_BUTTON_GAP = 2;
/**
 * Edge of the lone badge shown when the mode can't be switched; larger than a switch button, as
 * nothing sits beside it.
 */
const BADGE = 32;

/** How the ride will be paid, in one line above the buttons. */
export function CompactPaymentSelector({
  selectedPaymentBalance,
  variant,
  disabled = false,
  isLoading = false,
}: PaymentSelectorProps) {
  const styles = useStyles(compactPaymentSelectorStylesheet);
  const run = useAuthorizedAction();
  const config = usePaymentMethodConfig(selectedPaymentBalance);
  const state = usePaymentBalanceSwitch(selectedPaymentBalance, 'compact');
  const { paymentAnimation, openPaymentMethods } = state;
  // Opening the list goes through the authorized-action runner, but the switch's own two buttons
  // call their handlers directly.
  const openMethods = () => run(openPaymentMethods);
  // Progress runs from 0 (private) to 1 (business), so the tint is invisible at 0, 0.05 halfway
  // and at most 0.1.
  const tinted = useAnimatedStyle(() => ({ opacity: 0.1 * paymentAnimation.get() }));
  // An unknown or missing balance hides the row, unless loading is under way: then the loader
  // holds its place. This return must stay below the hooks.
  if (!config && !isLoading) return null;
  return (
    <PressableWithScale
      // The row is no button when it holds the switch, whose two buttons nobody would reach by ear.
      accessible={variant !== 'all'}
      accessibilityRole={variant === 'all' ? undefined : 'button'}
      disabled={disabled}
      onPress={openMethods}
      style={styles.row}
    >
      <Animated.View style={[styles.tint, tinted]} />
      {isLoading || !config ? (
        <View style={styles.loader}>
          <Loader size={24} />
        </View>
      ) : (
        <>
          <PaymentModeSwitch
            state={state}
            variant={variant}
            disabled={disabled}
            size={variant === 'all' ? COMPACT_SWITCHER_BUTTON_SIZE : BADGE}
            gap={COMPACT_SWITCHER_BUTTON_GAP}
          />
          <PaymentMethodTexts
            {...config}
            variants={['paragraph.small', 'label.xSmall']}
            lines={1}
            onPress={variant === 'all' ? openMethods : undefined}
            disabled={disabled}
          />
          {!disabled && <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" />}
        </>
      )}
    </PressableWithScale>
  );
}

export const compactPaymentSelectorStylesheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2.5'],
    paddingVertical: spacing['2'],
    paddingHorizontal: spacing['3'],
    borderRadius: borderRadius.sm,
    overflow: 'hidden',
  },
  tint: { ...StyleSheet.absoluteFillObject, backgroundColor: colors.brand.base },
  loader: { flex: 1, alignItems: 'center' },
}));
