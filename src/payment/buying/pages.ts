import { call, put, race, take } from 'typed-redux-saga';
import { getCustomer } from '#/foundation/actions/auth';
import { strings, type TextKey } from '#/foundation/translations';
import { showAlert } from '#/platform/alert';
import { closePaymentPage, leftBank, type payOnPage } from '../actions';
import { hasReturnedAlone$ } from '../lost-answers';
import { tellCanceled } from '../outcomes';
import { getConstraintVouchers } from '../products/vouchers';
import { isBought$, vouchersOf } from './books';

const tell = (title: TextKey, message?: TextKey) =>
  showAlert({ title: strings(title), message: message && strings(message) });

function* reload$() {
  yield* put(getCustomer());
  yield* put(getConstraintVouchers());
}

export function* tellBought$() {
  tell('Packages.buySuccessful');
  yield* reload$();
}

interface Visit {
  packageCode: string;
  /** How many of it the rider held before; unknown while the operator couldn't say. */
  held?: number;
  /** Nobody can pay there any more. */
  isGone: boolean;
}

/** Says what the operator's books say. True when it is bought. */
export function* tellEnd$({ packageCode, held, isGone }: Visit) {
  if (yield* isBought$(vouchersOf(packageCode), held)) {
    yield* tellBought$();
    return true;
  }
  if (isGone && held !== undefined) tellCanceled();
  // It may still be open in the phone's browser.
  else tell('Packages.alertPendingTitle', 'Packages.alertPendingDescription');
  yield* reload$();
  return false;
}

function* isClosedAlone$() {
  const { link } = yield* race({ closed: take(closePaymentPage), link: take(leftBank) });
  return !link;
}

/**
 * The pages of banks lead back with a link, and the wallet tells how it ended. Who comes back without one, because
 * they closed the page or the link got lost, hears it here.
 */
export function* followPurchase$({ payload }: ReturnType<typeof payOnPage>) {
  const { isInside = false, ...purchase } = payload;
  if (!(yield* call(isInside ? isClosedAlone$ : hasReturnedAlone$))) return;
  yield* tellEnd$({ ...purchase, isGone: isInside });
}
