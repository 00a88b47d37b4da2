import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { BUSINESS } from '#/foundation/constants';

export type PaymentMode = 'personal' | 'business';

/** The card provider by its name in the operators' reports, such as "stripe". */
export const normalizeProvider = (paymentMethods?: { provider?: string } | null) =>
  paymentMethods?.provider?.toLowerCase() || undefined;

export function trackPaymentMethodAdded(provider: string | undefined, context: 'signup' | 'wallet') {
  analytics.track(AnalyticsEvent.PaymentMethodAdded, { provider, context });
  if (context === 'signup') {
    analytics.track(AnalyticsEvent.SignupStepCompleted, { step: 'payment_add', skipped: false });
  }
}

/** Whatever the rider has chosen that isn't the company pays privately: an account, a balance, or nothing yet. */
export const toPaymentMode = (value: unknown): PaymentMode =>
  typeof value === 'string' && value.toLowerCase() === BUSINESS ? 'business' : 'personal';

/** `surface` names the control, such as "payment_methods". */
export function trackPaymentModeChanged(previous: unknown, to: PaymentMode, surface: string) {
  const from = toPaymentMode(previous);
  if (from !== to) analytics.track(AnalyticsEvent.PaymentModeChanged, { from, to, surface });
}

export const trackPaymentModeSelected = (mode: PaymentMode) =>
  analytics.track(AnalyticsEvent.PaymentModeSelected, { mode });
