import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import type { SubscriptionPlan } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { BenefitBulletPoint, CheckCircle } from '../products/balance/benefit';
import { StatusBadge } from '../promotions/status-badge';
import { benefitsOf, formatPlanPrice, planName } from './plan';
import type { getBadgeVariant } from './standing';

interface PlanCardProps {
  plan: SubscriptionPlan;
  isSelected: boolean;
  badge: ReturnType<typeof getBadgeVariant>;
  onSelect(code: string): void;
}

/** A plan with its price. A plan that the rider already has, or will have, can't be chosen. */
export function PlanCard({ plan, isSelected, badge, onSelect }: PlanCardProps) {
  const { BLACK, GRAY_400, SUCCESS, WHITE } = Colors.colors;
  const isActive = badge?.variant === 'active';
  const isHeld = isActive || badge?.variant === 'switching';
  const text = { color: inkOn(WHITE, BLACK) };
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={isSelected && !isHeld}
      activeOpacity={0.7}
      disabled={isHeld}
      onPress={() => onSelect(plan.code)}
      style={[
        styles.card,
        { backgroundColor: WHITE, borderColor: isActive ? SUCCESS : GRAY_400 },
        isActive && styles.active,
      ]}
    >
      {!isHeld && (
        <View style={styles.mark}>
          {isSelected ? <CheckCircle size={20} /> : <View style={[styles.ring, { borderColor: GRAY_400 }]} />}
        </View>
      )}
      {badge && (
        <View style={styles.badge}>
          <StatusBadge variant={badge.variant} label={strings(badge.labelKey)} />
        </View>
      )}
      <Text adjustsFontSizeToFit numberOfLines={1} style={[styles.price, text]}>
        {formatPlanPrice(plan)}
      </Text>
      <Text numberOfLines={2} style={[styles.name, text]}>
        {planName(plan)}
      </Text>
    </TouchableOpacity>
  );
}

/** What speaks for a plan. */
export const PlanFeatureList = ({ plan }: { plan: SubscriptionPlan }) => (
  <View style={styles.features}>
    <Text accessibilityRole="header" style={[styles.heading, { color: ink() }]}>
      {strings('Subscriptions.membershipIncludes')}
    </Text>
    {benefitsOf(plan).map(([first, text]) => (
      <BenefitBulletPoint
        key={`${first} ${text}`}
        text={
          text ? (
            <Text>
              <Text style={styles.amount}>{first}</Text> {text}
            </Text>
          ) : (
            first
          )
        }
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  card: {
    // Only the price makes the card wider.
    minWidth: 134,
    minHeight: 130,
    justifyContent: 'flex-end',
    gap: 6,
    padding: 12,
    // The mark stands above the price.
    paddingTop: 38,
    borderRadius: 8,
    borderWidth: 1,
    ...cardShadow,
  },
  active: { borderWidth: 2 },
  mark: { position: 'absolute', top: 12, start: 12 },
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 1 },
  badge: { position: 'absolute', top: -10, end: 8 },
  price: { fontSize: 20, fontWeight: '700', fontVariant: ['tabular-nums'] },
  name: { maxWidth: 110, fontSize: 14, lineHeight: 18 },
  features: { gap: 12 },
  heading: { fontSize: 16, fontWeight: '700' },
  amount: { fontWeight: '700' },
});
