import { select } from 'typed-redux-saga';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { selectPackages } from '../products/packages';

/** Reports what the rider sets out to buy to the operator. */
export function* startPurchase$(
  { packageCode: code, timePass: isPass = false }: { packageCode: string; timePass?: boolean },
  paymentMethod?: string,
) {
  const offered = yield* select(selectPackages);
  const isSignUpFee = !isPass && offered.some((one) => one.code === code && one.signup);
  const productType = isPass ? ('ride_pass' as const) : ('package' as const);
  const context = isSignUpFee ? 'signup_fee' : 'catalogue';
  analytics.track(AnalyticsEvent.PurchaseStarted, { productType, code, context, paymentMethod });
  return { productType, isSignUpFee };
}
