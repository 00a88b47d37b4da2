import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch, selectCustomer, selectPayment } from '#/backend/auth/selectors';
import { getConstraintVouchersApi, getPackagesApi, getRidePassesApi } from '#/backend/endpoints';
import { getCustomer, redirection } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { GENERIC_REDIRECT } from '#/foundation/constants';
import { bodyOf, reasonOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { endedByLogout } from '#/foundation/session';
import { strings } from '#/foundation/translations';
import { failingWith, watch } from '#/foundation/workflow';
import { showAlert } from '#/platform/alert';
import { payOnPage } from '../actions';
import { readPurchase } from '../buying/answer';
import { countHeld$, sendPurchase$, vouchersOf } from '../buying/books';
import { startPurchase$ } from '../buying/events';
import { tellEnd$ } from '../buying/pages';
import { InAppBrowserOutcome, openInAppBrowser } from '../in-app-browser';
import { openOutsidePage, tellUnopened } from '../outside-page';
import { reloadCustomer$, selectOwnBalance$ } from './account';
import {
  buyPackage,
  buyPackageFail,
  buyPackageRedirect,
  buyPackageSuccess,
  getPackages,
  getPackagesFail,
  getPackagesSuccess,
  getRidePasses,
  getRidePassesFail,
  getRidePassesSuccess,
  selectIsBuying,
  selectPackages,
  selectRidePasses,
} from './packages';
import { withVouchers } from './ride-passes';
import { getConstraintVouchers } from './vouchers';

/** They are loaded once; where the operator has no branch there are none. */
const getPackages$ = failingWith(getPackagesFail, function* ({ payload }: ReturnType<typeof getPackages>) {
  const known = yield* select(selectPackages);
  const branch = yield* select(selectClosestBranch);
  const isNeeded = branch && (payload?.forceReload || !known.length);
  const packages = isNeeded ? bodyOf(yield* call(getPackagesApi, { packagesBranchId: branch.id })) : known;
  yield* put(getPackagesSuccess(packages));
});

const getRidePasses$ = failingWith(getRidePassesFail, function* () {
  const branch = yield* select(selectClosestBranch);
  if (!branch) {
    yield* put(getRidePassesSuccess([]));
    return;
  }
  const passes = bodyOf(yield* call(getRidePassesApi, { branchId: branch.id }));
  const { data: vouchers } = yield* call(getConstraintVouchersApi);
  yield* put(getRidePassesSuccess(withVouchers(passes, vouchers || [])));
});

interface Sale {
  isPass: boolean;
  isSignUpFee: boolean;
  /** The rider stays with the wallet and isn't led on with the onboarding. */
  staysInWallet: boolean;
  packageCode: string;
  onSuccessCallback?: () => void;
}

function* buyPackage$({ payload }: ReturnType<typeof buyPackage>) {
  const { packageToBuy, skipRedirection = false, onSuccessCallback } = payload;
  const { packageCode, timePass: isPass = false } = packageToBuy;
  const { productType, isSignUpFee } = yield* call(startPurchase$, packageToBuy, 'card');
  let isBought = false;
  try {
    yield* call(selectOwnBalance$);
    const { signupFeeSettled: wasFeeSettled = false } = yield* select(selectCustomer);
    const branch = yield* select(selectClosestBranch);
    const answer = yield* call(sendPurchase$, { ...packageToBuy, ...(branch && { branchId: branch.id }) });
    const sale = { isPass, isSignUpFee, packageCode, onSuccessCallback };
    const purchase = readPurchase(answer);
    if (purchase.state === 'unknown') {
      showAlert({ title: strings('Packages.buyFailTitle'), message: strings('Packages.buyFailDescription') });
      throw new Error('The purchase needs a step that the app does not know');
    }
    if (purchase.state === 'open') {
      yield* put(buyPackageRedirect());
      yield* call(payOnPage$, purchase, { ...sale, staysInWallet: skipRedirection });
      return;
    }
    yield* put(buyPackageSuccess(answer.data || {}));
    isBought = true;
    yield* call(thank$, { ...sale, staysInWallet: skipRedirection || wasFeeSettled });
  } catch (error) {
    if (!isBought) analytics.track(AnalyticsEvent.PurchaseFailed, { productType, reason: reasonOf(error) });
    yield* put(setError({ error, action: buyPackageFail }));
  } finally {
    // A second tap on the way was ignored, and nothing else would end its progress.
    if (yield* select(selectIsBuying)) yield* put(buyPackageRedirect());
  }
}

/** Most providers' pages lead back with a link. The others are waited for, and the backend knows the outcome. */
function* payOnPage$({ address, isRedirect }: { address: string; isRedirect: boolean }, sale: Sale) {
  const { provider } = yield* select(selectPayment);
  const { packageCode } = sale;
  const held = yield* countHeld$(vouchersOf(packageCode));
  if (!isRedirect || provider !== GENERIC_REDIRECT) {
    if (yield* call(openOutsidePage, address)) yield* put(payOnPage({ packageCode, held }));
    return;
  }
  const outcome = yield* call(openInAppBrowser, address);
  if (outcome === InAppBrowserOutcome.Failed) {
    tellUnopened();
    return;
  }
  // Where a link has led back, the wallet says how it ended.
  if (outcome !== InAppBrowserOutcome.ReturnedToApp) {
    const isGone = outcome === InAppBrowserOutcome.Closed;
    if (!(yield* tellEnd$({ packageCode, held, isGone }))) return;
  }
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
  if (isPass) {
    yield* call(getRidePasses$);
    const ridePass = (yield* select(selectRidePasses)).find(({ code }) => code === packageCode);
    // The rider may have left the plan meanwhile, which then opens anew.
    if (ridePass) NavigationService.navigate('RidePassPlan', { ridePass, ridePassPurchaseSuccess: true });
    else NavigationService.navigate('RidePasses');
    yield* put(getCustomer());
    return;
  }
  showAlert({ title: strings('Packages.alertSuccess'), message: strings('Packages.alertDescription') });
  yield* call(reloadCustomer$);
  if (staysInWallet) NavigationService.navigate('Payment');
  else yield* put(redirection());
}

export const packagesRoot$ = endedByLogout(function* () {
  yield* watch('latest', getPackages, getPackages$);
  yield* watch('first', buyPackage, buyPackage$);
  yield* watch('latest', getRidePasses, getRidePasses$);
});
