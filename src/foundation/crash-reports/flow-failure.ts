import type { FlowReport } from '../actions/error';
import { ERRORS_TO_IGNORE } from '../constants';
import { isFailure } from '../failure';
import { isApiFailure } from './api-error';
import { captureException, type ReportOptions } from './index';

const TITLES: Record<FlowReport['flow'], string> = {
  payment: 'PaymentError',
  rental: 'RentalError',
  ble: 'BleError',
};

/** Failures that no developer could mend: the rider changed their mind, or the phone isn't ready. */
const EXPECTED_CODES = new Set([
  'Canceled',
  '2',
  'BLE_PERMISSION',
  'BLE_POWERED_OFF',
  'BLE_WRONG_STATE',
  'BLE_CONNECT_TIMEOUT',
  '100',
  '101',
  '102',
  '103',
  '104',
  ...ERRORS_TO_IGNORE,
]);

const TRANSPORT_FAILURES = ['Network Error', 'No network connection', 'timeout of ', 'Request aborted'];

type Loose = Record<string, unknown>;
const asRecord = (value: unknown): Loose =>
  typeof value === 'object' && value !== null ? (value as Loose) : {};

export interface FlowFailure {
  error: unknown;
  message: string;
  options: ReportOptions;
}

function read(error: unknown) {
  const value = asRecord(error);
  const response = asRecord(value.response);
  const body = response.data ?? value.data;
  const { errorCode, traceId } = asRecord(body);
  return {
    value,
    body,
    traceId,
    code: String(errorCode || value.errorCode || value.code || ''),
    status: response.status ?? value.status ?? undefined,
  };
}

function isExpected({ value, body, code, status }: ReturnType<typeof read>) {
  if (EXPECTED_CODES.has(code)) return true;
  const message = String(value.message ?? '');
  if (TRANSPORT_FAILURES.some((beginning) => message.startsWith(beginning))) return true;
  // The connection failed: no answer came, or a successful one broke off in the middle.
  if (isFailure(value) && value.path && (value.status === null || value.status < 400)) return true;
  return typeof body === 'string' && Boolean(status) && Number(status) < 400;
}

/** What to report of a failed flow; undefined when the failure needs no report. */
export function describeFlowFailure(error: unknown, context?: FlowReport): FlowFailure | undefined {
  if (!error || !context || !Object.hasOwn(TITLES, context.flow)) return undefined;
  const failure = read(error);
  if (isExpected(failure)) return undefined;

  const { flow, step, provider } = context;
  const { value, code, status, traceId } = failure;
  const fromBackend = Boolean(value.isAxiosError) || isApiFailure(error) || Boolean(status);
  const rejected = code !== '' && fromBackend && typeof status === 'number' && status < 500;
  const message = `${step} failed${provider ? ` (${provider})` : ''}${code ? ` [${code}]` : ''}`;

  const tags = {
    flow,
    step,
    provider,
    errorCode: code,
    httpStatus: status,
    declineCode: value.declineCode,
    errorType: value.type,
  };
  return {
    error: !fromBackend && code ? named(message, value) : error,
    message,
    options: {
      title: TITLES[flow],
      tags: Object.fromEntries(
        Object.entries(tags).flatMap(([name, tag]) => (tag ? [[name, String(tag)]] : [])),
      ),
      level: rejected ? 'info' : 'error',
      ...(code && {
        fingerprint: [`${flow}-failure`, step, provider || '-', rejected ? 'rejected' : 'failed'],
      }),
      ...(traceId ? { extra: { traceId: String(traceId) } } : {}),
    },
  };
}

function named(message: string, { stack, cause }: Loose) {
  const error = new Error(message, { cause });
  if (typeof stack === 'string') error.stack = stack;
  return error;
}

/** Reports a failed flow and tells whether it did; what it leaves alone may still be reported otherwise. */
export function reportFlowFailure(error: unknown, context?: FlowReport): boolean {
  const failure = describeFlowFailure(error, context);
  if (!failure) return false;
  captureException(failure.error, failure.message, failure.options);
  return true;
}
