import { toFailure } from '#/foundation/failure';
import { getState } from '#/foundation/store';
import { baseFor } from './addresses';
import { isStrayText, reactToFailure } from './answers';
import { describeFailure, exchange, REQUEST_TIMEOUT } from './exchange';
import { identify } from './identification';
import { getTenantInfo } from './tenant';
import { getAccessToken, isTokenRunOut } from './tokens';
import type { Answer, RequestOptions } from './types';

export interface BackendRequest extends RequestOptions {
  method: string;
  /** Relative; may carry a query of its own. */
  path: string;
  params?: Record<string, unknown>;
  body?: unknown;
  /** Ends the request, also while it is still being prepared: it is then never sent. */
  signal?: AbortSignal;
}

/** The way of every request to the operator. Rejects with a `Failure`, after the app's own reactions to it. */
export async function send<Body>(request: BackendRequest): Promise<Answer<Body>> {
  const rider = currentRider();
  try {
    const answer = await transfer<Body>(request);
    if (isStrayText(answer.data)) {
      throw describeFailure({}, 'Network: non-JSON body on 2xx response', answer.status);
    }
    return answer;
  } catch (error) {
    const { status, data, message } = toFailure(error);
    const failure = describeFailure({ method: request.method, url: request.path }, message, status, data);
    if (!hasLeft(rider)) reactToFailure(failure, request);
    throw failure;
  }
}

async function transfer<Body>(request: BackendRequest): Promise<Answer<Body>> {
  const { accessToken, ...prepared } = await prepare(request);
  try {
    return await exchange<Body>(prepared);
  } catch (error) {
    if (!accessToken || !isTokenRunOut(toFailure(error), accessToken)) throw error;
    const { accessToken: _, ...again } = await prepare(request);
    return exchange<Body>(again);
  }
}

/** Undefined while nobody is signed in, null until it is known who. */
function currentRider() {
  const { isAuthorized, getCustomer } = getState().auth;
  return isAuthorized ? (getCustomer.customer.id ?? null) : undefined;
}

/** What was refused to one rider neither alerts the next one nor signs them out. */
function hasLeft(rider: ReturnType<typeof currentRider>) {
  const current = currentRider();
  return rider !== undefined && (current === undefined || Boolean(rider && current && rider !== current));
}

async function prepare({ method, path, params, body, signal }: BackendRequest) {
  const tenant = await getTenantInfo();
  if (!tenant) throw new Error('Tenant info missing, unable to initialize Network component');
  const headers = await identify(tenant.uuid);
  const accessToken = await getAccessToken(tenant);
  return {
    accessToken,
    baseURL: baseFor(path, tenant),
    url: path,
    method,
    params,
    data: body,
    signal,
    timeout: REQUEST_TIMEOUT,
    headers: { ...headers, ...(accessToken && { Authorization: `Bearer ${accessToken}` }) },
  };
}
