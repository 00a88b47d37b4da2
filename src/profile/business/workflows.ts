import { call, delay, fork, put, select, take } from 'typed-redux-saga';
import { isAuthorized, selectAppState } from '#/backend/auth/selectors';
import { sendChange } from '#/backend/changes';
import {
  createBusinessAccountApi,
  deleteBusinessAccountApi,
  getBusinessAccountsApi,
  getBusinessGroupRequestsApi,
  getBusinessMembershipsApi,
  getBusinessRequestsApi,
  joinBusinessApi,
  leaveBusinessApi,
  updateBusinessRequestStateApi,
} from '#/backend/endpoints';
import { logoutUser } from '#/foundation/actions/auth';
import { APP_STATE_ACTIVE, APPROVED, DELETED_GROUP, REJECTED, REQUESTED } from '#/foundation/constants';
import { bodyOf, listOf } from '#/foundation/failure';
import type { BusinessGroup, BusinessJoinRequest } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { failingWith, watch } from '#/foundation/workflow';
import { guided } from '#/foundation/workflow/guide';
import { endedByLogout } from '#/foundation/workflow/session';
import { getBusinessCreditCards } from '#/payment/actions';
import { showAlert } from '#/platform/alert';
import { startDispatchEveryMinutes } from '#/rental/actions';
import { selectBusiness } from './selectors';
import * as business from './state';

/** The accounts that still exist: deleted ones stay in the backend's lists for the sake of old rides. */
const existing = (groups: BusinessGroup[] | '') =>
  (groups || []).filter(({ name }) => name !== DELETED_GROUP);

const getAllBusinesses$ = failingWith(business.getAllBusinessesFail, function* () {
  const businesses = existing((yield* call(getBusinessAccountsApi)).data);
  const memberships = existing((yield* call(getBusinessMembershipsApi)).data);
  const requests = (yield* call(getBusinessRequestsApi)).data || [];
  yield* put(business.getAllBusinessesSuccess({ businesses, memberships, requests }));
  const own = yield* select(selectBusiness);
  if (own) yield* put(getBusinessCreditCards({ userGroupId: own.id }));
});

const createBusiness$ = guided(
  business.createBusinessFail,
  function* ({ payload }: ReturnType<typeof business.createBusiness>, guide) {
    yield* put(business.createBusinessSuccess(yield* call(found, payload)));
    guide.leadTo('BusinessPayment');
  },
);

/** The accounts that the rider manages. An answer without a list doesn't say that there are none. */
const listOwn = async () => existing(listOf(await getBusinessAccountsApi()));

/** Founds a company. When the answer got lost it may have been founded all the same, and nobody wants it twice. */
const found = (wish: { email: string }) =>
  sendChange({
    subject: 'company',
    wish,
    send: async (options) => bodyOf(await createBusinessAccountApi(wish, options)),
    find: async () => (await listOwn()).find(({ email }) => email === wish.email),
  });

/** Closes a company. When the answer got lost, it is closed if it is no longer among the rider's accounts. */
const close = (account: { id: number }) =>
  sendChange<object>({
    subject: 'company',
    wish: ['close', account.id],
    send: (options) => deleteBusinessAccountApi(account, options),
    find: async () => ((await listOwn()).some(({ id }) => id === account.id) ? undefined : {}),
  });

function* cancelBusiness$() {
  yield* put(business.cancelBusinessSuccess());
}

/** Whether a text can be an account's code. Codes come with links too, and what can't be one is never sent. */
const isAccountCode = (code: string) => /^[A-Z0-9]{6}$/.test(code);

const joinBusiness$ = guided(
  business.joinBusinessFail,
  function* ({ payload }: ReturnType<typeof business.joinBusiness>) {
    const code = payload.code.toUpperCase();
    if (!isAccountCode(code)) throw new Error('This is no account code');
    // Whom the company has refused since asks once more, and doesn't only want the answer to the last call.
    const { requests } = yield* select(({ business }: RootState) => business.getAllBusinesses);
    const refusals = requests.filter(({ state }) => state === REJECTED).map(({ id }) => id);
    yield* call(() =>
      sendChange({
        subject: 'membership',
        wish: ['join', code, ...refusals],
        send: (options) => joinBusinessApi({ code }, options),
      }),
    );
    yield* put(business.joinBusinessSuccess());
    yield* put(business.getAllBusinesses());
    showAlert({
      title: strings('Alert.success'),
      message: strings('BusinessAccount.joinGroupSuccess'),
      buttons: [{ text: strings('BusinessAccount.alertOK'), onPress: payload.navigateToWallet }],
    });
  },
);

const leaveBusiness$ = guided(
  business.leaveBusinessFail,
  function* ({ payload }: ReturnType<typeof business.leaveBusiness>) {
    yield* call(() =>
      sendChange({
        subject: 'membership',
        wish: ['leave', payload.code],
        send: (options) => leaveBusinessApi(payload, options),
      }),
    );
    yield* put(business.getAllBusinesses());
    if (!payload.showAlert) return;
    showAlert({
      title: strings('BusinessAccount.success'),
      message: strings('BusinessAccount.successfullyLeftGroup'),
    });
  },
);

const deleteBusiness$ = guided(
  business.deleteBusinessFail,
  function* ({ payload }: ReturnType<typeof business.deleteBusiness>) {
    yield* call(close, payload);
    yield* put(business.deleteBusinessSuccess());
    yield* put(business.getAllBusinesses());
  },
);

const updateBusinessRequestState$ = guided(
  business.updateBusinessRequestStateFail,
  function* ({ payload }: ReturnType<typeof business.updateBusinessRequestState>) {
    const answer = ({ [APPROVED]: 'accepted', [REJECTED]: 'rejected' } as const)[payload.state];
    if (!answer) throw new Error('A request is approved or rejected');
    yield* call(() =>
      sendChange({
        subject: `request ${payload.requestId}`,
        wish: payload.state,
        send: (options) => updateBusinessRequestStateApi(payload, options),
      }),
    );
    showAlert({ title: strings('Alert.success'), message: strings(`BusinessAccount.${answer}`) });
  },
);

/** Milliseconds from the end of one look to the next, and until the rider is back or signed in. */
const PAUSE = 30_000;
const MOMENT = 1000;

/** The requests that the rider has been asked about, each with what takes the question back. */
type Questions = Map<number, () => void>;

function* scheduleGetBusinessRequests$(asked: Questions) {
  while (true) {
    const isInFront = (yield* select(selectAppState)) === APP_STATE_ACTIVE;
    const isWanted = isInFront && (yield* select(isAuthorized));
    try {
      if (isWanted) yield* call(offerRequests$, asked);
    } catch (error) {
      console.warn('Requests to join a business account failed', error);
    }
    yield* delay(isWanted ? PAUSE : MOMENT);
  }
}

function* offerRequests$(asked: Questions) {
  yield* call(getAllBusinesses$);
  const group = yield* select(selectBusiness);
  if (!group) return;
  const requests = bodyOf(yield* call(getBusinessGroupRequestsApi, group));
  for (const request of requests) {
    if (request.state !== REQUESTED || asked.has(request.id)) continue;
    asked.set(
      request.id,
      offer(group, request, () => asked.delete(request.id)),
    );
  }
}

function offer(group: BusinessGroup, { id, guser }: BusinessJoinRequest, askAgain: () => void) {
  const answer = (state: 'APPROVED' | 'REJECTED') => () =>
    void updateBusinessRequestStateApi({ groupId: group.id, requestId: id, state }).catch(askAgain);
  return showAlert({
    title: strings('BusinessAccount.request'),
    message: strings('BusinessAccount.businessRequest', { user: guser?.email, businessAccount: group.name }),
    buttons: [
      { text: strings('BusinessAccount.accept'), onPress: answer(APPROVED) },
      { text: strings('BusinessAccount.deny'), style: 'destructive', onPress: answer(REJECTED) },
    ],
    onDismiss: askAgain,
  });
}

/**
 * Closes the open questions when the rider signs out: the next rider learns nothing of this one's colleagues, and
 * doesn't answer them.
 */
function* takeQuestionsBack$(asked: Questions) {
  try {
    yield* take(logoutUser);
  } finally {
    for (const takeBack of asked.values()) takeBack();
  }
}

/** Asks for requests to join when the map starts, with everything else that it shows. */
function* askForRequests$() {
  yield* put(business.scheduleGetBusinessRequests());
}

export const businessRoot$ = endedByLogout(function* () {
  const asked: Questions = new Map();
  yield* fork(takeQuestionsBack$, asked);
  yield* watch('latest', business.getAllBusinesses, getAllBusinesses$);
  // These run once, however often the button is pressed: nobody founds two companies, or is told that they have
  // joined already.
  yield* watch('first', business.createBusiness, createBusiness$);
  yield* watch('first', business.joinBusiness, joinBusiness$);
  yield* watch('first', business.leaveBusiness, leaveBusiness$);
  yield* watch('first', business.deleteBusiness, deleteBusiness$);
  yield* watch('latest', business.cancelBusiness, cancelBusiness$);
  yield* watch('latest', business.updateBusinessRequestState, updateBusinessRequestState$);
  yield* watch('latest', startDispatchEveryMinutes, askForRequests$);
  yield* watch('latest', business.scheduleGetBusinessRequests, () => scheduleGetBusinessRequests$(asked));
});
