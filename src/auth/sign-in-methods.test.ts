/*
 * Checks which way in comes first and which others are offered, one row for each mix of the
 * operator's settings.
 */
import { waysToSignIn } from './sign-in-methods';

const phone = 'Login.signUpWithPhone';
const mail = 'Login.signUpWithEmail';

// The fourth row shows the precedence: with everything on, the e-mail code wins over the phone,
// yet the password button still counts among the others. The seventh shows that social sign-in
// doesn't depend on active.
test.each([
  // Columns: active, emailOTP, phone, email, others' accounts, then what riders see
  [true, false, true, true, false, phone, 'phone', true],
  [true, false, true, false, false, phone, 'phone', false],
  [true, false, false, true, false, mail, 'password', false],
  [true, true, true, true, false, mail, 'emailCode', true],
  [true, true, false, false, true, mail, 'emailCode', true],
  [true, false, false, false, false, mail, null, false],
  [false, true, true, true, true, mail, null, true],
  [false, true, true, true, false, mail, null, false],
] as const)(
  'active %s, emailOTP %s, phone %s, email %s, social %s',
  (active, emailOTP, byPhone, email, social, intro, entry, others) => {
    // Facebook stays off even when social logins are active, so its own switch is tested too.
    const socialLogins = { active: social, apple: true, google: true, facebook: false };
    const ways = waysToSignIn({
      active,
      emailOTP,
      phone: byPhone,
      email,
      emailOTPTerms: false,
      socialLogins,
    });
    expect(ways).toMatchObject({ intro, entry, others, google: social, facebook: false });
    expect(ways.passwordAside).toBe(active && byPhone && email);
  },
);
