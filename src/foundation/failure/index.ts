import { withoutMailAddresses } from './mail-addresses';
import { reportOnce } from './report-once';

/** What the backend says about a request that it refused. */
export interface ApiError {
  errorCode?: string;
  errorMessage?: string;
  userMessage?: string;
  traceId?: string;
  [member: string]: unknown;
}

/**
 * The one form in which a failed request travels through the app. It holds no headers and no request
 * body: failures are stored, logged and reported, and those carry passwords and tokens.
 */
export interface Failure {
  kind: 'failure';
  /** Null when no answer came: no connection, a time-out, a request that was never sent. */
  status: number | null;
  data: ApiError;
  method: string;
  /** The request's path without its query, which can hold signatures and codes. */
  path: string;
  /** What went wrong in the developer's words, for logs. */
  message: string;
  /** The app itself gave up before the call left the phone: it hasn't worked, and never will. */
  isUnsent?: true;
}

/** The `errors` member of a slice: an empty record while nothing failed. */
export type Errors = Failure | Record<string, never>;

export const isFailure = (value: unknown): value is Failure =>
  typeof value === 'object' && value !== null && (value as Failure).kind === 'failure';

/** Turns anything that was thrown into a `Failure`. */
export function toFailure(thrown: unknown): Failure {
  if (isFailure(thrown)) return thrown;
  const message = thrown instanceof Error ? thrown.message : String(thrown ?? 'No answer');
  return { kind: 'failure', status: null, data: {}, method: '', path: '', message };
}

/** Why the backend refused, or what broke, for reports. */
export function reasonOf(error: unknown) {
  const { data, message } = toFailure(error);
  return data.errorCode || withoutMailAddresses(String(data.errorMessage || message));
}

/**
 * Whether nobody knows if the request worked: no answer came, one without sense, or only the page of a
 * gateway that had given up. Whatever costs money is then looked up before the rider can try it again.
 */
export const isUnanswered = ({ status, data, isUnsent }: Failure) =>
  !isUnsent && (status === null || status < 400 || (status >= 500 && !data.errorCode && !data.userMessage));

/** Marks the failure of a call that never left the phone. */
export const asUnsent = (error: unknown): Failure => ({ ...toFailure(error), isUnsent: true });

/**
 * The body of the backend's answer. A success without a body is no answer: nothing may be shown or stored for
 * it.
 */
export function bodyOf<Body>({
  data,
  status = null,
}: {
  data: Body;
  status?: number | null;
}): NonNullable<Body> {
  if (data !== '' && data !== null && data !== undefined) return data;
  throw { ...toFailure('The answer had no body'), status };
}

/** The body where the app asked for a list, and fails when it is none: the app goes through it at once. */
export function listOf<Item>(answer: { data: Item[]; status?: number | null }): Item[] {
  const list = bodyOf(answer);
  if (Array.isArray(list)) return list;
  reportOnce(`An answer was no list: ${typeof list === 'object' ? Object.keys(list) : typeof list}`);
  throw { ...toFailure('The answer was no list'), status: answer.status ?? null };
}

/**
 * The list where the app knows each record by its id. One without an id stays out: the app could neither open nor
 * change it.
 */
export function recordsOf<Item extends { id: unknown }>(answer: { data: Item[]; status?: number | null }) {
  const list = listOf(answer);
  const whole = list.filter(({ id }) => id !== undefined);
  if (whole.length === list.length) return list;
  // Lists come again every few seconds. The names of the members tell which one it was, and nothing of the rider.
  const stranger = list.find(({ id }) => id === undefined);
  reportOnce(`A record without an id was left out: ${Object.keys(Object(stranger))}`);
  return whole;
}

/** The body where the app asked for one record, and fails when it is a list. */
export function recordOf<Body>(answer: { data: Body; status?: number | null }): NonNullable<Body> {
  const body = bodyOf(answer);
  if (!Array.isArray(body)) return body;
  throw { ...toFailure('The answer was a list'), status: answer.status ?? null };
}

/** Whether the backend refused with this code, or with one of these. */
export function isErrorCode(error: unknown, codes: string | readonly string[]) {
  const code = (error as { data?: { errorCode?: string } } | null)?.data?.errorCode;
  return Boolean(code) && ([] as string[]).concat(codes).includes(code as string);
}
