import type { ActionCreatorWithPayload, PayloadAction } from '@reduxjs/toolkit';
import { call, put } from 'typed-redux-saga';
import { forgetResends } from '#/auth/resend';
import { sendChange } from '#/backend/changes';
import {
  createSignInWithEmailOTPApi,
  createSignInWithPhoneApi,
  signInWithEmailOTPApi,
  signInWithPhoneApi,
} from '#/backend/endpoints';
import type { RequestOptions } from '#/backend/network';
import * as auth from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { ConsentService, withConsentPayload } from '#/foundation/analytics/consent';
import { generateSignatureHash } from '#/foundation/device/signing';
import { bodyOf, toFailure } from '#/foundation/failure';
import type { RouteName } from '#/foundation/navigation';
import type { TokenPair } from '#/foundation/records';
import type { failureAction } from '#/foundation/state/slice';
import { strings } from '#/foundation/texts/translations';
import { askInTime$, guided, startGuide } from '#/foundation/workflow/guide';
import { showAlert } from '#/platform/alert';
import { checkRoaming$, loadRider$, waitAfterSignIn } from './signed-in';
import { clearAuthConfigStorage, openSession$ } from './tokens';

type Fail = ReturnType<typeof failureAction>;

interface CodeWay<Request, Code> {
  /** The number or address to which the code goes. The request is signed over it. */
  addressOf(request: Request): string;
  sendCode: typeof createSignInWithPhoneApi;
  signIn(code: Code, options: RequestOptions): Promise<{ data: TokenPair }>;
  /** The number or address to which the entered code had gone. */
  recipientOf(code: Code): string;
  /**
   * Error code of a refusal because the backend has sent a code a moment ago; the rider can enter that one.
   */
  alreadySent: string;
  /** The screen on which the code is entered. */
  screen: RouteName;
  codeSent: ActionCreatorWithPayload<Record<string, unknown>>;
  codeNotSent: Fail;
  signedIn: ActionCreatorWithPayload<TokenPair>;
  notSignedIn: Fail;
}

/** Workflows for signing in with a code that the rider gets by text message or mail. */
function byCode<Request extends object, Code>(way: CodeWay<Request, Code>) {
  const send = (request: Request, data: object = request) =>
    way.sendCode({ data: { ...data }, ...generateSignatureHash(way.addressOf(request)) });

  // A code works once: when the answer got lost, it is asked for again by the same key.
  const signIn = (code: Code) =>
    sendChange({
      subject: 'sign-in',
      wish: code,
      send: async (options) => ({ data: bodyOf(await way.signIn(code, options)) }),
      tell: () => {},
    });

  return {
    *request$({ payload }: PayloadAction<Request>) {
      const guide = startGuide();
      try {
        yield* call(clearAuthConfigStorage);
        const body = withConsentPayload(payload, ConsentService.getDecisions());
        const { data } = yield* askInTime$(() => send(payload, body));
        yield* put(way.codeSent(data || {}));
        guide.leadTo(way.screen);
      } catch (error) {
        if (toFailure(error).data.errorCode === way.alreadySent) guide.leadTo(way.screen);
        else guide.explain(error);
        yield* put(setError({ error, action: way.codeNotSent }));
      }
    },

    resend$: guided(way.codeNotSent, function* ({ payload }: PayloadAction<Request>) {
      try {
        yield* askInTime$(() => send(payload));
      } catch (error) {
        const { errorCode, userMessage } = toFailure(error).data;
        if (errorCode === way.alreadySent) {
          showAlert({
            title: strings('Alert.notification'),
            message: userMessage || strings('Login.enterCode'),
          });
        }
        throw error;
      }
      yield* put(auth.codeResent());
    }),

    *signIn$({ payload }: PayloadAction<Code>) {
      const tokens = yield* call(openSession$, () => signIn(payload), way.notSignedIn);
      if (!tokens) return;
      yield* call(forgetResends, way.recipientOf(payload));
      const wait$ = waitAfterSignIn();
      yield* put(way.signedIn(tokens));
      yield* put(auth.newUserEvent({ type: 'APP_LOGIN' }));
      yield* loadRider$(wait$);
      yield* checkRoaming$(wait$);
      yield* put(auth.redirection());
    },
  };
}

const phone = byCode<auth.PhoneCodeRequest, { phoneNumber: string; code: string }>({
  addressOf: ({ phoneNumber }) => phoneNumber,
  sendCode: createSignInWithPhoneApi,
  signIn: signInWithPhoneApi,
  recipientOf: ({ phoneNumber }) => phoneNumber,
  alreadySent: 'AUTH203',
  screen: 'VerificationCode',
  codeSent: auth.createSignInWithPhoneSuccess,
  codeNotSent: auth.createSignInWithPhoneFail,
  signedIn: auth.signInWithPhoneSuccess,
  notSignedIn: auth.signInWithPhoneFail,
});
const email = byCode<auth.EmailCodeRequest, { email: string; code: string }>({
  addressOf: (request) => request.email,
  sendCode: createSignInWithEmailOTPApi,
  signIn: signInWithEmailOTPApi,
  recipientOf: (entered) => entered.email,
  alreadySent: 'AUTH225',
  screen: 'VerificationCodeEmailOTP',
  codeSent: auth.createSignInWithEmailOTPSuccess,
  codeNotSent: auth.createSignInWithEmailOTPFail,
  signedIn: auth.signInWithEmailOTPSuccess,
  notSignedIn: auth.signInWithEmailOTPFail,
});

export const { request$: createSignInWithPhone$, resend$: resendCode$, signIn$: signInWithPhone$ } = phone;
export const {
  request$: createSignInWithEmailOTP$,
  resend$: resendCodeEmailOTP$,
  signIn$: signInWithEmailOTP$,
} = email;
