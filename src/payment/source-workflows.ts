/*
 * Loads, polls, removes and promotes payment sources, for the rider and for a business account. A
 * change goes through sendChange, which gets one function to send it and another to look for its
 * effect in the list; after that the success action is put and the matching list is requested
 * again, because its order tells which source is the default. The two loaders also return their
 * list, so that the polling workflow can call them directly and compare one round with the next.
 */
import { call, delay, put, select } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import {
  deletePaymentSourceApi,
  getCreditCardsApi,
  type HeldSource,
  setPaymentDefaultApi,
} from '#/backend/endpoints';
import { now } from '#/foundation/dates/clock';
import { recordsOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { withAuthorization } from '#/foundation/workflow/session';
import * as payment from './actions';
import { loadSources } from './lost-answers';

export const getCreditCards$ = withAuthorization(
  failingWith(payment.getCreditCardsFail, function* () {
    const cards = recordsOf(yield* call(getCreditCardsApi));
    yield* put(payment.getCreditCardsSuccess(cards));
    // Returned as well as stored: scheduleGetCreditCards$ compares this list with the one before.
    return cards;
  }),
  payment.getCreditCardsFail,
);

/**
 * Only the payload is asked for, so that scheduleGetCreditCards$ can call this with a plain object
 * instead of a full action.
 */
export const getBusinessCreditCards$ = failingWith(
  payment.getBusinessCreditCardsFail,
  function* ({ payload }: Pick<ReturnType<typeof payment.getBusinessCreditCards>, 'payload'>) {
    const cards = recordsOf(yield* call(getCreditCardsApi, payload));
    yield* put(payment.getBusinessCreditCardsSuccess(cards));
    return cards;
  },
);

/** Milliseconds. */
const PATIENCE = 30_000;
/**
 * Milliseconds between two rounds, on top of the time that the requests take. With quick answers,
 * rounds start at about 0, 5, 10, 15, 20 and 25 seconds.
 */
const PAUSE = 5000;

/** The business account whose sources the rider looks after, where the operator offers any. */
const selectManagedAccount = ({ auth, business }: RootState) =>
  auth.settings['user.accounts']?.businessAccounts.active
    ? business.getAllBusinesses.businesses[0]
    : undefined;

/** Whether a list has a source that the one before lacked; one that was never loaded before tells nothing new. */
const hasNew = (sources: PaymentSource[] = [], before?: PaymentSource[]) =>
  Boolean(before && sources.some(({ id }) => !before.some((known) => known.id === id)));

/** Loads the list for a while, since a provider's page may have added a source, until a new one is there. */
export const scheduleGetCreditCards$ = withAuthorization(function* () {
  // The end is checked between rounds only, so a round that has begun is finished even when it
  // runs past it.
  const end = now() + PATIENCE;
  const { cards } = yield* select(({ payment: { creditCards } }: RootState) => creditCards);
  // An empty list in the store may just not have been loaded yet, so it can't serve for
  // comparison. The first answer then becomes the baseline: after [a], a later [a, b] ends the
  // polling.
  let known: PaymentSource[] | undefined = cards.length ? cards : undefined;
  // The account's first list is the baseline too; what the store holds of it isn't consulted.
  let knownOfAccount: PaymentSource[] | undefined;
  while (now() < end) {
    const sources = yield* call(getCreditCards$);
    if (hasNew(sources, known)) return;
    // A round without a list keeps the last known one, or the next good answer would pass for a
    // first load and hide a new source.
    known = sources ?? known;
    // Read anew in each round, so an account that reaches the store during the polling is still
    // included.
    const account = yield* select(selectManagedAccount);
    if (account) {
      const ofAccount = yield* call(getBusinessCreditCards$, { payload: { userGroupId: account.id } });
      if (hasNew(ofAccount, knownOfAccount)) return;
      knownOfAccount = ofAccount ?? knownOfAccount;
    }
    yield* delay(PAUSE);
  }
});

/** Removes a payment method. When the answer got lost, it is removed if the list no longer has it. */
const remove = ({ sourceId, userGroupId }: HeldSource) =>
  sendChange<object>({
    subject: 'payment method',
    wish: ['remove', sourceId, userGroupId],
    send: (options) => deletePaymentSourceApi({ sourceId, userGroupId }, options),
    // An empty object counts as the answer that got lost; undefined says that the source is still
    // there.
    find: async () => ((await loadSources(userGroupId)).includes(sourceId) ? undefined : {}),
  });

/** Makes a payment method the default. When the answer got lost, it is if it stands first in the list. */
const makeDefault = ({ sourceId, userGroupId }: HeldSource) =>
  sendChange<object>({
    subject: 'payment method',
    wish: ['default', sourceId, userGroupId],
    send: (options) => setPaymentDefaultApi({ sourceId, userGroupId }, options),
    // Relies on loadSources giving the ids in list order, the default first.
    find: async () => ((await loadSources(userGroupId))[0] === sourceId ? {} : undefined),
  });

export const setPaymentDefault$ = failingWith(
  payment.setPaymentDefaultFail,
  function* ({ payload }: ReturnType<typeof payment.setPaymentDefault>) {
    // Waits for the change. If it throws, nothing below runs: no success, no reload, and the modal
    // isn't closed from here.
    yield* call(makeDefault, payload);
    yield* put(payment.setPaymentDefaultSuccess());
    // The reload moves the new default to the first place, which is where the cards look for it.
    yield* put(payment.getCreditCards());
    payload.closeModal?.();
  },
);

export const setBusinessPaymentDefault$ = failingWith(
  payment.setBusinessPaymentDefaultFail,
  function* ({ payload }: ReturnType<typeof payment.setBusinessPaymentDefault>) {
    yield* call(makeDefault, payload);
    yield* put(payment.setBusinessPaymentDefaultSuccess());
    yield* put(payment.getBusinessCreditCards({ userGroupId: payload.userGroupId }));
  },
);

export const deletePaymentSource$ = failingWith(
  payment.deletePaymentSourceFail,
  function* ({ payload }: ReturnType<typeof payment.deletePaymentSource>) {
    yield* call(remove, payload);
    yield* put(payment.deletePaymentSourceSuccess());
    yield* put(payment.getCreditCards());
    // Leaves the details screen, which would otherwise go on showing the removed source from the
    // store.
    NavigationService.navigate('Payment');
    payload.closeModal?.();
  },
);

export const deleteBusinessPaymentSource$ = failingWith(
  payment.deleteBusinessPaymentSourceFail,
  function* ({ payload }: ReturnType<typeof payment.deleteBusinessPaymentSource>) {
    yield* call(remove, payload);
    yield* put(payment.deleteBusinessPaymentSourceSuccess());
    yield* put(payment.getBusinessCreditCards({ userGroupId: payload.userGroupId }));
    NavigationService.navigate('BusinessPayment');
    payload.closeModal?.();
  },
);
