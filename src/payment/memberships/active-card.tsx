import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { dayjs, formatDateString } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import type { SubscriptionPlan, UserSubscriptionRecord } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { CheckCircle } from '../products/balance/benefit';
import { StatusBadge } from '../promotions/status-badge';
import { billingOf, formatPlanPrice, planName } from './plan';
import { STATUS_BADGE_MAP } from './standing';

interface ActiveSubscriptionCardProps {
  subscription: UserSubscriptionRecord;
  /** The rider's plan as it is on offer now. */
  matchingPlan?: SubscriptionPlan;
  onCancel(): void;
}

/** The rider's membership: what it costs, and when it is paid next or ends. */
export function ActiveSubscriptionCard({
  subscription: { state, subscription: plan, switchingTarget, validUntil },
  matchingPlan,
  onCancel,
}: ActiveSubscriptionCardProps) {
  const { BLACK, BLUE, GRAY_400, GRAY_700, WHITE } = Colors.colors;
  const { billed, per } = billingOf(plan.interval ?? matchingPlan?.interval);
  const badge = STATUS_BADGE_MAP[state];
  const priced = matchingPlan ?? (plan.price === undefined ? undefined : plan);
  const text = { color: inkOn(WHITE, BLACK) };
  const grey = { color: inkOn(WHITE, GRAY_700) };
  const divider = <View style={[styles.divider, { backgroundColor: GRAY_400 }]} />;
  return (
    <View style={[styles.card, { backgroundColor: WHITE, borderColor: GRAY_400 }]}>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={[styles.name, text]}>{planName(plan)}</Text>
          <Text style={grey}>{strings(billed)}</Text>
        </View>
        {badge && <StatusBadge variant={badge.variant} label={strings(badge.labelKey)} />}
      </View>
      {divider}
      <View style={[styles.row, styles.middle]}>
        <Text style={[styles.price, text]}>
          {priced ? formatPlanPrice(priced) : plan.name}
          {priced && <Text style={[styles.per, grey]}> {strings(per)}</Text>}
        </Text>
        <CheckCircle size={20} />
      </View>
      {divider}
      <View style={[styles.row, styles.middle]}>
        {state === 'SWITCHING' ? (
          <Text style={[styles.words, text]}>
            {strings('Subscriptions.transitionInfo', {
              days: Math.max(0, dayjs(validUntil).diff(now(), 'day')),
              plan: switchingTarget?.description || switchingTarget?.name || '',
            })}
          </Text>
        ) : (
          <Text style={[styles.words, grey]}>
            {strings(state === 'CANCELLED' ? 'Subscriptions.until' : 'Subscriptions.nextBilling')}{' '}
            <Text style={text}>{formatDateString(validUntil)}</Text>
          </Text>
        )}
        {state !== 'EXPIRED' && state !== 'CANCELLED' && (
          <TouchableOpacity accessibilityRole="button" hitSlop={8} onPress={onCancel}>
            <Text style={[styles.cancel, { color: inkOn(WHITE, BLUE) }]}>
              {strings('Subscriptions.cancel')}
            </Text>
          </TouchableOpacity>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderRadius: 8, borderWidth: 1 },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  middle: { alignItems: 'center' },
  words: { flex: 1, gap: 4 },
  name: { fontSize: 16, fontWeight: '700' },
  divider: { height: 1 },
  price: { flexShrink: 1, fontSize: 20, fontWeight: '700', fontVariant: ['tabular-nums'] },
  per: { fontSize: 14, fontWeight: '400' },
  cancel: { fontSize: 15, fontWeight: '600' },
});
