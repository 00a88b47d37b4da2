import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch, selectCustomer, selectPayment } from '#/backend/auth/selectors';
import { buyPackageApi } from '#/backend/endpoints';
import { getCustomer, redirection } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { GENERIC_REDIRECT } from '#/foundation/constants';
import { bodyOf, reasonOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { endPurchase, type PaymentPage } from '../actions';
import { isLost } from '../lost-answers';
import { reloadCustomer$, selectOwnBalance$ } from '../products/account';
import { getRidePasses$ } from '../products/package-workflows';
import {
  type buyPackage,
  buyPackageFail,
  buyPackageRedirect,
  buyPackageSuccess,
  selectIsBuying,
  selectRidePasses,
} from '../products/packages';
import { getConstraintVouchers } from '../products/vouchers';
import { readPurchase } from './answer';
import { startPurchase$ } from './events';
import { order$ } from './order';
import { askToReturn, tellPending$, visitPage$ } from './pages';

interface Sale {
  isPass: boolean;
  isSignUpFee: boolean;
  /** The rider stays with the wallet and isn't led on with the onboarding. */
  staysInWallet: boolean;
  packageCode: string;
  onSuccessCallback?: () => void;
}

/** Buys a package or ride pass with the stored card, or with what Apple's sheet gave. */
export function* buyPackage$({ payload }: ReturnType<typeof buyPackage>) {
  const { packageToBuy, skipRedirection = false, onSuccessCallback } = payload;
  const { packageCode, timePass: isPass = false, token } = packageToBuy;
  const { productType, isSignUpFee } = yield* call(startPurchase$, packageToBuy, 'card');
  let isBought = false;
  try {
    yield* call(selectOwnBalance$);
    const { signupFeeSettled: wasFeeSettled = false } = yield* select(selectCustomer);
    const branch = yield* select(selectClosestBranch);
    const purchase = { ...packageToBuy, ...(branch && { branchId: branch.id }) };
    const ordered = yield* order$({
      packageCode,
      way: token ? 'token' : 'card',
      isNewEachTime: Boolean(token),
      async send(key) {
        const answer = await buyPackageApi(purchase, key);
        // An answer without a body counts as none: it may have named the page where the bank asks.
        bodyOf(answer);
        return answer;
      },
    });
    if ('isTold' in ordered) return;
    if ('isApproved' in ordered) {
      yield* tellPending$(packageCode);
      return;
    }
    const sale = { isPass, isSignUpFee, packageCode, onSuccessCallback };
    const page =
      'page' in ordered
        ? ordered.page
        : 'answer' in ordered && (yield* readPage$(packageCode, ordered.answer));
    if (page) {
      yield* put(buyPackageRedirect());
      if ('page' in ordered && !(yield* call(askToReturn))) return;
      yield* call(payOnPage$, page, { ...sale, staysInWallet: skipRedirection });
      return;
    }
    yield* put(endPurchase(packageCode));
    yield* put(buyPackageSuccess(('answer' in ordered && ordered.answer.data) || {}));
    isBought = true;
    yield* call(thank$, { ...sale, staysInWallet: skipRedirection || wasFeeSettled });
  } catch (error) {
    if (!isBought) {
      analytics.track(AnalyticsEvent.PurchaseFailed, { productType, reason: reasonOf(error) });
      if (isLost(error)) yield* tellPending$(packageCode);
    }
    yield* put(setError({ error, action: buyPackageFail }));
  } finally {
    // A second tap while the purchase was under way has set the progress again, and nothing else would end it.
    if (yield* select(selectIsBuying)) yield* put(buyPackageRedirect());
  }
}

/** The page where the rider still has to agree. Undefined when the purchase is paid. */
function* readPage$(packageCode: string, answer: Parameters<typeof readPurchase>[0]) {
  const purchase = readPurchase(answer);
  if (purchase.state === 'paid') return undefined;
  if (purchase.state === 'unknown') {
    yield* put(endPurchase(packageCode));
    showAlert({ title: strings('Packages.buyFailTitle'), message: strings('Packages.buyFailDescription') });
    throw new Error('The purchase needs a step that the app does not know');
  }
  // Most providers' pages lead back with a link. The others are waited for.
  const isAwaited = purchase.isRedirect && (yield* select(selectPayment)).provider === GENERIC_REDIRECT;
  return { address: purchase.address, place: isAwaited ? 'sheet' : 'browser' } satisfies PaymentPage;
}

function* payOnPage$(page: PaymentPage, sale: Sale) {
  if ((yield* visitPage$(sale.packageCode, page)) !== 'over') return;
  sale.onSuccessCallback?.();
  yield* put(getCustomer());
  if (sale.isSignUpFee && !sale.staysInWallet) {
    yield* put(redirection());
    return;
  }
  yield* put(getConstraintVouchers());
  if (sale.isPass) yield* call(getRidePasses$);
}

function* thank$({ isPass, isSignUpFee, staysInWallet, packageCode, onSuccessCallback }: Sale) {
  if (isSignUpFee) {
    analytics.track(AnalyticsEvent.SignupStepCompleted, { step: 'payment_signup_fee', skipped: false });
  }
  onSuccessCallback?.();
  const tellSuccess = () =>
    showAlert({ title: strings('Packages.alertSuccess'), message: strings('Packages.alertDescription') });
  if (isPass) {
    yield* call(getRidePasses$);
    const ridePass = (yield* select(selectRidePasses)).find(({ code }) => code === packageCode);
    // The rider may have left the plan meanwhile, which then opens anew.
    if (ridePass) NavigationService.navigate('RidePassPlan', { ridePass, ridePassPurchaseSuccess: true });
    else {
      tellSuccess();
      NavigationService.navigate('RidePasses');
    }
    yield* put(getCustomer());
    return;
  }
  tellSuccess();
  yield* call(reloadCustomer$);
  if (staysInWallet) NavigationService.navigate('Payment');
  else yield* put(redirection());
}
