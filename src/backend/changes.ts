import { createAction, createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { now } from '#/foundation/dates/clock';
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
  known?: Known;
  /** When it was last sent, in milliseconds. */
  at?: number;
}
/** What the rider had before the first try: numbers of records, an amount or a time. */
type Known = (number | string)[];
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

export interface Change<Outcome, Has extends Known[number] = number> {
  /** What is changed, such as "booking 7". */
  subject: string;
  /**
   * What the rider wants of it, as they would say it: "15 minutes more", not "from 12:00 to 12:15". The same wish goes on
   * with its key until there is an answer, so it must read the same once it has come true: what the rider has belongs to
   * `known`. Two wishes that are one call to the operator, such as keeping a plan and ending it, need different words.
   */
  wish?: unknown;
  /** Whether the rider may soon want the same once more, and have both. */
  isRepeatable?: boolean;
  send(options: RequestOptions): Promise<Outcome>;
  /** What the rider has now, where only that tells whether the wish has come true. */
  known?: Has[];
  /**
   * What the operator's books say came of it; nothing if it hasn't worked. Without it, the call is sent again. `known`:
   * what the rider had before the first try, whatever the lists say by now.
   */
  find?(known: Has[]): Promise<Outcome | undefined>;
  /** Tells the rider that it has failed, or that nobody knows. */
  tell?(failure: Failure): void;
}

/** Milliseconds for which a call may still be under way at the operator. From then on, only their books count. */
const LONGEST_CALL = 10 * 60_000;

const LOOKS = 3;
/** Milliseconds between two looks. */
const PAUSE = 1000;

const late = () => new Error('No answer in time');
const isAnswered = (failure: Failure) => !isUnanswered(failure) && !failure.isUnsent;

/**
 * Sends a change that the rider asked for, from a screen or a workflow. It fails only when the operator has refused it,
 * or when nobody can say that it has worked. The rider has been told then.
 */
export async function sendChange<Outcome, Has extends Known[number] = number>(
  change: Change<Outcome, Has>,
): Promise<Outcome> {
  const { subject, send, find, tell = explainFailure } = change;
  const wish = sha256Hex(JSON.stringify(change.wish ?? ''));
  const isOver = bindToSession();
  const latest = getState().openChanges[subject];
  // By a clock that was set back it is under way for longer, and nobody pays twice.
  const isRecent = now() - (latest?.at ?? now()) < LONGEST_CALL;
  const open = latest?.wish === wish && (isRecent || !change.isRepeatable) ? latest : undefined;
  // What has come true and was undone by another hand since would get only its old answer for its key.
  const key = (isRecent && open?.key) || uuid();
  const known = (open?.known as Has[] | undefined) ?? change.known;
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
  const at = now();
  dispatch(beginChange({ subject, wish, key, known, at }));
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
  if (isAnswered(failure) && find && isUncertain)
    dispatch(beginChange({ subject, wish, key: '', known, at }));
  else if (isAnswered(failure) || (failure.isUnsent && !open)) dispatch(endChange(subject));
  return giveUp(failure);
}
