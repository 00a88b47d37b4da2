import { isFailure } from '../failure';

export interface ApiErrorDescription {
  title: 'ApiError';
  /** The failed request in short, such as "R240 POST /rentals". */
  summary: string;
  fingerprint: string[];
  tags: Record<string, string>;
  context: { endpoint: string; method: string; status: string; errorCode?: string; traceId?: string };
}

/** What the HTTP library throws where it is used without the network client. */
interface HttpClientError {
  config?: { url?: string; method?: string };
  response?: { status?: number; data?: unknown };
  status?: number;
  data?: unknown;
}

type Loose = Record<string, unknown>;
const isRecord = (value: unknown): value is Loose => typeof value === 'object' && value !== null;

export const isHttpClientError = (value: unknown): value is HttpClientError =>
  isRecord(value) && Boolean(value.response);

export function asHttpClientError(value: unknown): HttpClientError | undefined {
  if (!isRecord(value)) return undefined;
  const error = value as HttpClientError;
  return error.config?.url || (isHttpClientError(error) && error.response?.status) ? error : undefined;
}

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** One name for all requests to the same endpoint, without host, tenant, ids and addresses of riders. */
export function templateApiPath(url: unknown): string {
  const path = String(url)
    .replace(/^.*?:\/\/[^/]*/, '')
    .replace(/[?#].*$/s, '');
  const segments = path.split('/').filter(Boolean);
  return `/${segments.slice(prefixLength(segments)).map(templateSegment).join('/')}`;
}

function prefixLength([first = '', second, third]: string[]) {
  if (/^v\d+$/.test(first) && second) return third === 'front' ? 3 : 2;
  if (first === 'api' && second) return 2;
  return first === 'front' ? 1 : 0;
}

function templateSegment(
  segment: string,
  index: number,
  { [index - 1]: before, [index + 1]: after }: string[],
) {
  if (before === 'groups' && (after === 'join' || after === 'leave')) return '{code}';
  if (/@|%40/.test(segment)) return '{email}';
  return /^\d+$/.test(segment) || UUID.test(segment) ? '{id}' : segment;
}

/** Reads the request behind a failure, whichever of the two forms it has. */
function readRequest(error: unknown) {
  if (isFailure(error)) {
    const sent = error.path !== '' || error.status !== null;
    return sent ? { url: error.path, method: error.method, status: error.status, body: error.data } : null;
  }
  const raw = asHttpClientError(error);
  return (
    raw && {
      url: raw.config?.url,
      method: raw.config?.method,
      status: raw.response?.status ?? raw.status,
      body: raw.response?.data ?? raw.data,
    }
  );
}

export const isApiFailure = (error: unknown) => Boolean(readRequest(error));

/** Describes the request that failed; undefined when the failure doesn't come from one. Never throws. */
export function describeApiError(error: unknown): ApiErrorDescription | undefined {
  try {
    const request = readRequest(error);
    if (!request) return undefined;
    const body: Loose = isRecord(request.body) ? request.body : {};
    const errorCode = body.errorCode ? String(body.errorCode) : undefined;
    const traceId = body.traceId ? String(body.traceId) : undefined;
    const method = (request.method || 'GET').toUpperCase();
    const endpoint = request.url ? templateApiPath(request.url) : 'unknown-endpoint';
    const status = request.status ? String(request.status) : 'network';
    return {
      title: 'ApiError',
      summary: `${errorCode ?? leadOf(request.status)} ${method} ${endpoint}`,
      fingerprint: ['api-error', method, endpoint, status],
      tags: { 'api.endpoint': endpoint, 'api.status': status },
      context: { endpoint, method, status, ...(errorCode && { errorCode }), ...(traceId && { traceId }) },
    };
  } catch {
    return undefined;
  }
}

function leadOf(status: number | null | undefined) {
  if (!status) return 'network';
  // The network client refuses a successful answer whose body it can't read.
  return status >= 400 ? String(status) : 'non-json-body';
}
