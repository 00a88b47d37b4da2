import { createReducer } from '@reduxjs/toolkit';
import { loginApple, loginUser, loginUserFail, logoutUser } from '#/foundation/actions/auth';
import {
  clearUserCredentials,
  setUserCredentials,
  type UserCredentials,
} from '#/foundation/actions/credentials';
import type { Failure } from '#/foundation/failure';

declare module '#/foundation/store' {
  interface RootState {
    credentials: CredentialsState;
  }
}

interface CredentialsState extends Omit<UserCredentials, 'expires' | 'expiresRefresh'> {
  expires: string | number | null;
  expiresRefresh: string | number | null;
  /** Why the last sign-in with a password failed. */
  errors: Failure | '';
  /** Whether a sign-in is running. */
  inProgress: boolean;
  /** Number of the session, which changes with each sign-in and each logout. */
  session: number;
}

const initial: CredentialsState = {
  accessToken: '',
  refreshToken: '',
  expires: 0,
  expiresRefresh: 0,
  errors: '',
  inProgress: false,
  session: 0,
};

export const credentialsReducer = createReducer(initial, (builder) => {
  const signingIn = (state: CredentialsState) => {
    state.errors = '';
    state.inProgress = true;
  };
  const signedOut = ({ session }: CredentialsState) => ({ ...initial, session: session + 1 });
  builder
    .addCase(loginUser, signingIn)
    .addCase(loginApple, signingIn)
    .addCase(setUserCredentials, ({ refreshToken, session }, { payload }) => ({
      ...payload,
      errors: '',
      inProgress: false,
      // A renewal of the tokens doesn't begin a new session.
      session: refreshToken ? session : session + 1,
    }))
    .addCase(loginUserFail, (state, { payload }) => ({ ...signedOut(state), errors: payload }))
    .addCase(logoutUser, signedOut)
    .addCase(clearUserCredentials, signedOut);
});
