import { createAction, createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { type Failure, isUnanswered, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import { dispatch, getState } from '#/foundation/store';
import { delay, inTime } from '#/foundation/values';
import { PATIENCE } from '#/foundation/workflow/guide';
import { sha256Hex, uuid } from '#/platform/crypto';
import { bindToSession, endWithSession } from './credentials';
import { type RequestOptions, silently } from './network';

declare module '#/foundation/store' {
  interface RootState {
    openChanges: OpenChanges;
  }
}

interface OpenChange {
  /** What the rider wants, as a hash: it can be personal. */
  wish: string;
  key: string;
  /** What the rider had before, where only that tells whether there is one more. */
  known?: number[];
}
/** Changes of which nobody knows whether they have worked, by what they change. */
type OpenChanges = Record<string, OpenChange>;

const noChanges: OpenChanges = {};
export const beginChange = createAction<OpenChange & { subject: string }>('openChanges/begin');
export const endChange = createAction<string>('openChanges/end');

/** It is stored: who was cut off by the end of the app presses again with the same key. */
export const openChangesReducer = createReducer(noChanges, (builder) => {
  builder
    .addCase(stateRestored, (_, { payload }) => ({ ...(payload?.openChanges as OpenChanges | undefined) }))
    .addCase(beginChange, (state, { payload: { subject, ...sent } }) => {
      state[subject] = sent;
    })
    .addCase(endChange, (state, { payload }) => {
      delete state[payload];
    })
    .addCase(logoutUser, () => noChanges);
});

export interface Change<Outcome> {
  /** What is changed, such as "booking 7". */
  subject: string;
  /** What the rider wants of it. The same wish goes on with its key until there is an answer. */
  wish?: unknown;
  send(options: RequestOptions): Promise<Outcome>;
  /** What the rider has before, where only that tells whether there is one more. */
  known?: number[];
  /**
   * What the operator's books say came of it; nothing if it hasn't worked. Without it, the call is sent again. `known`:
   * what the rider had before the first try.
   */
  find?(known: number[]): Promise<Outcome | undefined>;
  /** Tells the rider that it has failed, or that nobody knows. */
  tell?(failure: Failure): void;
}

const LOOKS = 3;
/** Milliseconds between two looks. */
const PAUSE = 1000;

const late = () => new Error('No answer in time');
const isAnswered = (failure: Failure) => !isUnanswered(failure) && !failure.isUnsent;

/**
 * Sends a change that the rider asked for, from a screen or a workflow. It fails only when the operator has refused it,
 * or when nobody can say that it has worked. The rider has been told then.
 */
export async function sendChange<Outcome>(change: Change<Outcome>): Promise<Outcome> {
  const { subject, send, find, tell = explainFailure } = change;
  const wish = sha256Hex(JSON.stringify(change.wish ?? ''));
  const isOver = bindToSession();
  const latest = getState().openChanges[subject];
  const open = latest?.wish === wish ? latest : undefined;
  const key = open?.key || uuid();
  const known = open?.known ?? change.known;
  const ask = () => send({ ...silently, key });

  async function look() {
    for (let count = 0; count < LOOKS; count++) {
      if (count) await delay(PAUSE);
      if (isOver()) return undefined;
      const outcome = await find?.(known ?? []).catch(() => undefined);
      if (outcome !== undefined) return outcome;
    }
    return undefined;
  }
  async function askAgain() {
    await delay(PAUSE);
    return isOver() ? undefined : ask();
  }
  const finish = (outcome: Outcome) => {
    endWithSession(isOver);
    dispatch(endChange(subject));
    return outcome;
  };
  const giveUp = (failure: Failure): never => {
    endWithSession(isOver);
    tell(failure);
    throw failure;
  };

  if (open && find) {
    // As long as the books can't be read, nothing goes out again: not every operator knows a call by its key.
    const earlier = await inTime(find(known ?? []), PATIENCE.look, late).catch((error) =>
      giveUp(toFailure(error)),
    );
    endWithSession(isOver);
    if (earlier !== undefined) return finish(earlier);
  }
  dispatch(beginChange({ subject, wish, key, known }));
  let failure: Failure;
  try {
    return finish(await inTime(ask(), PATIENCE.answer, late));
  } catch (error) {
    failure = toFailure(error);
  }
  // A server that has stumbled may have done it all the same. One that refuses a second press may have done the first.
  const isUncertain =
    isUnanswered(failure) || (find && isAnswered(failure) && (open || Number(failure.status) >= 500));
  if (isUncertain && !isOver()) {
    try {
      const outcome = await inTime(find ? look() : askAgain(), PATIENCE.look, late);
      if (outcome !== undefined) return finish(outcome);
    } catch (error) {
      if (isAnswered(toFailure(error))) failure = toFailure(error);
    }
  }
  endWithSession(isOver);
  // A refusal holds for its key, so the next press gets another. What may have worked is still looked up first.
  if (isAnswered(failure) && find && isUncertain) dispatch(beginChange({ subject, wish, key: '', known }));
  else if (isAnswered(failure) || (failure.isUnsent && !open)) dispatch(endChange(subject));
  return giveUp(failure);
}
