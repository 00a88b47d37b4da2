import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';

/** What the rider reads at the end of adding a payment method, whatever way it went. */

export const tellSourceAdded = () =>
  showAlert({
    title: strings('Payment.sourceAddedTitle'),
    message: strings('Payment.sourceAddedDescription'),
  });

export const tellSourceNotAdded = () =>
  showAlert({
    title: strings('Payment.sourceNotAddedTitle'),
    message: strings('Payment.sourceNotAddedDescription'),
  });

/** Tells that the bank or provider has led back with a no. */
export function tellRedirectFailed() {
  analytics.track(AnalyticsEvent.PaymentMethodAddFailed, { provider: undefined, reason: 'redirect_failed' });
  tellSourceNotAdded();
}

export const tellCanceled = () =>
  showAlert({ title: strings('Payment.canceled'), message: strings('Payment.canceledMessage') });
