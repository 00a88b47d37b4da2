import { RouteStack } from './route-stack';

/** The first one opens with the stack. */
export const signedOutRoutes = [
  'Map',
  'LoginOptions',
  'PhoneRegistration',
  'EmailOTPRegistration',
  'VerificationCode',
  'VerificationCodeEmailOTP',
  'Login',
  'SignUp',
  'SignUpEmailVerification',
  'Feedback',
  'SocialLogin',
  'PermissionManagement',
  'Tutorial',
] as const;

const common = { headerShown: false };

/** What a visitor can reach. */
export const SignedOut = () => <RouteStack routes={signedOutRoutes} common={common} />;
