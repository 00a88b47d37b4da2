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
  /** A sign-in is running. */
  inProgress: boolean;
}

const initial: CredentialsState = {
  accessToken: '',
  refreshToken: '',
  expires: 0,
  expiresRefresh: 0,
  errors: '',
  inProgress: false,
};

export const credentialsReducer = createReducer(initial, (builder) => {
  const signingIn = (state: CredentialsState) => {
    state.errors = '';
    state.inProgress = true;
  };
  builder
    .addCase(loginUser, signingIn)
    .addCase(loginApple, signingIn)
    .addCase(setUserCredentials, (_, { payload }) => ({ ...payload, errors: '', inProgress: false }))
    .addCase(loginUserFail, (_, { payload }) => ({ ...initial, errors: payload }))
    .addCase(logoutUser, () => initial)
    .addCase(clearUserCredentials, () => initial);
});
