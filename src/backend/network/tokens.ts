import { logoutUser } from '#/foundation/actions/auth';
import { setUserCredentials } from '#/foundation/actions/credentials';
import { now } from '#/foundation/clock';
import { AUTH_HEADER_MISSING_ERROR } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { type Failure, toFailure } from '#/foundation/failure';
import type { TenantInfo, TokenPair } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { fetchNetworkState } from '#/platform/network-state';
import { credentialsLoaded, expiryOf, keepCredentials, readTokens } from '../credentials';
import { getBaseAuthUrl } from './addresses';
import { exchange, SHARED_REQUEST_TIMEOUT } from './exchange';

/**
 * The access token for a request that is about to go out, renewed when it has run out; null when the
 * request goes without one. Throws when it must not go out at all.
 */
export async function getAccessToken(tenant: TenantInfo): Promise<string | null> {
  const { isInternetReachable } = await fetchNetworkState();
  await credentialsLoaded();
  // Read after the last wait: a refresh that ended meanwhile has brought a new token.
  const { auth, credentials } = getState();
  const { accessToken, refreshToken, expires, expiresRefresh } = credentials;

  if (accessToken) {
    if (expiryOf(expires) > now()) return accessToken;
    if (isInternetReachable === false) throw new Error('Cancel request');
    const isSessionOver = expiryOf(expiresRefresh) < now();
    if (refreshing || !isSessionOver) return refreshAccessToken(tenant);
    dispatch(logoutUser());
    return null;
  }

  if (!auth.isAuthorized || isInternetReachable === false) return null;
  if (!refreshing && !(refreshToken && expiryOf(expiresRefresh) > now())) {
    dispatch(logoutUser());
    throw new Error('Cancel request due to having invalid refresh token');
  }
  const renewed = await refreshAccessToken(tenant);
  if (!renewed) throw new Error('Cancel request due to failed token refresh request');
  return renewed;
}

/**
 * Whether the backend refused a request only for its token. With a phone whose clock is behind, the token has
 * run out before it looks so. Then it counts as run out here too, and the next request brings a new one.
 */
export function isTokenRunOut({ status, data: { errorCode } }: Failure, sent: string) {
  const isRefused = status === 401 && /^JWT/.test(errorCode ?? '') && errorCode !== AUTH_HEADER_MISSING_ERROR;
  const { accessToken, refreshToken, expiresRefresh } = getState().credentials;
  if (!isRefused || !accessToken) return false;
  if (accessToken === sent) {
    const until = String(expiresRefresh);
    dispatch(setUserCredentials({ accessToken, refreshToken, expires: '0', expiresRefresh: until }));
  }
  return true;
}

let refreshing: Promise<string | null> | null = null;

/** A refresh token works once, so all who need a new access token wait for the same refresh. */
function refreshAccessToken(tenant: TenantInfo) {
  refreshing ??= refresh(tenant).finally(() => {
    refreshing = null;
  });
  return refreshing;
}

/**
 * The new access token, or null when the rider is signed out. Only the backend's refusal signs the rider
 * out: in a tunnel the tokens stay, and the requests that wait fail with the refresh.
 */
async function refresh(tenant: TenantInfo): Promise<string | null> {
  const { refreshToken } = getState().credentials;
  const isStillHeld = () => getState().credentials.refreshToken === refreshToken;
  try {
    const { data } = await exchange<TokenPair>({
      method: 'post',
      url: `${getBaseAuthUrl(tenant.isProduction, tenant.uuid, tenant.data.authUrl)}/refresh-token`,
      data: { refreshToken },
      timeout: SHARED_REQUEST_TIMEOUT,
    });
    const credentials = readTokens(data);
    // Who signed out during the refresh stays signed out.
    if (!isStillHeld()) return null;
    await keepCredentials(credentials);
    return credentials.accessToken;
  } catch (error) {
    const { status } = toFailure(error);
    if (status !== 401 && status !== 403) {
      captureException(error, '[Network] Token refresh failed', {
        title: 'AuthTokenRefreshError',
        fingerprint: ['auth-token-refresh'],
      });
    }
    if (status !== 400 && status !== 401 && status !== 403) throw error;
    if (isStillHeld()) dispatch(logoutUser());
    return null;
  }
}
