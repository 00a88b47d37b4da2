import { logoutUser } from '#/foundation/actions/auth';
import { setUserCredentials } from '#/foundation/actions/credentials';
import { AUTH_HEADER_MISSING_ERROR } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { now } from '#/foundation/dates/clock';
import { type Failure, toFailure } from '#/foundation/failure';
import type { TenantInfo, TokenPair } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { inTime } from '#/foundation/values';
import { showAlert } from '#/platform/alert';
import { decodeJwt, sha256Hex } from '#/platform/crypto';
import { fetchNetworkState } from '#/platform/network-state';
import {
  bindToSession,
  expiryOf,
  type IsOver,
  keepCredentials,
  readCredentials,
  readTokens,
  riderIn,
} from '../credentials';
import { getBaseAuthUrl } from './addresses';
import { exchange, REQUEST_TIMEOUT } from './exchange';

/**
 * The access token for a request that is about to go out, renewed when it has run out; null when the
 * request goes without one. Throws when it must not go out at all. A request whose session is over gets none:
 * it would act for the next rider.
 */
export async function getAccessToken(tenant: TenantInfo, isOver: IsOver): Promise<string | null> {
  const { isInternetReachable } = await fetchNetworkState();
  if (isOver()) return null;
  // The tokens are read after the last wait: a refresh that ended meanwhile has brought new ones.
  const { auth, credentials } = getState();
  const { accessToken, refreshToken, expires } = credentials;

  if (accessToken) {
    if (expiryOf(expires) > now()) return accessToken;
    if (isInternetReachable === false) throw new Error('Cancel request');
    return refreshAccessToken(tenant);
  }

  if (!auth.isAuthorized || isInternetReachable === false) return null;
  if (!refreshing && !refreshToken) {
    dispatch(logoutUser());
    throw new Error('Cancel request due to having invalid refresh token');
  }
  const renewed = await refreshAccessToken(tenant);
  if (!renewed) throw new Error('Cancel request due to failed token refresh request');
  return renewed;
}

/** Codes of refusals that a new token doesn't cure: they are about something else. */
const incurable = new Set([AUTH_HEADER_MISSING_ERROR]);

/**
 * Remembers a refusal that came with a new token too: the token would otherwise be renewed for nothing each
 * time.
 */
export function noteIncurable({ status, data: { errorCode } }: Failure) {
  if (status === 401 && errorCode && !errorCode.startsWith('JWT')) incurable.add(errorCode);
}

/**
 * Whether the backend refused a request only for its token, which then counts as run out here too: the next
 * request brings a new one. It may look valid on a phone whose clock is behind.
 */
export function isTokenRunOut(status: number | null, errorCode = '', sent = '') {
  const { accessToken, refreshToken, expiresRefresh } = getState().credentials;
  // Codes of the sign-in service are about passwords and codes that the rider entered, not about tokens.
  if (status !== 401 || !accessToken || !errorCode || errorCode.startsWith('AUTH')) return false;
  if (incurable.has(errorCode)) return false;
  if (accessToken === sent) {
    const until = String(expiresRefresh);
    dispatch(setUserCredentials({ accessToken, refreshToken, expires: '0', expiresRefresh: until }));
  }
  return true;
}

/**
 * Milliseconds for a renewal. The old refresh token is spent once the backend has read it, so a late answer
 * is still taken.
 */
const LATEST_ANSWER = 60_000;

let refreshing: { isOver: IsOver; token: Promise<string | null> } | null = null;

/**
 * Renews the access token. A refresh token works once, so all requests that need a new one wait for the same
 * refresh.
 */
function refreshAccessToken(tenant: TenantInfo) {
  if (!refreshing || refreshing.isOver()) {
    const isOver = bindToSession();
    const running = { isOver, token: refresh(tenant, isOver) };
    refreshing = running;
    const end = () => {
      if (refreshing === running) refreshing = null;
    };
    running.token.then(end, end);
  }
  return inTime(refreshing.token, REQUEST_TIMEOUT, () => new Error('No new token in time'));
}

/**
 * The new access token, or null when the rider is signed out. Only the backend's own refusal signs the rider
 * out: in a tunnel, or behind the page of a guest network, the tokens stay, and the requests that wait fail
 * with the refresh.
 */
async function refresh(tenant: TenantInfo, isOver: IsOver): Promise<string | null> {
  const { refreshToken, expiresRefresh } = getState().credentials;
  const renewed = await findRenewed(refreshToken);
  if (isOver()) return null;
  if (renewed) return adopt(renewed);
  try {
    const credentials = await renew(tenant, refreshToken, isOver);
    // A rider who signed out during the refresh stays signed out.
    if (isOver()) return null;
    await keepCredentials(credentials);
    return credentials.accessToken;
  } catch (error) {
    const { status, data } = toFailure(error);
    // A 401 says no by itself. What a network on the way may answer as well counts with a code of the backend's own,
    // or once the refresh token has run out.
    const isRefusal = status === 401 || data.errorCode || expiryOf(expiresRefresh) < now();
    if (!isRefusal || ![400, 401, 403].includes(Number(status))) {
      captureException(error, '[Network] Token refresh failed', {
        title: 'AuthTokenRefreshError',
        fingerprint: ['auth-token-refresh'],
      });
      throw error;
    }
    const renewedMeanwhile = await findRenewed(refreshToken);
    if (renewedMeanwhile && !isOver()) return adopt(renewedMeanwhile);
    if (!isOver()) {
      dispatch(logoutUser());
      tellSignedOut(data.userMessage);
    }
    return null;
  }
}

/** Milliseconds by which the two clocks may drift apart between two renewals. */
const DRIFT = 10_000;
/** By how many milliseconds the operator's clock was ahead of the phone's, as the last renewal showed it. */
let lead = Number.NaN;

/**
 * Asks for new tokens. A phone that couldn't keep those of earlier renewals, as when it is full, goes through them
 * again, and most have run out. An old answer shows the operator's clock as it was then. So when the next answer puts
 * it forward, the last one was old; this one may be as well, and the app goes on until the clock stands still.
 */
async function renew(
  tenant: TenantInfo,
  refreshToken: string | null,
  isOver: IsOver,
): Promise<ReturnType<typeof readTokens>> {
  const asked = now();
  const { data } = await exchange<TokenPair>({
    method: 'post',
    url: `${getBaseAuthUrl(tenant.isProduction, tenant.uuid, tenant.data.authUrl)}/refresh-token`,
    data: { refreshToken },
    // The key belongs to the refresh token, which is spent once the operator has read it. When the answer
    // never came, because the line broke or the phone ended the app, the same key brings the same new
    // tokens again.
    headers: { 'Idempotency-Key': sha256Hex(`renewal ${refreshToken}`) },
    timeout: LATEST_ANSWER,
  });
  const credentials = readTokens(data);
  const made = Number(decodeJwt(data.accessToken).iat) * 1000;
  const wasOld = made - now() > lead + DRIFT;
  lead = made - asked;
  if (!wasOld || isOver()) return credentials;
  // When the line breaks on the way, the next renewal goes on from here.
  return renew(tenant, data.refreshToken, isOver).catch(() => credentials);
}

/**
 * Tokens that were renewed elsewhere: in a browser all tabs share them, and a renewal in one spends those of
 * the others.
 */
async function findRenewed(refreshToken: string | null) {
  const kept = await readCredentials();
  const isNewer = kept.refreshToken && kept.refreshToken !== refreshToken && expiryOf(kept.expires) > now();
  return isNewer && riderIn(kept.refreshToken) === riderIn(refreshToken) ? kept : null;
}

function adopt(credentials: Awaited<ReturnType<typeof readCredentials>>) {
  dispatch(setUserCredentials(credentials));
  return credentials.accessToken;
}

/**
 * Tells the rider in the operator's words why they are signed out: the splash screen alone would leave them
 * guessing.
 */
export const tellSignedOut = (reason?: string) =>
  showAlert({
    title: strings('Alert.notification'),
    message: reason || strings('Alert.signedOut'),
    buttons: [{ text: strings('Alert.ok') }],
  });
