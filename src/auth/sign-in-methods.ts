import type { TenantSettings } from '#/backend/settings/default-settings';
import { socialSignIn } from '#/platform/social-sign-in';

/** Finds the ways to an account that the operator offers, and where each of them shows. */
export function waysToSignIn({ active, email, emailOTP, phone, socialLogins }: TenantSettings['logins']) {
  const entry = () => {
    if (!active) return null;
    if (emailOTP) return 'emailCode';
    if (phone) return 'phone';
    return email ? 'password' : null;
  };
  /** Whether riders with a password need a button of their own, since the phone number comes first. */
  const passwordAside = active && phone && email;
  const google = socialLogins.active && socialLogins.google && socialSignIn.isAvailable('google');
  const facebook = socialLogins.active && socialLogins.facebook && socialSignIn.isAvailable('facebook');
  return {
    intro: active && phone && !emailOTP ? 'Login.signUpWithPhone' : 'Login.signUpWithEmail',
    entry: entry(),
    others: passwordAside || google || facebook,
    google,
    facebook,
    passwordAside,
  } as const;
}
