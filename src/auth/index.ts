/** The screens of sign-in and sign-up, each with its header. */

export {
  VerificationCode,
  VerificationCodeEmailOTP,
  verificationCodeEmailOTPNavigationOptions,
  verificationCodeNavigationOptions,
} from './code-entry';
export {
  EmailOTPRegistration,
  emailOTPRegistrationNavigationOptions,
  PhoneRegistration,
  phoneRegistrationNavigationOptions,
} from './code-request';
export { Debug, debugNavigationOptions } from './debug';
export { SignUpEmailVerification, signUpEmailVerificationNavigationOptions } from './email-verification';
export { LoginScreen, loginNavigationOptions } from './login';
export { LoginOptionsScreen, loginOptionsNavigationOptions } from './login-options';
export { SignUpScreen, signUpNavigationOptions } from './sign-up';
export { SocialLogin, socialLoginNavigationOptions } from './social-login';
