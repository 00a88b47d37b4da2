import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { sendChange } from '#/backend/changes';
import { forgotUserPasswordApi, signInAuthApi, signUpCustomerApi } from '#/backend/endpoints';
import {
  type forgotPasswordUser,
  forgotPasswordUserFail,
  forgotPasswordUserSuccess,
  loginUser,
  loginUserFail,
  loginUserSuccess,
  newUserEvent,
  setUserNotInRoaming,
  type signUpCustomer,
  signUpCustomerFail,
  signUpCustomerSuccess,
} from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { ConsentService, withConsentPayload } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { generateSignatureHash } from '#/foundation/device/signing';
import { toFailure } from '#/foundation/failure';
import { strings } from '#/foundation/texts/translations';
import { askInTime$, guided, startGuide } from '#/foundation/workflow/guide';
import { showAlert } from '#/platform/alert';
import { uuid } from '#/platform/crypto';
import { redirection$ } from '../customer/onboarding-router';
import { setupZendesk$ } from '../start-up/services';
import { checkRoaming$, loadRider$, showSignedIn$, waitAfterSignIn } from './signed-in';
import { clearAuthConfigStorage, openSession$ } from './tokens';

const EMAIL_NOT_VERIFIED = 'AUTH108';

/** What is remembered of a sign-up is stored, and nobody may guess the password by it. */
const salt = uuid();

export function* loginUser$({ payload: { email, password } }: ReturnType<typeof loginUser>) {
  const guide = startGuide();
  yield* call(clearAuthConfigStorage);
  const signIn = () =>
    signInAuthApi({ email, password }).catch((error) => {
      if (toFailure(error).data.errorCode === EMAIL_NOT_VERIFIED) {
        guide.leadTo('SignUpEmailVerification', { email });
      }
      throw error;
    });
  const tokens = yield* call(openSession$, signIn, loginUserFail, guide);
  if (!tokens) return;

  const wait$ = waitAfterSignIn();
  yield* showSignedIn$(loginUserSuccess(tokens), wait$);
  yield* put(newUserEvent({ type: 'APP_LOGIN' }));
  yield* checkRoaming$(wait$);
  yield* loadRider$(wait$);
  yield* wait$({ chat: setupZendesk$ });
  yield* call(redirection$);
}

export const signUpCustomer$ = guided(
  signUpCustomerFail,
  function* ({ payload: form }: ReturnType<typeof signUpCustomer>) {
    const { email, password, newsletterOptions = {} } = form;
    analytics.track(AnalyticsEvent.SignupStarted, {
      method: 'email_password',
      privacyPolicyAccepted: true,
      newsletterOptins: Object.keys(newsletterOptions).filter((channel) => newsletterOptions[channel]),
    });
    const branch = yield* select(selectClosestBranch);
    const data = withConsentPayload(
      { ...form, ...(branch && { branchId: branch.id }) },
      ConsentService.getDecisions(),
    );
    const reply = yield* call(() =>
      sendChange({
        subject: 'new account',
        wish: [form, salt],
        send: (options) => signUpCustomerApi({ data, ...generateSignatureHash(email) }, options),
      }),
    );
    yield* put(signUpCustomerSuccess(reply.data || {}));
    yield* put(loginUser({ email, password }));
    yield* put(setUserNotInRoaming());
  },
);

export const forgotPasswordUser$ = guided(
  forgotPasswordUserFail,
  function* ({ payload: { email } }: ReturnType<typeof forgotPasswordUser>) {
    const reply = yield* askInTime$(() =>
      forgotUserPasswordApi({ data: { email }, ...generateSignatureHash(email) }),
    );
    yield* put(forgotPasswordUserSuccess(reply.data || {}));
    showAlert({ title: strings('Alert.success'), message: strings('Alert.checkEmail') });
  },
);
