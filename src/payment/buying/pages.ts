import { call, delay, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { selectAppState, selectPayment } from '#/backend/auth/selectors';
import { isOnboardingBlocked, markOnboardingBlocked, resumeOnboarding } from '#/backend/onboarding/session';
import { getCustomer, redirection } from '#/foundation/actions/auth';
import { APP_STATE_ACTIVE } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { NavigationService } from '#/foundation/navigation';
import type { RootState } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { isHeldOrRunning } from '#/rental/ride-records';
import { selectRental } from '#/rental/selectors';
import {
  type checkPurchases,
  closePaymentPage,
  endPurchase,
  leaveOpen,
  leftBank,
  type PaymentPage,
  payOnPage,
} from '../actions';
import { InAppBrowserOutcome, openInAppBrowser } from '../in-app-browser';
import { hasReturnedAlone$, isLedBack$ } from '../lost-answers';
import { tellCanceled } from '../outcomes';
import { openOutsidePage, tellUnopened } from '../outside-page';
import { getRidePasses, selectRidePasses } from '../products/packages';
import { getConstraintVouchers } from '../products/vouchers';
import { isBought$, vouchersOf } from './books';
import { selectLeftPurchase, selectOpenPurchases } from './open-purchases';

const tell = (title: TextKey, message?: TextKey) =>
  showAlert({ title: strings(title), message: message && strings(message) });

function* reload$() {
  yield* put(getCustomer());
  yield* put(getConstraintVouchers());
  if ((yield* select(selectRidePasses)).length) yield* put(getRidePasses());
}

export function* tellBought$(thank = () => false) {
  const isThanked = thank();
  if (!isThanked) tell('Packages.buySuccessful');
  yield* reload$();
  // It may have been the fee that held up a new rider. No screen thanks for that, and nobody rides before it is paid.
  const isFree = !isThanked && !isHeldOrRunning(yield* select(selectRental));
  if (isFree && isOnboardingBlocked()) yield* put(redirection());
}

/**
 * Tells that the purchase isn't confirmed. It may still be paid, or never have arrived; the rider hears of it when
 * it is paid.
 */
export function* tellPending$(packageCode: string) {
  tell('Packages.buyPendingTitle', 'Packages.buyPendingMessage');
  yield* put(leaveOpen(packageCode));
  yield* reload$();
}

/** Ends the purchase if the operator's books show that it is paid. */
function* settle$(packageCode: string, looks?: number, thank?: () => boolean): SagaGenerator<boolean> {
  const open = yield* select(selectLeftPurchase, packageCode);
  if (!open || !(yield* isBought$(vouchersOf(packageCode), open.held, looks))) return false;
  // Another look may have been faster, or the rider has pressed again.
  if (!(yield* select(selectLeftPurchase, packageCode))) return false;
  yield* put(endPurchase(packageCode));
  if (open.isOfNewRider) {
    // The bank's link leads to the wallet, also when it comes after the operator has let the rider through.
    if (NavigationService.isInFront('Payment')) markOnboardingBlocked();
    else resumeOnboarding();
  }
  yield* tellBought$(thank);
  return true;
}

/** Tells the rider how the purchase ended, as the operator's books have it. True when it is paid. */
function* tellEnd$(packageCode: string, isGone: boolean) {
  if (yield* settle$(packageCode)) return true;
  const open = yield* select(selectLeftPurchase, packageCode);
  // Somebody else has told it, or is about to.
  if (!open) return false;
  if (isGone && open.held !== undefined) tellCanceled();
  // The page may still be open in the phone's browser.
  else tell('Packages.alertPendingTitle', 'Packages.alertPendingDescription');
  yield* put(leaveOpen(packageCode));
  yield* reload$();
  return false;
}

const selectPurchasesOnPages = (state: RootState) => selectOpenPurchases(state).filter(({ page }) => page);

/** Tells what became of the purchases that the rider was sent to a page for. */
export function* checkPurchases$({ payload: thank }: ReturnType<typeof checkPurchases>) {
  const open = yield* select(selectPurchasesOnPages);
  for (const { packageCode } of open) yield* settle$(packageCode, undefined, thank);
  const left = yield* select(selectPurchasesOnPages);
  if (!open.length) yield* reload$();
  else if (left.length === open.length) yield* tellPending$(open[open.length - 1].packageCode);
}

/** How a visit to a page ended. "away": the rider pays outside, and hears how it ended when they are back. */
type Visit = 'unopened' | 'away' | 'unpaid' | 'over';

/** Asks before a page opens again that the rider has left: they may have meant to pay in another way. */
export const askToReturn = () =>
  new Promise<boolean>((answer) => {
    showAlert({
      title: strings('Packages.alertPendingTitle'),
      message: strings('Alert.outOfAppPaymentDescription'),
      cancelable: false,
      buttons: [
        { text: strings('Map.cancel'), style: 'cancel', onPress: () => answer(false) },
        { text: strings('Map.ok'), onPress: () => answer(true) },
      ],
    });
  });

/** Leads the rider to where they pay. */
export function* visitPage$(packageCode: string, page: PaymentPage): SagaGenerator<Visit> {
  const { address, place } = page;
  if (place === 'app') {
    yield* put(payOnPage({ packageCode, page }));
    NavigationService.navigate('PaymentWebView', { uri: address });
    return 'away';
  }
  if (place === 'browser') {
    const isOpen = yield* call(openOutsidePage, address);
    yield* put(isOpen ? payOnPage({ packageCode, page }) : endPurchase(packageCode));
    return isOpen ? 'away' : 'unopened';
  }
  yield* put(payOnPage({ packageCode, page }));
  const outcome = yield* call(openInAppBrowser, address);
  if (outcome === InAppBrowserOutcome.Failed) {
    tellUnopened();
    yield* put(endPurchase(packageCode));
    return 'unopened';
  }
  // After a return by a link, the wallet says how the payment ended.
  if (outcome === InAppBrowserOutcome.ReturnedToApp) return 'over';
  const isGone = outcome === InAppBrowserOutcome.Closed;
  return (yield* tellEnd$(packageCode, isGone)) ? 'over' : 'unpaid';
}

function* isClosedAlone$() {
  const { link } = yield* race({ closed: take(closePaymentPage), link: take(leftBank) });
  return !link;
}

/**
 * Tells riders how their payment ended when they come back without a link, because they closed the page or the
 * link got lost. With a link, the wallet tells it.
 */
export function* followVisit$({ payload: { packageCode, page } }: ReturnType<typeof payOnPage>) {
  if (page.place === 'sheet') return;
  const isInside = page.place === 'app';
  if (yield* call(isInside ? isClosedAlone$ : hasReturnedAlone$)) yield* tellEnd$(packageCode, isInside);
  // The link may have said that the bank takes its time.
  else if (yield* select(selectLeftPurchase, packageCode)) yield* put(leaveOpen(packageCode));
}

/** Milliseconds. */
const PAUSES = { first: 5000, longest: 60_000 };

/**
 * Looks for late confirmations: some banks confirm minutes later. Once the operator's time is over, the next start
 * of the app asks again.
 */
export function* awaitConfirmations$() {
  const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
  let pause = PAUSES.first;
  // The pauses are counted, not the time: phones sleep through it, and clocks are set back.
  for (let waited = 0; waited < minutes * 60_000; ) {
    yield* delay(pause);
    if ((yield* select(selectAppState)) !== APP_STATE_ACTIVE) continue;
    waited += pause;
    pause = Math.min(2 * pause, PAUSES.longest);
    const open = (yield* select(selectOpenPurchases)).filter(({ isTold }) => isTold);
    if (!open.length) return;
    for (const { packageCode } of open) yield* settle$(packageCode, 1);
  }
}

/**
 * Goes on with the purchases that were open at the last end of the app: the phone may have ended it while the
 * rider was at the bank.
 */
export function* takeUpPurchases$() {
  const stored = yield* select(selectOpenPurchases);
  if (!stored.length) return;
  const isLedBack = yield* call(isLedBack$);
  for (const { packageCode, isTold, until } of stored) {
    if (!(yield* select(selectLeftPurchase, packageCode))) continue;
    // A rider who has long given up the purchase only wants to hear that it was paid after all.
    if (isLedBack || isTold || until < now()) yield* put(leaveOpen(packageCode));
    else yield* tellEnd$(packageCode, false);
  }
}
