import type { UnknownAction } from '@reduxjs/toolkit';
import { all, call, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { logoutUser, redirection, redirectionEnded } from '../actions/auth';
import type { RootState } from '../store';

/**
 * A workflow root whose work belongs to one rider. Logging out ends all that runs in it, so that a late
 * answer never reaches the next rider's state; then it watches anew.
 */
export const endedByLogout = (root$: () => Generator) =>
  function* () {
    let isLogout = true;
    while (isLogout) {
      const { logout } = yield* race({ root: call(root$), logout: take(logoutUser) });
      isLogout = Boolean(logout);
    }
  };

/**
 * A workflow that needs a signed-in rider: without one it only fails, and it ends when the rider logs out,
 * whoever called it.
 */
export const withAuthorization = <Input extends unknown[], Result>(
  // biome-ignore lint/suspicious/noExplicitAny: the yielded effects are the runner's affair
  worker$: (...input: Input) => Generator<any, Result, any>,
  fail?: (error: unknown) => UnknownAction,
) =>
  function* (...input: Input): SagaGenerator<Result | undefined> {
    const isAuthorized = yield* select(({ auth }: RootState) => auth.isAuthorized);
    if (!isAuthorized) {
      if (fail) yield* put(fail(new Error('Nobody is signed in')));
      return undefined;
    }
    const { result } = yield* race({ result: call(worker$, ...input), logout: take(logoutUser) });
    return result as Result | undefined;
  };

/** Waits until a mark in the store is false. */
export function* waitForAction$(isGoingOn: (state: RootState) => unknown) {
  while ((yield* select(isGoingOn)) !== false) yield* take('*');
}

/**
 * Leads the rider to the next open step and waits for the end of that, for workflows that have something to
 * say only to a rider without an open step. Everybody else dispatches `redirection` and is done.
 */
export function* leadOn$(): SagaGenerator<boolean> {
  const [{ payload: isThrough }] = yield* all([take(redirectionEnded), put(redirection())]);
  return Boolean(isThrough);
}
