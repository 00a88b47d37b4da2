import { findCurrent } from '#/backend/queries/subscriptions';
import type { SubscriptionPlan, UserSubscriptionRecord } from '#/foundation/records';
import type { TextKey } from '#/foundation/texts/translations';

interface Badge {
  variant: string;
  labelKey: TextKey;
}

const active: Badge = { variant: 'active', labelKey: 'Subscriptions.status.ACTIVE' };
const switching: Badge = { variant: 'switching', labelKey: 'Subscriptions.status.PLAN_SWITCHING' };

export const STATUS_BADGE_MAP: { [state in UserSubscriptionRecord['state']]?: Badge } = {
  RENEWING: active,
  CANCELLED: { variant: 'cancelled', labelKey: 'Subscriptions.status.CANCELED' },
  SWITCHING: switching,
  EXPIRED: { variant: 'expired', labelKey: 'Subscriptions.status.EXPIRED' },
  SWITCHED: active,
};

/** What the rider has, and what they may do about it with the plan that they look at. */
export function standingOf(
  subscriptions: UserSubscriptionRecord[] | undefined,
  plans: SubscriptionPlan[],
  selectedPlanCode: string,
) {
  const userSubscription = findCurrent(subscriptions);
  const isSwitching = userSubscription?.state === 'SWITCHING';
  // A cancelled membership still runs, and is only taken up again by buying.
  const isOpenToBuy = !userSubscription || userSubscription.state === 'CANCELLED';
  const activeCode = isOpenToBuy ? undefined : userSubscription.subscription.code;
  const switchingTargetCode = isSwitching ? userSubscription.switchingTarget?.code : undefined;
  const isHeld = [activeCode, switchingTargetCode].includes(selectedPlanCode);
  // Nothing can be changed before the operator has said what the rider has: they could pay a second time.
  const canChange = Boolean(subscriptions) && plans.length > 0;
  return {
    userSubscription,
    isSwitching,
    activeCode,
    switchingTargetCode,
    showBuyButton: canChange && isOpenToBuy,
    showSwitchButton: canChange && !isOpenToBuy && !isHeld,
  };
}

export function getBadgeVariant(
  { code, highlight }: SubscriptionPlan,
  activeCode?: string,
  switchingTargetCode?: string,
): Badge | undefined {
  if (code === activeCode) return active;
  if (code === switchingTargetCode) return switching;
  return highlight ? { variant: 'mostPopular', labelKey: 'Subscriptions.popular' } : undefined;
}
