/*
 * Exchanges what a rider signs in with for a pair of tokens, by one POST for each way to sign in.
 * The credentials travel in the body, and nothing is stored here.
 */
import type { TokenPair } from '#/foundation/records';
import { Network, silently } from '../network';
import { LOGIN_SOCIAL, SIGN_IN_AUTH, SIGN_IN_WITH_EMAIL_OTP, SIGN_IN_WITH_PHONE } from '../network/addresses';

export { LOGIN_SOCIAL, SIGN_IN_AUTH, SIGN_IN_WITH_EMAIL_OTP, SIGN_IN_WITH_PHONE };

export type SocialLoginType = 'GOOGLE' | 'FACEBOOK' | 'APPLE';

export const signInAuthApi = (credentials: { email: string; password: string }) =>
  Network.post<TokenPair>(SIGN_IN_AUTH, credentials, silently);
/**
 * Options from a caller take the place of silently instead of adding to it, here and in the
 * sign-in by email code.
 */
export const signInWithPhoneApi = (credentials: { phoneNumber: string; code: string }, options = silently) =>
  Network.post<TokenPair>(SIGN_IN_WITH_PHONE, credentials, options);
export const signInWithEmailOTPApi = (credentials: { email: string; code: string }, options = silently) =>
  Network.post<TokenPair>(SIGN_IN_WITH_EMAIL_OTP, credentials, options);
export const loginSocialApi = (credentials: { token: string; socialLoginType: SocialLoginType }) =>
  Network.post<TokenPair>(LOGIN_SOCIAL, credentials, silently);
