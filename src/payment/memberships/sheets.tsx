import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ModalBottom, ModalElements, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { CardSummary } from '#/components/legacy/payment-card';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import type { PaymentSource, SubscriptionPlan } from '#/foundation/records';
import { getPaymentTypeLabel, hasLast4 } from '#/foundation/texts/payment-labels';
import { strings } from '#/foundation/texts/translations';
import { formatPlanPrice, planName } from './plan';

interface ConfirmationSheetProps {
  isOpen: boolean;
  isBusy: boolean;
  title: string;
  description?: string;
  /** A warning in place of the description. */
  warning?: string;
  confirmLabel: string;
  secondaryLabel: string;
  onConfirm(): void;
  onSecondary(): void;
  onClose(): void;
}

/** A question with two answers. */
export function ConfirmationSheet({
  isOpen,
  isBusy,
  title,
  description,
  warning,
  confirmLabel,
  secondaryLabel,
  onConfirm,
  onSecondary,
  onClose,
}: ConfirmationSheetProps) {
  const { GRAY_700, ORANGE, PAPAYA_WHIP } = Colors.colors;
  return (
    <ModalBottom isOpen={isOpen} closeModal={onClose} backButtonClose backdropOpacity={0.5}>
      <View style={styles.question}>
        <Text accessibilityRole="header" style={[styles.title, { color: ink() }]}>
          {title}
        </Text>
        {warning ? (
          <View style={[styles.warning, { backgroundColor: PAPAYA_WHIP }]}>
            <Text style={[styles.text, { color: inkOn(PAPAYA_WHIP, ORANGE) }]}>{warning}</Text>
          </View>
        ) : description ? (
          <Text style={[styles.text, { color: ink(GRAY_700) }]}>{description}</Text>
        ) : null}
      </View>
      <ButtonSubmit text={confirmLabel} call={onConfirm} disabled={isBusy} inProgress={isBusy} />
      <ButtonSubmit white text={secondaryLabel} call={onSecondary} />
    </ModalBottom>
  );
}

interface PurchaseSheetProps {
  isOpen: boolean;
  isBusy: boolean;
  plan?: SubscriptionPlan;
  /** The card that pays, now and with each renewal. */
  card?: PaymentSource;
  onConfirm(): void;
  onSwitchPayment(): void;
  onDismiss(): void;
}

export function PurchaseSheet({
  isOpen,
  isBusy,
  plan,
  card,
  onConfirm,
  onSwitchPayment,
  onDismiss,
}: PurchaseSheetProps) {
  if (!plan) return null;
  const { BACKGROUND, BLUE, GRAY_700 } = Colors.colors;
  const grey = { color: ink(GRAY_700) };
  return (
    <ModalBottom isOpen={isOpen} closeModal={onDismiss} backButtonClose backdropOpacity={0.5}>
      <View style={styles.row}>
        <Icon name="credit-card" size={28} color={ink()} />
        <View style={styles.words}>
          <Text accessibilityRole="header" style={[styles.name, { color: ink() }]}>
            {planName(plan)}
          </Text>
          {plan.name && plan.description ? <Text style={grey}>{plan.description}</Text> : null}
        </View>
        <Text style={[styles.price, { color: ink() }]}>{formatPlanPrice(plan)}</Text>
      </View>
      <ModalElements.Separator hasLine style={styles.separator} />
      {card && (
        <View style={[styles.row, styles.payment]}>
          <CardSummary card={card} textStyle={{ color: ink() }} />
          <TouchableOpacity accessibilityRole="button" hitSlop={8} onPress={onSwitchPayment}>
            <Text style={[styles.link, { color: inkOn(BACKGROUND, BLUE) }]}>
              {strings('Subscriptions.switch')}
            </Text>
          </TouchableOpacity>
        </View>
      )}
      <Text style={[styles.terms, grey]}>
        {hasLast4(card)
          ? strings('Subscriptions.purchaseDisclaimer', { last4: card?.last4 })
          : strings('Subscriptions.purchaseDisclaimerAlt', { paymentType: getPaymentTypeLabel(card) })}
      </Text>
      <ButtonSubmit
        text={strings('Subscriptions.membershipBuy')}
        call={onConfirm}
        disabled={isBusy}
        inProgress={isBusy}
      />
    </ModalBottom>
  );
}

const styles = StyleSheet.create({
  question: { gap: 16, paddingTop: 8, paddingBottom: 24 },
  title: { fontSize: 20, fontWeight: '700', textAlign: 'center' },
  text: { fontSize: 15, lineHeight: 21, textAlign: 'center' },
  warning: { padding: 12, borderRadius: 8 },
  row: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 4 },
  name: { fontSize: 16, fontWeight: '700' },
  price: { fontSize: 20, fontWeight: '700', fontVariant: ['tabular-nums'] },
  separator: { marginVertical: 16 },
  payment: { alignItems: 'center', justifyContent: 'space-between' },
  link: { fontSize: 15, fontWeight: '600' },
  terms: { fontSize: 13, lineHeight: 18, marginTop: 16, marginBottom: 20 },
});
