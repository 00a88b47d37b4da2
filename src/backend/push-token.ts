/*
 * Reports the phone's push id to the operator and keeps the state of that request in the store.
 * `postOneSignalToken` starts the saga, which calls the endpoint and puts either the success or an
 * error; the reducer follows the same three actions.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';
import { call, put } from 'typed-redux-saga';
import { logoutUser } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/state/slice';
import { watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import { postOneSignalTokenApi } from './endpoints';

/**
 * Adds the key to the store's type only; the reducer must be mounted under this same name for the
 * state to be found there.
 */
declare module '#/foundation/store' {
  interface RootState {
    oneSignal: PushTokenState;
  }
}

type Session = Record<string, unknown>;

/**
 * `onNotificationIds` in the push listeners dispatches this, once there is an access token and the
 * phone has an id and is opted in.
 */
export const postOneSignalToken = createAction<{ deviceId: string }>('[ONE_SIGNAL] post one signal');
export const postOneSignalTokenSuccess = createAction<Session>('[ONE_SIGNAL] post one signal success');
export const postOneSignalTokenFail = failureAction('[ONE_SIGNAL] post one signal fail');

interface PushTokenState {
  postOneSignalToken: RequestState<'oneSignal', Session>;
}
const initial: PushTokenState = { postOneSignalToken: idle('oneSignal', {}) };

/**
 * Signing out puts the initial state back, so the answer for one rider doesn't stay for the next.
 */
export const pushTokenReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [postOneSignalToken, postOneSignalTokenSuccess, postOneSignalTokenFail],
    (state) => state.postOneSignalToken,
    'oneSignal',
  ).addCase(logoutUser, () => initial);
});

function* postOneSignalToken$({ payload }: ReturnType<typeof postOneSignalToken>) {
  try {
    const { data } = yield* call(postOneSignalTokenApi, payload);
    // An answer without a body becomes an empty record, because the success action must carry one.
    yield* put(postOneSignalTokenSuccess(data ?? {}));
  } catch (error) {
    // The failure action goes along inside `setError` and isn't put here directly.
    yield* put(setError({ error, action: postOneSignalTokenFail }));
  }
}

export const pushTokenRoot$ = endedByLogout(function* () {
  yield* watch('latest', postOneSignalToken, postOneSignalToken$);
});
