import { put } from 'typed-redux-saga';
import { setError } from '#/foundation/actions/error';
import { captureException } from '#/foundation/crash-reports';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import { toFailure } from '#/foundation/failure';
import { watch } from '#/foundation/workflow';
import { noteLostAnswer } from './start-up/completeness';

/** Ends the request that failed, and decides whether anybody else hears of it. The rider has been told already. */
function* setError$({ payload }: ReturnType<typeof setError>) {
  const { error, action, reThrow = true, report } = payload;
  const failed = action?.(error);
  if (failed) yield* put(failed);
  noteLostAnswer(error);
  if (!error || reportFlowFailure(error, report)) return;

  const { status, data, method, path, message } = toFailure(error);
  const isAnswered = Boolean(data.errorCode || data.userMessage || data.errorMessage);
  if (error instanceof Error && reThrow && !isAnswered) {
    captureException(error, undefined, { title: 'WorkflowError' });
  } else {
    const reason = data.userMessage || data.errorMessage || message;
    const details = [method, path, status, data.errorCode, data.traceId].filter(Boolean).join(' ');
    console.warn(`${failed?.type ?? 'A workflow failed'}: ${reason}${details && ` (${details})`}`);
  }
}

export function* globalErrorRoot$() {
  yield* watch('every', setError, setError$);
}
