import axios, { AxiosError, type AxiosRequestConfig } from 'axios';
import type { ApiError, Failure } from '#/foundation/failure';
import { withoutNulls } from '#/foundation/without-nulls';
import { unstoredHeader } from '#/platform/request-headers';
import { getQueryString } from './path';
import type { Answer } from './types';

/** Milliseconds for a request. Without a limit a phone may wait for ever, and the rider with it. */
export const REQUEST_TIMEOUT = 30_000;

export type FetchLike = (request: Request) => Promise<Response>;

const client = axios.create({
  allowAbsoluteUrls: false,
  paramsSerializer: { serialize: getQueryString },
  headers: unstoredHeader,
  // Nobody sends such a cookie. Browsers would look for it first, and the request leave after what is being drawn.
  withXSRFToken: false,
});

let transport: FetchLike | null = null;
/**
 * Holds requests that are on their way: Node forgets one that nobody holds, and then never tells its signal.
 */
const underWay = new Set<Request>();

/** Sends all requests through a function: an operator in the same process, or a test's own answers. */
export function setTransport(send: FetchLike | null) {
  transport = send;
  const { adapter, env } = axios.defaults;
  // The signal that ends a request is watched here: the given function may not look at it.
  const fetch = (request: Request) => {
    underWay.add(request);
    const end = () => underWay.delete(request);
    return Promise.race([send?.(request), untilAborted(request.signal)]).finally(end);
  };
  Object.assign(client.defaults, send ? { adapter: 'fetch', env: { ...env, fetch } } : { adapter, env });
}

/** Rejects when the signal comes, or at once when it came before. */
export const untilAborted = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    if (signal.aborted) reject(signal.reason);
    signal.addEventListener('abort', () => reject(signal.reason));
  });

export const replacedTransport = () => transport;

interface Exchange extends AxiosRequestConfig {
  /** Whether null is a value in the answer, and not the word for what isn't there. */
  keepsNulls?: boolean;
}

/** Sends one request and gives one answer, or rejects with a `Failure`. */
export async function exchange<Body>({ keepsNulls, ...request }: Exchange): Promise<Answer<Body>> {
  try {
    const { status, data, headers } = await client.request<Body>(request);
    const body = keepsNulls ? data : withoutNulls(data);
    return { status, data: body, headers: { ...headers } as Record<string, string> };
  } catch (error) {
    const { status, data } = (error instanceof AxiosError && error.response) || {};
    throw describeFailure(request, error, status, withoutNulls(data));
  }
}

/**
 * Describes a failed request without what nobody may know: its headers, its body, its query and the rider's
 * address.
 */
export function describeFailure(
  { method = 'get', url = '' }: { method?: string; url?: string },
  error: unknown,
  status: number | null = null,
  body: unknown = null,
): Failure {
  return {
    kind: 'failure',
    status,
    data: typeof body === 'object' && body !== null ? (body as ApiError) : {},
    method: method.toUpperCase(),
    path: url.replace(/[?#].*$/, '').replace(/[^/]*(@|%40)[^/]*/g, '{email}'),
    message: error instanceof Error ? error.message : String(error),
  };
}
