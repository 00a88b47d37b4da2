import type { UnknownAction } from '@reduxjs/toolkit';
import { all, call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { AUTH_CONFIG, KeychainStorage, keepCredentials, readTokens } from '#/backend/credentials';
import { clearUserCredentials } from '#/foundation/actions/credentials';
import { setError } from '#/foundation/actions/error';
import { bodyOf } from '#/foundation/failure';
import type { TokenPair } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { askInTime$, startGuide } from '#/foundation/workflow/guide';

/** Keeps the tokens of a sign-in. Throws, with nothing kept, when these are none. */
export function* setUserTokens$(tokens: TokenPair) {
  yield* call(keepCredentials, readTokens(tokens));
}

/** Signs in and keeps the tokens. Null when that failed; the rider has been told then. */
export function* openSession$(
  signIn: () => Promise<{ data: TokenPair }>,
  fail: (error: unknown) => UnknownAction,
  guide = startGuide(),
): SagaGenerator<TokenPair | null> {
  try {
    const tokens = bodyOf(yield* askInTime$(signIn));
    yield* call(setUserTokens$, tokens);
    return tokens;
  } catch (error) {
    guide.explain(error);
    yield* put(setError({ error, action: fail }));
    return null;
  }
}

export function* clearAuthConfigStorage() {
  yield* all(Object.values(AUTH_CONFIG).map((key) => call(KeychainStorage.removeItem, key)));
  // The store is cleared only when it holds tokens: clearing also ends the progress mark of a sign-in, and
  // each sign-in comes here first.
  const isHeld = yield* select(({ credentials }: RootState) => Boolean(credentials.accessToken));
  if (isHeld) yield* put(clearUserCredentials());
}
