import type { UnknownAction } from '@reduxjs/toolkit';
import { call, delay, put, race, type SagaGenerator } from 'typed-redux-saga';
import { setError } from '../actions/error';
import { isFailure, toFailure } from '../failure';
import { explainFailure, showErrorAlert } from '../failure/error-alert';
import { NavigationService, type Opening } from '../navigation';

// A guide leads a rider who waits for an answer. The answer comes in time or counts as lost, a failure is
// told once, and only a rider who still waits where they asked is moved on.

/** Milliseconds until the rider may try again. */
const LIMIT = 30_000;

/**
 * Milliseconds for a change that may have worked without an answer, and for the look whether it has. Together they are
 * as long as anybody wants to stand in the rain before they may try again.
 */
export const PATIENCE = { answer: 23_000, look: 6_000 };

/** Asks the backend and gives up after a while, as if there were no connection. */
export function* askInTime$<Reply extends object>(
  ask: () => Promise<Reply>,
  limit = LIMIT,
): SagaGenerator<Reply> {
  const { reply } = yield* race({ reply: call(ask), late: delay(limit) });
  if (!reply) throw toFailure('No answer in time');
  return reply as Reply;
}

export interface Guide {
  /** Whether the rider still waits where they asked. */
  isAwaited(): boolean;
  /** Opens the next screen, if the rider still waits. */
  leadTo: Opening;
  /** Tells the rider of a failure that nobody has explained yet. */
  explain(error: unknown): void;
}

/** Starts when the rider asks for something, and remembers on which screen that was. */
export function startGuide(): Guide {
  const isAwaited = NavigationService.stayHere();
  return {
    isAwaited,
    leadTo: ((...to: Parameters<Opening>) => {
      if (isAwaited()) NavigationService.navigate(...to);
    }) as Opening,
    explain(error) {
      if (!isAwaited()) return;
      if (isFailure(error)) explainFailure(error);
      else showErrorAlert();
    },
  };
}

/** A workflow for which a rider waits: every failure ends the request and is explained. */
export const guided = <Input, Result>(
  fail: (error: unknown) => UnknownAction,
  // biome-ignore lint/suspicious/noExplicitAny: the yielded effects are the runner's affair
  workflow$: (input: Input, guide: Guide) => Generator<any, Result, any>,
) =>
  function* (input: Input) {
    const guide = startGuide();
    try {
      return yield* call(workflow$, input, guide);
    } catch (error) {
      guide.explain(error);
      yield* put(setError({ error, action: fail }));
      return undefined;
    }
  };
