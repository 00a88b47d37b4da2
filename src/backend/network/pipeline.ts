import { now } from '#/foundation/dates/clock';
import { asUnsent, toFailure } from '#/foundation/failure';
import { withoutWords } from '#/foundation/failure/error-alert';
import { getState } from '#/foundation/store';
import { inTime } from '#/foundation/values';
import { uuid } from '#/platform/crypto';
import { bindToSession, credentialsLoaded, endWithSession, type IsOver } from '../credentials';
import { baseFor } from './addresses';
import { isStrayText, noteRecovery, reactToFailure } from './answers';
import { describeFailure, exchange, REQUEST_TIMEOUT, untilAborted } from './exchange';
import { identify } from './identification';
import { getTenantInfo } from './tenant';
import { getAccessToken, isTokenRunOut, noteIncurable } from './tokens';
import type { Answer, RequestOptions } from './types';

export interface BackendRequest extends RequestOptions {
  method: string;
  /** The path within the operator's services; may carry a query of its own. */
  path: string;
  params?: Record<string, unknown>;
  body?: unknown;
  /** Ends the request, also while it is still being prepared: it is then never sent. */
  signal?: AbortSignal;
}

/**
 * Sends a request to the operator, as all of them go. Rejects with a `Failure`, after the app's own reactions
 * to it.
 */
export async function send<Body>(request: BackendRequest): Promise<Answer<Body>> {
  await credentialsLoaded();
  const isOver = bindToSession();
  const isRiders = Boolean(getState().credentials.accessToken);
  try {
    const answer = await transfer<Body>(request, isOver);
    // Whoever asked would go on with it in the name of the next rider.
    if (isRiders && request.method !== 'get') endWithSession(isOver);
    if (isStrayText(answer.data)) {
      throw describeFailure({}, 'Network: non-JSON body on 2xx response', answer.status);
    }
    noteRecovery(request);
    return answer;
  } catch (error) {
    const { status, data, message, isUnsent } = toFailure(error);
    const described = describeFailure({ method: request.method, url: request.path }, message, status, data);
    const failure = isUnsent ? asUnsent(described) : described;
    // A refusal that reaches the next rider neither alerts them nor signs them out: it was about the last
    // one.
    if (isOver()) throw withoutWords(failure);
    reactToFailure(failure, request);
    throw failure;
  }
}

async function transfer<Body>(request: BackendRequest, isOver: IsOver): Promise<Answer<Body>> {
  const { signal, key = uuid(), sentWithin } = request;
  const latest = sentWithin && now() + sentWithin;
  const tooLate = () => new Error('Ready too late to be sent');
  // The key makes a call count once: after a broken connection, browsers and some phones send it again by
  // themselves, and the operator must book, rent or charge only once.
  const ownHeaders: Record<string, string> = request.method === 'get' ? {} : { 'Idempotency-Key': key };
  const ready = async () => {
    try {
      const preparing = prepare(request, isOver, ownHeaders);
      const awaited = signal ? Promise.race([preparing, untilAborted(signal)]) : preparing;
      const prepared = await (latest ? inTime(awaited, latest - now(), tooLate) : awaited);
      // While the phone sleeps, no timer runs.
      if (latest && now() > latest) throw tooLate();
      return prepared;
    } catch (error) {
      // Also true of a second try: the first was refused for its token, before anything was done.
      throw asUnsent(error);
    }
  };
  const { accessToken, ...prepared } = await ready();
  try {
    return await exchange<Body>(prepared);
  } catch (error) {
    const { status, data } = toFailure(error);
    if (!accessToken || isOver() || !isTokenRunOut(status, data.errorCode, accessToken)) throw error;
    const { accessToken: renewed, ...again } = await ready();
    // No new token means that the rider is signed out: nobody is left to ask for.
    if (!renewed) throw error;
    return exchange<Body>(again).catch((refusal) => {
      noteIncurable(toFailure(refusal));
      throw refusal;
    });
  }
}

async function prepare(
  { method, path, params, body, signal, keepsNulls }: BackendRequest,
  isOver: IsOver,
  ownHeaders: Record<string, string>,
) {
  const tenant = await getTenantInfo();
  if (!tenant) throw new Error('Tenant info missing, unable to initialize Network component');
  const headers = await identify(tenant.uuid);
  const accessToken = await getAccessToken(tenant, isOver);
  return {
    accessToken,
    baseURL: baseFor(path, tenant),
    url: path,
    method,
    params,
    data: body,
    signal,
    keepsNulls,
    timeout: REQUEST_TIMEOUT,
    headers: { ...headers, ...ownHeaders, ...(accessToken && { Authorization: `Bearer ${accessToken}` }) },
  };
}
