import type { Consent, Customer } from '#/foundation/records';
import { Network, type RequestOptions, silently, unasked } from '../network';
import { path } from '../network/path';
import type { SocialLoginType } from './auth';
import type { Fields, Id } from './types';

/** Proof that the request comes from this app, for calls that are made before there is a token. */
interface Signed {
  timestamp: string | number;
  signature: string;
}
interface SignedRequest<Data> extends Signed {
  data: Data;
}

const acceptPrivacyPolicy = true;

export const getCustomerApi = () => Network.get<Customer>('/customers', undefined, unasked);
export const editCustomerApi = (changes: Fields, options?: RequestOptions) =>
  Network.patch<Customer>('/customers', changes, options);
export const requestDeletionApi = (options?: RequestOptions) =>
  Network.post<Fields>('/customers/request-deletion', undefined, options);
export const signUpCustomerApi = (
  { data, timestamp, signature }: SignedRequest<Fields>,
  options: RequestOptions = silently,
) =>
  Network.post<Fields>(
    path`/customers?timestamp=${timestamp}&signature=${signature}`,
    { ...data, acceptPrivacyPolicy },
    options,
  );
export const forgotUserPasswordApi = ({ data, timestamp, signature }: SignedRequest<{ email: string }>) =>
  Network.post<Fields>(
    path`/customers/reset/${data.email}?timestamp=${timestamp}&signature=${signature}`,
    undefined,
    silently,
  );
export const createSignInWithPhoneApi = ({ data, timestamp, signature }: SignedRequest<Fields>) =>
  Network.post<Fields>(
    path`/customers/create-or-sign-in-with-phone-number?timestamp=${timestamp}&signature=${signature}`,
    { ...data, acceptPrivacyPolicy },
    silently,
  );
/**
 * Asks for a code by mail. A rider who accepted the terms on the way here has accepted the privacy policy
 * with them.
 */
export const createSignInWithEmailOTPApi = ({ data, timestamp, signature }: SignedRequest<Fields>) =>
  Network.post<Fields>(
    path`/customers/create-or-sign-in-with-email-code?timestamp=${timestamp}&signature=${signature}`,
    data.tncAccepted ? data : { ...data, acceptPrivacyPolicy },
    silently,
  );
export const signUpSocialApi = (request: SocialSignUp) =>
  Network.post<Fields>('/customers/social-sign-up', { ...request, acceptPrivacyPolicy }, silently);
export const resendVerificationEmailApi = ({ email, timestamp, signature }: Signed & { email: string }) =>
  Network.post<Fields>(
    path`/customers/verify-email/resend/${email}?timestamp=${timestamp}&signature=${signature}`,
  );
/** The rider's data, signed by the backend for the pages of outside services. */
export const getWebAuthenticationData = () => Network.get<Record<string, string>>('/customers/signed');
export const newUserEventApi = ({ type }: { type: string }) =>
  Network.post<Fields>(path`/userevents?type=${type}`, undefined, unasked);
export const postOneSignalTokenApi = (device: { deviceId: string }) =>
  Network.post<Fields>('/onesignal/session', device, unasked);
export const initializeVerificationApi = (request: Fields) =>
  Network.post<VerificationStart>('/verification/init', request);

interface SocialSignUp {
  token: string;
  socialLoginType: SocialLoginType;
  branchId?: Id;
  consent?: Consent;
}
/** Which provider checks the document, and what its kit needs to begin. */
export interface VerificationStart {
  type: 'ONFIDO_SDK' | 'VERIFF_SDK';
  data: { sdkToken?: string; workflowRunId?: string; token?: string; url?: string };
}
