/*
 * Signs riders in over five routes, which prove who is asking in different ways and then end in
 * the same reply with fresh tokens. One compares a password, two spend a code that was sent
 * earlier, one looks for an outside account that sign-up stored on the rider, and one spends a
 * refresh token. Sign-up uses accountOf too, so both sides build the same account string.
 */
import { bodyOf, type Call, refuse, reply, type Subsystem } from '../engine/http';
import { useCode } from './codes';
import { findByEmail, findByPhone, findRider, type Rider } from './riders';
import { issueTokens, spendRefreshToken } from './tokens';

const signIn = (c: Call, rider: Rider) => reply(c, issueTokens(c.var.tenant, rider));

const providers = ['GOOGLE', 'FACEBOOK', 'APPLE'];

/**
 * Reads the outside account behind a token. The sign-in providers' stand-ins hand out "google:<e-mail>",
 * "facebook:<e-mail>" and "apple:<e-mail>".
 */
export function accountOf(token: unknown, type: unknown): { account: string; email: string } {
  const [provider, email] = typeof token === 'string' ? token.split(/:(.*)/s) : [];
  const name = provider?.toUpperCase();
  // The type has to be in capitals: a "google:" token goes with "GOOGLE", not with "google".
  if (!name || !email || name !== type || !providers.includes(name)) {
    return refuse(401, 'AUTH053', "We couldn't check your account. Please try again.", 'Bad social token');
  }
  return { account: `${name}:${email.toLowerCase()}`, email };
}

export const auth: Subsystem = {
  auth(routes) {
    routes.post('/sign-in-email', async (c) => {
      const { email, password } = await bodyOf<{ email?: string; password?: string }>(c);
      const rider = findByEmail(c.var.tenant, email ?? '');
      // Riders who signed up with a code or an outside account may have no password. Without the
      // first test, a request that leaves the password out would match them.
      if (!rider?.password || rider.password !== password) {
        return refuse(401, 'AUTH101', "The e-mail address or the password isn't right.");
      }
      if (c.var.tenant.rules.verifyEmail && !rider.customer.emailIsVerified) {
        return refuse(403, 'AUTH108', 'Please follow the link in our e-mail to confirm your address.');
      }
      return signIn(c, rider);
    });

    routes.post('/sign-in-phone-number', async (c) => {
      const { phoneNumber = '', code } = await bodyOf<{ phoneNumber?: string; code?: string }>(c);
      // The code comes before the rider, so a wrong code gets its own refusal and costs a try.
      useCode(c.var.tenant, phoneNumber, code);
      const rider = findByPhone(c.var.tenant, phoneNumber);
      if (!rider) return refuse(401, 'AUTH205', 'This code is no longer valid. Please ask for a new one.');
      rider.customer.phoneIsVerified = true;
      return signIn(c, rider);
    });

    routes.post('/sign-in-email-code', async (c) => {
      const { email = '', code } = await bodyOf<{ email?: string; code?: string }>(c);
      // Sign-up files the code under the address in small letters, so it must be looked up in the
      // same way.
      useCode(c.var.tenant, email.toLowerCase(), code);
      const rider = findByEmail(c.var.tenant, email);
      if (!rider) return refuse(401, 'AUTH205', 'This code is no longer valid. Please ask for a new one.');
      rider.customer.emailIsVerified = true;
      return signIn(c, rider);
    });

    routes.post('/social-login', async (c) => {
      const { token, socialLoginType } = await bodyOf(c);
      const { account } = accountOf(token, socialLoginType);
      const rider = findRider(c.var.tenant, ({ accounts }) => accounts.includes(account));
      if (!rider) return refuse(404, 'AUTH052.3', 'No account yet. Please sign up first.');
      return signIn(c, rider);
    });

    routes.post('/refresh-token', async (c) => {
      const { refreshToken } = await bodyOf(c);
      const id = spendRefreshToken(c.var.tenant, refreshToken);
      const rider = findRider(c.var.tenant, (one) => one.id === id);
      if (!rider) return refuse(401, 'AUTH303', 'Please sign in again.', 'The rider is gone');
      return signIn(c, rider);
    });
  },
};
