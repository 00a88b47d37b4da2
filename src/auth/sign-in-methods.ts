import type { TenantSettings } from '#/backend/settings/default-settings';

/** Which ways to an account the operator offers, and where each of them shows. */
export function waysToSignIn({ active, email, emailOTP, phone, socialLogins }: TenantSettings['logins']) {
  const entry = () => {
    if (!active) return null;
    if (emailOTP) return 'emailCode';
    if (phone) return 'phone';
    return email ? 'password' : null;
  };
  /** A rider with a password who finds the phone number in first place. */
  const passwordAside = active && phone && email;
  return {
    intro: active && phone && !emailOTP ? 'Login.signUpWithPhone' : 'Login.signUpWithEmail',
    entry: entry(),
    others: passwordAside || socialLogins.active,
    google: socialLogins.active && socialLogins.google,
    facebook: socialLogins.active && socialLogins.facebook,
    passwordAside,
  } as const;
}
