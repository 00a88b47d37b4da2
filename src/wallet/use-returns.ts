/*
 * Turns the parameters that a link leaves on the wallet's route into messages, questions and
 * reloads. The handlers run when the route or the business accounts change and when the app's
 * state does, but act only while the app is active. Parameters serve as the list of open work: a
 * handled one is set to null, and one that can't be handled yet stays for a later run.
 */
import { useEffect, useRef } from 'react';
import { getCustomer } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { APPROVED } from '#/foundation/constants';
import type { RouteOf } from '#/foundation/navigation';
import { useAppNavigation } from '#/foundation/navigation';
import { type AppDispatch, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { checkPurchases, scheduleGetCreditCards } from '#/payment/actions';
import { tellRedirectFailed, tellSourceAdded } from '#/payment/outcomes';
import { getConstraintVouchers } from '#/payment/products/vouchers';
import { showAlert } from '#/platform/alert';
import { currentAppState, subscribeAppState } from '#/platform/app-state';
import { selectBusiness, selectBusinessMembership } from '#/profile/business/selectors';
import { leaveBusiness, updateBusinessRequestState } from '#/profile/business/state';
import { type PaymentReturn, readJoinAnswer, readPaymentReturn } from './returns';

/**
 * Without a message the undefined is passed on, and no text is looked up for it.
 */
const tell = (title: TextKey, message?: TextKey) =>
  showAlert({ title: strings(title), message: message && strings(message) });

/** For each way back to the wallet, what the rider reads, and what is loaded anew. */
const answers: Record<PaymentReturn, (dispatch: AppDispatch) => void> = {
  'source added'(dispatch) {
    tellSourceAdded();
    dispatch(scheduleGetCreditCards());
  },
  'source refused': tellRedirectFailed,
  'package bought'(dispatch) {
    dispatch(checkPurchases());
    dispatch(scheduleGetCreditCards());
  },
  'package pending'(dispatch) {
    tell('Packages.buyPendingTitle', 'Packages.buyPendingMessage');
    dispatch(getCustomer());
    dispatch(getConstraintVouchers());
  },
  'package refused'(dispatch) {
    analytics.track(AnalyticsEvent.PurchaseFailed, { productType: 'package', reason: 'redirect_failed' });
    tell('Packages.buyFailTitle', 'Packages.buyFailDescription');
    dispatch(getCustomer());
  },
  'purchase done': (dispatch) => void dispatch(checkPurchases()),
  'purchase pending'(dispatch) {
    tell('Packages.alertPendingTitle', 'Packages.alertPendingDescription');
    dispatch(getCustomer());
  },
};

/** Asks before a link changes anything: anybody can send such a link, so the rider decides. */
const ask = (title: TextKey, message: TextKey | undefined, yes: TextKey, act: () => void) =>
  showAlert({
    title: strings(title),
    message: message && strings(message),
    buttons: [
      { text: strings('Bookings.alertNO'), style: 'cancel' },
      { text: strings(yes), onPress: act },
    ],
  });

/** Handles the links of banks, shops and mails that lead to the wallet. Each is handled once. */
export function useReturns(route: RouteOf<'Payment'>, openBusinessView: () => void) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const business = useAppSelector(selectBusiness);
  const membership = useAppSelector(selectBusinessMembership);
  const params = route.params ?? {};

  const handlePaymentChange = () => {
    const end = readPaymentReturn(params);
    if (end) answers[end](dispatch);
    // A deeplinkPath is cleared even if it led to no answer. Without this step, the next return to
    // the app would show the same message again.
    if (end || params.deeplinkPath) {
      navigation.setParams({ success: null, pending: null, handlePackageBuy: null, deeplinkPath: null });
    }
  };

  const handleBusinessChange = () => {
    // The link can arrive before the accounts are loaded. The parameter then stays, and the change
    // of business or membership runs this again.
    if (params.openBusiness && (business || membership)) {
      openBusinessView();
      navigation.setParams({ openBusiness: null });
    }
    // Only the code of the rider's current membership leads to the question; any other code does
    // nothing.
    if (params.code && membership && membership.code === params.code) {
      const { code } = membership;
      ask('BusinessAccount.businessAccount', 'BusinessAccount.leaveBusiness', 'Bookings.alertYES', () =>
        dispatch(leaveBusiness({ code, showAlert: true })),
      );
      // Cleared once the question is shown, not once it is answered, or each return to the app
      // would add another alert.
      navigation.setParams({ code: null });
    }
    if (params.groupId && params.requestId && params.state) {
      const answer = readJoinAnswer(params);
      // An unreadable answer asks nothing, yet its three parameters are still cleared below.
      if (answer) {
        const yes = answer.state === APPROVED ? 'BusinessAccount.accept' : 'BusinessAccount.deny';
        ask('BusinessAccount.request', undefined, yes, () => dispatch(updateBusinessRequestState(answer)));
      }
      navigation.setParams({ groupId: null, requestId: null, state: null });
    }
  };

  // The app-state listener is registered once, so it would keep the parameters of the first
  // render. Through this ref, refreshed on each render, it calls the newest handlers.
  const latest = useRef(() => {});
  latest.current = () => {
    // In the background nothing is shown or cleared. The parameters wait until the change to
    // active calls this again.
    if (currentAppState() !== 'active') return;
    handlePaymentChange();
    handleBusinessChange();
  };
  useEffect(() => subscribeAppState(() => latest.current()), []);
  // The link may come after the rider, and the business accounts after both.
  useEffect(() => latest.current(), [route.params, business, membership]);
}
