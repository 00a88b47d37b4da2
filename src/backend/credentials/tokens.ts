import { setUserCredentials, type UserCredentials } from '#/foundation/actions/credentials';
import { now } from '#/foundation/dates/clock';
import type { TokenPair } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { restartApp } from '#/platform/app-state';
import { decodeJwt } from '#/platform/crypto';
import { secureStorage } from '#/platform/secure-storage';
import { AUTH_CONFIG, KeychainStorage } from './keychain-storage';

type NewCredentials = { [member in keyof UserCredentials]: string };

/** Reads the tokens of an answer. Throws when the backend sent something else than two tokens. */
export const readTokens = ({ accessToken, refreshToken }: TokenPair): NewCredentials => ({
  accessToken,
  refreshToken,
  expires: endOf(accessToken),
  expiresRefresh: endOf(refreshToken),
});

/** End of a token by the phone's clock, which may be hours away from the operator's. */
function endOf(token: string) {
  const { exp, iat } = decodeJwt(token);
  return String(exp && typeof iat === 'number' ? Math.floor(now() / 1000) + exp - iat : exp);
}

/**
 * The end of a token in milliseconds, to compare with now. Without one it is not a number, and both "later"
 * and "earlier" are false.
 */
export const expiryOf = (seconds: string | number | null) => Number.parseInt(String(seconds), 10) * 1000;

/** Signs in with these tokens, in the store at once and in secure storage when this resolves. */
export async function keepCredentials(credentials: NewCredentials) {
  dispatch(setUserCredentials(credentials));
  await Promise.all([
    KeychainStorage.setItem(AUTH_CONFIG.token, credentials.accessToken),
    KeychainStorage.setItem(AUTH_CONFIG.refreshToken, credentials.refreshToken),
    KeychainStorage.setItem(AUTH_CONFIG.expires, credentials.expires),
    KeychainStorage.setItem(AUTH_CONFIG.expiresRefresh, credentials.expiresRefresh),
  ]);
}

/** The rider for whom the operator made a token; undefined without one. Not every operator's tokens name their rider. */
export const riderIn = (token: string | null) => (token ? (decodeJwt(token).sub ?? '') : undefined);

/**
 * Starts the app anew when another tab has signed the rider out or somebody else in. This tab would otherwise write
 * its own sign-in back, also for whoever uses the computer next.
 */
export const followOtherTabs = () =>
  secureStorage.followOthers(AUTH_CONFIG.refreshToken, (token) => {
    if (riderIn(token) !== riderIn(getState().credentials.refreshToken)) restartApp();
  });

let loading: Promise<void> | null = null;

/** Brings the tokens of the last run into the store. */
export function loadCredentials(): Promise<void> {
  loading = restore();
  return loading;
}

/**
 * Resolves when the tokens of the last run are there. Every request waits for it: before, a signed-in rider
 * looks signed out.
 */
export const credentialsLoaded = () => loading;

async function restore() {
  dispatch(setUserCredentials(await readCredentials()));
}

export async function readCredentials(): Promise<UserCredentials> {
  const [accessToken, refreshToken, expiresRefresh, expires] = await Promise.all([
    KeychainStorage.getItem(AUTH_CONFIG.token),
    KeychainStorage.getItem(AUTH_CONFIG.refreshToken),
    KeychainStorage.getItem(AUTH_CONFIG.expiresRefresh),
    KeychainStorage.getItem(AUTH_CONFIG.expires),
  ]);
  return { accessToken, refreshToken, expires, expiresRefresh };
}
