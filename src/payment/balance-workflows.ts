import { call, put, race, select, take } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import {
  endRentalHistoryApi,
  getBalanceHistoryApi,
  payInvoicesApi,
  requestUnpaidInvoicesApi,
} from '#/backend/endpoints';
import { setError } from '#/foundation/actions/error';
import {
  BALANCE_HISTORY_ELEMENTS_PER_PAGE,
  BALANCE_HISTORY_SORT_TYPE,
  BALANCE_HISTORY_TYPES,
} from '#/foundation/constants';
import { bodyOf, listOf } from '#/foundation/failure';
import type { Invoice } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { failingWith } from '#/foundation/workflow';
import { askInTime$, guided, startGuide } from '#/foundation/workflow/guide';
import { showAlert } from '#/platform/alert';
import * as payment from './actions';

export const requestUnpaidInvoices$ = failingWith(payment.requestUnpaidInvoicesFail, function* () {
  yield* put(payment.requestUnpaidInvoicesSuccess(listOf(yield* call(requestUnpaidInvoicesApi))));
});

/** The numbers of the invoices that can be charged here. */
const idsOf = (invoices: Invoice[]) =>
  invoices.filter(({ retryable }) => retryable).map(({ invoiceId }) => invoiceId);

/** Charges the open invoices. Charging may take longer than anybody waits, and a second press must not charge again. */
function* chargeInvoices$() {
  const open = idsOf(yield* select(({ payment: { unpaidInvoices } }) => unpaidInvoices.invoices));
  const sent = yield* select(({ openChanges }) => openChanges.invoices?.known ?? []);
  // They are charged one after the other: as long as one is left, the call that was sent may be under way.
  const isUnderWay = open.some((id) => sent.includes(id));
  yield* call(sendChange<object, Invoice['invoiceId']>, {
    subject: 'invoices',
    wish: isUnderWay ? sent : open,
    known: open,
    send: payInvoicesApi,
    find: async () => (idsOf(listOf(await requestUnpaidInvoicesApi())).length ? undefined : {}),
  });
}

/** Pays all open invoices at once. Whatever comes of it, the list then shows what is still open. */
export function* payInvoices$() {
  const guide = startGuide();
  try {
    yield* call(chargeInvoices$);
    yield* put(payment.payUnpaidInvoicesSuccess());
    showAlert({
      title: strings('Balance.successful'),
      message: strings('Balance.successfulSubtitle'),
      buttons: [{ text: strings('Balance.done') }],
    });
    guide.leadTo('Payment');
  } catch (error) {
    const report = { flow: 'payment', step: 'pay_unpaid_invoices' } as const;
    yield* put(setError({ error, action: payment.payUnpaidInvoicesFail, report }));
  }
  yield* put(payment.requestUnpaidInvoices());
}

const loadHistoryPage$ = failingWith(
  payment.getBalanceHistoryFail,
  function* ({ payload: { balanceId, pageNumber } }: ReturnType<typeof payment.getBalanceHistory>) {
    const query = {
      page: pageNumber,
      sort: BALANCE_HISTORY_SORT_TYPE,
      size: BALANCE_HISTORY_ELEMENTS_PER_PAGE,
      type: BALANCE_HISTORY_TYPES,
    };
    const entries = listOf(yield* call(getBalanceHistoryApi, { balanceId, query }));
    yield* put(
      payment.getBalanceHistorySuccess({
        balanceHistory: entries.filter(({ value }) => value !== 0),
        nextPage: pageNumber + 1,
        allBalancesFetched: entries.length < BALANCE_HISTORY_ELEMENTS_PER_PAGE,
      }),
    );
  },
);

/**
 * Loads one more page of the history. A page that comes after the list was closed would stand alone in it the next
 * time.
 */
export function* getBalanceHistory$(request: ReturnType<typeof payment.getBalanceHistory>) {
  yield* race({ page: call(loadHistoryPage$, request), closed: take(payment.setInitialBalanceHistory) });
}

export const redirectToSingleRentalHistoryScreen$ = guided(
  payment.getBalanceHistoryFail,
  function* ({ payload }: ReturnType<typeof payment.redirectToSingleRentalHistory>, guide) {
    const ride = bodyOf(yield* askInTime$(() => endRentalHistoryApi(payload)));
    guide.leadTo('RideDetails', { ride });
  },
);
