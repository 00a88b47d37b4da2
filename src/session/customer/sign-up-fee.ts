import { call, delay, put, race, select } from 'typed-redux-saga';
import { selectPaymentState } from '#/backend/auth/selectors';
import { isPaymentAddNotRequested } from '#/backend/onboarding/steps';
import { RestClientWrapper } from '#/backend/queries/base';
import { NEXT_STEP_REQUEST, OnboardingService } from '#/backend/queries/onboarding';
import { END_ASYNC_PAYMENT, PUSH_COMPLETED } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { readStoredTime } from '#/foundation/dates/stored-time';
import type { OnboardingStep } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { setAsyncPaymentStatus } from '#/payment/actions';
import { getCustomer$ } from './customer';
import { redirection$ } from './onboarding-router';

const REQUEST_LIMIT = 30_000;
const PAUSE = 5000;

/** Waits for the sign-up fee that the rider pays in another app, then leads them on. */
export function* checkSignUpFee$() {
  const end = yield* call(readStoredTime, END_ASYNC_PAYMENT);
  while (now() < end) {
    const { answer } = yield* race({
      answer: call(RestClientWrapper, NEXT_STEP_REQUEST),
      late: delay(REQUEST_LIMIT),
    });
    if (answer && 'data' in answer && isPaymentAddNotRequested(answer.data)) {
      yield* call(keepSteps, answer.data as OnboardingStep[]);
      break;
    }
    yield* delay(PAUSE);
  }
  yield* race({ loaded: call(getCustomer$), late: delay(REQUEST_LIMIT) });
  const isPending = (yield* select(selectPaymentState)) !== PUSH_COMPLETED;
  yield* put(setAsyncPaymentStatus(isPending));
  yield* call(redirection$);
}

const keepSteps = (steps: OnboardingStep[]) =>
  dispatch(OnboardingService.util.upsertQueryData('getNextStep', undefined, steps));
