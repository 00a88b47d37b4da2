import { createAction } from '@reduxjs/toolkit';

/** The signed-in rider's two JSON Web Tokens and when they end: seconds since 1970, as text. */
export interface UserCredentials {
  accessToken: string | null;
  refreshToken: string | null;
  expires: string | null;
  expiresRefresh: string | null;
}

export const loadUserCredentials = createAction('[CREDENTIALS] load user credentials');
export const setUserCredentials = createAction<UserCredentials>('[CREDENTIALS] set user credentials');
export const clearUserCredentials = createAction('[CREDENTIALS] clear user credentials');
