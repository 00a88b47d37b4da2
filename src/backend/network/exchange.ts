import axios, { AxiosError, type AxiosRequestConfig } from 'axios';
import type { ApiError, Failure } from '#/foundation/failure';
import { getQueryString } from './path';
import type { Answer } from './types';

/** Milliseconds. Without a limit a phone may wait for ever, and the rider with it. */
export const REQUEST_TIMEOUT = 30_000;
/** Long enough for a photo from the edge of town. */
export const UPLOAD_TIMEOUT = 120_000;

export type FetchLike = (request: Request) => Promise<Response>;

const client = axios.create({ allowAbsoluteUrls: false, paramsSerializer: { serialize: getQueryString } });

let transport: FetchLike | null = null;
/** Node forgets a request that nobody holds, and then never tells its signal. */
const underWay = new Set<Request>();

/** Sends everything through this function: an operator in the same process, or a test's own answers. */
export function setTransport(send: FetchLike | null) {
  transport = send;
  const { adapter, env } = axios.defaults;
  // Such a function may not look at the signal that ends a request.
  const fetch = (request: Request) => {
    underWay.add(request);
    const end = () => underWay.delete(request);
    return Promise.race([send?.(request), untilAborted(request.signal)]).finally(end);
  };
  Object.assign(client.defaults, send ? { adapter: 'fetch', env: { ...env, fetch } } : { adapter, env });
}

/** Rejects when the signal comes, also when it came before. */
export const untilAborted = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    if (signal.aborted) reject(signal.reason);
    signal.addEventListener('abort', () => reject(signal.reason));
  });

export const replacedTransport = () => transport;

/** One request, one answer or one `Failure`. */
export async function exchange<Body>(request: AxiosRequestConfig): Promise<Answer<Body>> {
  try {
    const { status, data, headers } = await client.request<Body>(request);
    return { status, data, headers: { ...headers } as Record<string, string> };
  } catch (error) {
    const { status, data } = (error instanceof AxiosError && error.response) || {};
    throw describeFailure(request, error, status, data);
  }
}

/** What may be known of a failed request: not its headers, its body or its query, nor the rider's address. */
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
