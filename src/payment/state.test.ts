/*
 * Runs lists of actions through the real payment reducer and compares the states that come out,
 * without a store or workflows.
 */
import { toFailure } from '#/foundation/failure';
import * as payment from './actions';
import { paymentReducer } from './state';

type Actions = Parameters<typeof paymentReducer>[1][];
/**
 * Starts from undefined, which makes the reducer use its initial state. It needs at least one
 * action, or the result is undefined.
 */
const after = (...actions: Actions) =>
  actions.reduce<ReturnType<typeof paymentReducer> | undefined>(paymentReducer, undefined)!;

test('a card that the bank wants to confirm is no longer being added, and not added either', () => {
  const failed = payment.addCreditCardFail(toFailure('No'));
  const added = payment.addBusinessCreditCardSuccess({ id: 'card_1' });
  const again = [
    payment.addCreditCard({ token: 't' }),
    payment.addBusinessCreditCard({ token: 't', userGroupId: 1 }),
  ];
  const before = after(failed, added);
  // Equality also shows that starting to add again keeps the earlier failure and the earlier card.
  expect(after(failed, added, ...again, payment.addCreditCardRedirect())).toEqual(before);
});

test('a provider’s form never serves a second payer', () => {
  const form = payment.getApcoPaymentSuccess({ url: 'https://pay.example', xml: '<Rider/>' });
  // Merely asking for a new form drops the old one, before any answer.
  expect(after(form, payment.getApcoPayment({ userGroupId: 1 })).getApcoPayment.response).toEqual({});
  const setup = payment.getStripeSetupSuccess({ clientSecret: 's' });
  expect(after(setup, payment.getStripeSetup()).stripePayment.stripeSetup).toBeUndefined();
});

test('the balance history grows page by page until it is closed', () => {
  const page = (entries: number, nextPage: number) =>
    payment.getBalanceHistorySuccess({
      balanceHistory: Array.from({ length: entries }, () => ({ value: 1 })),
      nextPage,
      allBalancesFetched: entries < 50,
    });
  // A full page of 50 and a last one of 12 make 62 entries; 12 is under 50, so the history is
  // complete.
  const { balanceHistory } = after(page(50, 1), page(12, 2));
  expect(balanceHistory).toMatchObject({ nextPage: 2, allBalancesFetched: true });
  expect(balanceHistory.balanceHistoryList).toHaveLength(62);
  // An unknown action leaves the initial state, which closing must restore exactly.
  expect(after(page(50, 1), payment.setInitialBalanceHistory())).toEqual(after({ type: 'nothing' }));
});
