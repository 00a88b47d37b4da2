import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch, selectGoogleClientId } from '#/backend/auth/selectors';
import { editCustomerApi, loginSocialApi, type SocialLoginType, signUpSocialApi } from '#/backend/endpoints';
import { unasked } from '#/backend/network';
import {
  loginUserFail,
  loginUserSuccess,
  newUserEvent,
  setUserNotInRoaming,
} from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { ConsentService, withConsentPayload } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type Failure, toFailure } from '#/foundation/failure';
import { notes } from '#/foundation/notes';
import { dispatch, getState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { socialSignIn } from '#/platform/social-sign-in';
import type { SocialResult } from '#/platform/social-sign-in/types';
import { redirection$ } from '../customer/onboarding-router';
import { checkRoaming$, loadRider$, showSignedIn$, waitAfterSignIn } from './signed-in';
import { openSession$ } from './tokens';

type Account = Extract<SocialResult, { outcome: 'signed-in' }>;

const LAST_USED = 'lastUsedLoginOption';

/**
 * Whether the operator refused the account, which means that it is new here. An operator in trouble or out of
 * reach says nothing about that.
 */
const isRefused = ({ status, data }: Failure) =>
  Boolean(data.errorCode) || (status !== null && status >= 400 && status < 500);

/** Signs in with the account of another service. A new one is signed up on the way. */
export function* socialLogin$(socialLoginType: SocialLoginType, { token, ...rider }: Account) {
  const credentials = { token, socialLoginType };
  let isNew = false;
  const signIn = () =>
    loginSocialApi(credentials).catch(async (error) => {
      if (!isRefused(toFailure(error))) throw error;
      isNew = true;
      await signUp(credentials);
      return loginSocialApi(credentials);
    });
  const tokens = yield* call(openSession$, signIn, loginUserFail);
  if (!tokens) return;

  const wait$ = waitAfterSignIn();
  yield* showSignedIn$(loginUserSuccess(tokens), wait$);
  if (isNew && socialLoginType === 'APPLE') yield* wait$({ name: () => saveName$(rider) });
  yield* put(newUserEvent({ type: 'APP_LOGIN' }));
  notes.write(LAST_USED, socialLoginType);
  yield* loadRider$(wait$);
  yield* checkRoaming$(wait$);
  yield* call(redirection$);
}

async function signUp(credentials: { token: string; socialLoginType: SocialLoginType }) {
  const branch = selectClosestBranch(getState());
  const request = { ...credentials, ...(branch && { branchId: branch.id }) };
  await signUpSocialApi(withConsentPayload(request, ConsentService.getDecisions()));
  analytics.track(AnalyticsEvent.SignupStarted, {
    method: credentials.socialLoginType.toLowerCase(),
    privacyPolicyAccepted: true,
  });
  dispatch(setUserNotInRoaming());
}

/** Saves the rider's name, which Apple tells only at the first sign-in. */
function* saveName$({ email, firstName, lastName }: Omit<Account, 'token'>) {
  yield* call(editCustomerApi, { email, firstName, lastName }, unasked);
}

const signInWith = (type: SocialLoginType, ask: (googleClientId: string) => Promise<SocialResult>) =>
  failingWith(loginUserFail, function* () {
    const account = yield* call(ask, yield* select(selectGoogleClientId));
    if (account.outcome === 'signed-in') yield* call(socialLogin$, type, account);
    else yield* put(loginUserFail(new Error('The rider changed their mind')));
  });

export const loginGoogle$ = signInWith('GOOGLE', socialSignIn.google);
export const loginFacebook$ = signInWith('FACEBOOK', () => socialSignIn.facebook());
export const loginApple$ = signInWith('APPLE', () => socialSignIn.apple());
