import { call, delay, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { getBusinessCreditCardsApi, getCreditCardsApi } from '#/backend/endpoints';
import { appLoaded, setAppState } from '#/foundation/actions/auth';
import { isFailure, isUnanswered, listOf, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { PaymentSource } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { leftBank } from './actions';

/**
 * Whether a request got no answer. It may have worked all the same, so whatever pays or stores a card asks the
 * operator before it is offered again.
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

const loadSources = async (userGroupId?: number) =>
  idsOf(listOf(await (userGroupId ? getBusinessCreditCardsApi({ userGroupId }) : getCreditCardsApi())));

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
      const sources = yield* call(loadSources, userGroupId);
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
    return yield* call(loadSources, userGroupId);
  } catch {
    return undefined;
  }
}

/** Sends what stores a payment method. When its answer gets lost, the list of methods answers instead. */
export function* storeSource$<Answer>(
  send: () => Promise<Answer>,
  userGroupId?: number,
): SagaGenerator<Answer | { status: number; data: '' }> {
  const known = yield* call(findKnownSources$, userGroupId);
  try {
    return yield* call(send);
  } catch (error) {
    if (isLost(error) && (yield* call(findNewSource$, known, userGroupId))) return { status: 201, data: '' };
    const failure = toFailure(error);
    explainFailure(failure);
    throw failure;
  }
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
