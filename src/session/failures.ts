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
  if (action) yield* put(action(error));
  noteLostAnswer(error);
  if (!error || reportFlowFailure(error, report)) return;

  const { status, data, path } = toFailure(error);
  const isAnswered = Boolean(data.errorCode || data.userMessage || data.errorMessage);
  if (error instanceof Error && reThrow && !isAnswered) {
    captureException(error, undefined, { title: 'WorkflowError' });
  } else {
    console.warn('[workflow]', status ?? 'no answer', path, data.userMessage ?? '', data.traceId ?? '');
  }
}

export function* globalErrorRoot$() {
  yield* watch('every', setError, setError$);
}
