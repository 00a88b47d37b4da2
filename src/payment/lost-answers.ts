import { call, delay, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import { getCreditCardsApi, type NewSource, type PaymentAnswer } from '#/backend/endpoints';
import type { RequestOptions } from '#/backend/network';
import { appLoaded, setAppState } from '#/foundation/actions/auth';
import { isFailure, isUnanswered, listOf } from '#/foundation/failure';
import type { PaymentSource } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { askInTime$, PATIENCE } from '#/foundation/workflow/guide';
import { leftBank } from './actions';

/**
 * Whether a purchase got no answer. It may have worked all the same, so the operator is asked before it is offered
 * again.
 */
export const isLost = (error: unknown) => isFailure(error) && isUnanswered(error);

const idsOf = (sources: PaymentSource[]) => sources.map(({ id }) => id);

/**
 * The payment methods that the app knows of, to find a new one among them later. Undefined while their list couldn't be
 * loaded: whatever it brings later may be old.
 */
export function selectKnownSources({ payment }: RootState, userGroupId?: number) {
  const { creditCards, businessCreditCards } = payment;
  const sources = userGroupId ? businessCreditCards.businessCards : creditCards.cards;
  const { inProgress, errors } = userGroupId ? businessCreditCards : creditCards;
  return sources.length || !(inProgress || isFailure(errors)) ? idsOf(sources) : undefined;
}

/**
 * The payment methods that the operator lists, the default first, or only the cards with these last digits. Whoever looks
 * tells the rider if that fails.
 */
export const loadSources = async (userGroupId?: number, last4?: string) => {
  const sources = listOf(await getCreditCardsApi({ userGroupId }, { silentErrors: true }));
  return idsOf(last4 ? sources.filter((source) => source.last4 === last4) : sources);
};

const look$ = (userGroupId?: number) => askInTime$(() => loadSources(userGroupId), PATIENCE.look);

/** How often to look: providers tell the operator a moment after they told the rider. */
const LOOKS = 3;
/** Milliseconds. */
const PAUSE = 1000;

/** Whether the operator has a payment method by now that the app didn't know of. */
export function* findNewSource$(known?: string[], userGroupId?: number): SagaGenerator<boolean> {
  if (!known) return false;
  for (let look = 0; look < LOOKS; look++) {
    if (look) yield* delay(PAUSE);
    try {
      const sources = yield* look$(userGroupId);
      if (sources.some((id) => !known.includes(id))) return true;
    } catch {
      // A failed look says nothing: the next one may find the source.
    }
  }
  return false;
}

/** The payment methods that the rider has before a new one is sent. Undefined where the operator can't tell either. */
function* findKnownSources$(userGroupId?: number): SagaGenerator<string[] | undefined> {
  const known = yield* select(selectKnownSources, userGroupId);
  if (known) return known;
  try {
    return yield* look$(userGroupId);
  } catch {
    return undefined;
  }
}

export interface StoreAnswer {
  status: number;
  data: PaymentAnswer | '';
}

/**
 * Sends what stores a payment method. When its answer gets lost, the list of methods answers instead. `last4`: what tells
 * the card where it has another token each time.
 */
export function* storeSource$(
  store: (source: NewSource, options: RequestOptions) => Promise<StoreAnswer>,
  source: NewSource,
  last4?: string,
): SagaGenerator<StoreAnswer> {
  const { token, userGroupId } = source;
  const known = yield* call(findKnownSources$, userGroupId);
  return yield* call(() =>
    sendChange<StoreAnswer, string>({
      subject: `new payment method of ${userGroupId ?? 'the rider'}`,
      wish: last4 ?? token,
      known,
      send: (options) => store(source, options),
      async find(before) {
        if (!known) return undefined;
        const isStored = (await loadSources(userGroupId, last4)).some((id) => !before.includes(id));
        return isStored ? { status: 201, data: '' } : undefined;
      },
    }),
  );
}

/** Milliseconds: the link of a page arrives a moment after the rider is back. */
export const LINK_DELAY = 1500;

function* lookAtApp$() {
  let state = '';
  while (state !== 'active') state = (yield* take(setAppState)).payload;
  yield* delay(LINK_DELAY);
}

/** True when the rider looks at the app again after a visit to a bank or provider, and no link led them back. */
export function* hasReturnedAlone$() {
  const { link } = yield* race({ rider: call(lookAtApp$), link: take(leftBank) });
  return !link;
}

/** After a new start of the app: whether a bank's page has led the rider back. */
export function* isLedBack$() {
  yield* take(appLoaded);
  const { link } = yield* race({ link: take(leftBank), none: delay(LINK_DELAY) });
  return Boolean(link);
}
