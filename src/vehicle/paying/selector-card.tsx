/*
 * Shows the payer of the ride as a raised card with a badge or switch, two texts and a caret. It
 * takes the same props as the compact row and builds on the same hooks and parts, but marks
 * business with a growing frame instead of a tint. The balance gives the texts and the switch
 * state, and the shared progress value animates the frame together with the switch's mark.
 */
import Animated, { interpolateColor, useAnimatedStyle } from 'react-native-reanimated';
import { Card, Icon, Loader, StyleSheet, useStyles, useTheme } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { useAuthorizedAction } from '#/map/sheets';
import { PaymentMethodTexts } from './method-texts';
import { PaymentModeSwitch, type PaymentVariant } from './mode-switch';
import { usePaymentBalanceSwitch, usePaymentMethodConfig } from './payment-method';

/**
 * The contract of both selectors, the card and the compact row.
 */
export interface PaymentSelectorProps {
  /** Who pays: "default", "personal" or "business", however written. */
  selectedPaymentBalance?: string;
  /**
   * With "all" the switch is shown and the texts become a button of their own; the other two show
   * a fixed badge and leave the press to the whole selector.
   */
  variant: PaymentVariant;
  /** The choice is fixed: a hold or a ride is paid as it was begun. */
  disabled?: boolean;
  isLoading?: boolean;
}

/**
 * Above the limit of 40 in PaymentModeSwitch, so the fixed badge here gets the larger icon.
 */
export const PAYMENT_SWITCHER_BUTTON_SIZE = 44;

/** How the ride is paid. */
export function PaymentSelectorCard({
  selectedPaymentBalance,
  variant,
  disabled = false,
  isLoading = false,
}: PaymentSelectorProps) {
  const styles = useStyles(sheet);
  const { brand, bg } = useTheme().colors;
  const run = useAuthorizedAction();
  const config = usePaymentMethodConfig(selectedPaymentBalance);
  const state = usePaymentBalanceSwitch(selectedPaymentBalance, 'card');
  const { paymentAnimation, openPaymentMethods } = state;
  const openMethods = () => run(openPaymentMethods);
  // Halfway through the move the frame is 1 wide and its colour is midway between white and the
  // brand colour; at rest it is 0 wide for private and 2 for business.
  const framed = useAnimatedStyle(() => ({
    borderWidth: 2 * paymentAnimation.get(),
    borderColor: interpolateColor(paymentAnimation.get(), [0, 1], [bg.white, brand.base]),
  }));
  // Without a known balance there is no card, even while loading; the compact row differs by
  // showing its loader then.
  if (!config) return null;
  return (
    <Card
      variant="elevated"
      // The card is no button when it holds the switch, whose two buttons nobody would reach by ear.
      accessible={variant !== 'all'}
      accessibilityRole={variant === 'all' ? undefined : 'button'}
      onPress={openMethods}
      disabled={disabled}
    >
      <Animated.View style={[styles.content, framed]}>
        {isLoading ? (
          <Loader size={24} center style={styles.loader} />
        ) : (
          <>
            <PaymentModeSwitch
              state={state}
              variant={variant}
              disabled={disabled}
              size={PAYMENT_SWITCHER_BUTTON_SIZE}
            />
            <PaymentMethodTexts
              {...config}
              variants={['paragraph.medium', 'paragraph.xSmall']}
              lines={2}
              onPress={variant === 'all' ? openMethods : undefined}
              disabled={disabled}
            />
            {!disabled && <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" />}
          </>
        )}
      </Animated.View>
    </Card>
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    padding: spacing['3'],
    borderRadius: borderRadius.md,
  },
  loader: { flex: 1 },
}));
