import { clearNetworkRequestError, setNetworkRequestError } from '#/foundation/actions/auth';
import { asUnsent, toFailure } from '#/foundation/failure';
import { dispatch, getState } from '#/foundation/store';
import { fetchNetworkState } from '#/platform/network-state';
import { reactToFailure } from './answers';
import { describeFailure, exchange, REQUEST_TIMEOUT } from './exchange';
import { getQueryString } from './path';
import { send } from './pipeline';
import type { Answer, NetworkClient, RequestOptions } from './types';

export { type FetchLike, setTransport } from './exchange';
export { getFilterIdsForQueryString, getQueryString, path } from './path';
export { getTenantInfo } from './tenant';
export * from './types';
export { upload } from './upload';

/** The app's one way to the operator's backend. */
export const Network: NetworkClient = {
  restClient: (path, method, params, body, options) => send({ path, method, params, body, ...options }),
  get: (path, params, options) =>
    send({ method: 'get', path: params ? `${path}?${getQueryString(params)}` : path, ...options }),
  post,
  put: (path, body, options) => send({ method: 'put', path, body, ...options }),
  patch: (path, body, options) => send({ method: 'patch', path, body, ...options }),
  delete: (path, body, options) => send({ method: 'delete', path, body, ...options }),
  customRequest: (method, url, data, options) =>
    exchange({ method, url, data, timeout: REQUEST_TIMEOUT, ...options }),
};

async function post<Body>(path: string, body: unknown = {}, options?: RequestOptions): Promise<Answer<Body>> {
  const { additionalNetworkHandling, requestTimeout } = getState().auth.settings['network.handling'];
  if (additionalNetworkHandling && requestTimeout > 0 && path.includes('/rentals')) {
    return postRental(path, body, requestTimeout, options);
  }
  const { type, isConnected } = await fetchNetworkState();
  if (type === 'none' || isConnected === false) {
    const failure = asUnsent(describeFailure({ method: 'post', url: path }, 'No network connection'));
    reactToFailure(failure, { path, body, ...options });
    throw failure;
  }
  return send({ method: 'post', path, body, ...options });
}

/**
 * Sends a request about a ride within the operator's time limit. The rider stands at the vehicle: when no
 * answer comes, the app says that the network is to blame.
 */
async function postRental<Body>(
  path: string,
  body: unknown,
  limit: number,
  options?: RequestOptions,
): Promise<Answer<Body>> {
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), limit);
  try {
    const answer = await send<Body>({ method: 'post', path, body, signal: controller.signal, ...options });
    dispatch(clearNetworkRequestError());
    return answer;
  } catch (error) {
    if (toFailure(error).status === null) dispatch(setNetworkRequestError(true));
    throw error;
  } finally {
    clearTimeout(timer);
  }
}
