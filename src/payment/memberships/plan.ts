import type { SubscriptionPlan } from '#/foundation/records';
import { getPriceWithCurrency, percentOf, stringsWithPrices } from '#/foundation/texts/prices';
import { strings, type TextKey } from '#/foundation/texts/translations';

type Interval = NonNullable<SubscriptionPlan['interval']>;

const billings: Record<Interval, { billed: TextKey; per: TextKey }> = {
  YEARLY: { billed: 'Subscriptions.billedYearly', per: 'Subscriptions.perYear' },
  MONTHLY: { billed: 'Subscriptions.billedMonthly', per: 'Subscriptions.perMonth' },
  WEEKLY: { billed: 'Subscriptions.billedWeekly', per: 'Subscriptions.perWeek' },
  DAILY: { billed: 'Subscriptions.billedDaily', per: 'Subscriptions.perDay' },
};
export const billingOf = (interval?: string) => billings[interval as Interval] ?? billings.MONTHLY;

export const planName = ({ name, description, code }: SubscriptionPlan) => name || description || code;

/** "€9.99". */
export const formatPlanPrice = ({ currency, price, value }: SubscriptionPlan) =>
  getPriceWithCurrency(Number(price ?? value) || 0, currency, 2);

/** One line that speaks for a plan. The part that stands out comes first. */
type Benefit = [text: string] | [amount: string, text: string];

function creditOf({ value, monetary, currency }: SubscriptionPlan): Benefit | null {
  if (!value) return null;
  if (monetary === false) return [String(value), strings('Membership.minutesToRideVehicles')];
  const credit = strings(value === 1 ? 'Membership.credit' : 'Membership.credits');
  return [getPriceWithCurrency(value, currency), strings('Membership.creditsToRideVehicles', { credit })];
}

/** What speaks for a plan, line by line. */
export function benefitsOf(plan: SubscriptionPlan): Benefit[] {
  const { currency, description, details, discount, numberOfRentals, rentalRebate } = plan;
  const rebate = rentalRebate && stringsWithPrices('Membership.rentalRebate', currency, { rentalRebate });
  const offPackages = Number(details?.discountOnPackages ?? 0);
  const lines: (Benefit | null)[] = [
    [description || rebate || ''],
    creditOf(plan),
    discount ? [`${percentOf(discount)}%`, strings('Membership.discountOnRides')] : null,
    numberOfRentals ? [strings('Membership.benefitsOfMembership', { numberOfRentals })] : null,
    [strings('Membership.noMinimumMembership')],
    [strings('Membership.purchasedFundsText')],
    details?.freeUnlocks ? [strings('Membership.freeUnlocks')] : null,
    offPackages > 0 ? [strings('Membership.discountOnPackages', { discount: percentOf(offPackages) })] : null,
  ];
  return lines.filter((line): line is Benefit => Boolean(line?.[0]));
}
