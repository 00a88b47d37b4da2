import { call, cancel, delay, put, race, select } from 'typed-redux-saga';
import {
  selectCustomer,
  selectCustomerInProgress,
  selectIsProfileDone,
  selectIsVerificationDone,
  selectPayment,
} from '#/backend/auth/selectors';
import {
  clearPendingProfileStep,
  consumeStepSkipped,
  getPendingProfileStep,
  isChosenStep,
  isOnboardingSelection,
  markOnboardingBlocked,
  markPendingProfileStep,
  setProfilePassUnverified,
} from '#/backend/onboarding/session';
import {
  getScreenForStepType,
  groupForStepType,
  isPaymentStepType,
  isProfileStepType,
  isTermsStepType,
} from '#/backend/onboarding/steps';
import { OnboardingService } from '#/backend/queries/onboarding';
import {
  getCustomer,
  redirectionEnded,
  setCustomerProfileDone,
  setCustomerVerificationDone,
} from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import type { RouteName } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { dispatch, type RootState } from '#/foundation/store';
import { type Guide, startGuide } from '#/foundation/workflow/guide';
import { waitForAction$ } from '#/foundation/workflow/session';
import * as external from '#/onboarding/verification/external';
import * as identity from '#/onboarding/verification/identity';
import { isLicenseVerifiedSelector, isManuallyVerifiedSelector } from '#/onboarding/verification/licence';
import { navigateToSignupTutorial$, trackRegistrationCompletedOnce } from './registration';

/** Milliseconds after which the rider goes on without an answer. */
const LIMIT = 15_000;

interface Destination {
  screen: RouteName;
  params?: object;
}

/**
 * Leads the rider to the next open step of the onboarding, or to the map when none is left.
 *
 * When a step opens its screen, this ends the workflow that called it as well: the rider is elsewhere now. Who
 * goes elsewhere by themselves while the answers come isn't called back; the map offers the step again.
 */
export function* redirection$() {
  const guide = startGuide();
  try {
    if (yield* select(selectIsProfileDone)) yield* put(getCustomer());
    yield* race({ loaded: call(waitForAction$, selectCustomerInProgress), late: delay(LIMIT) });
    yield* call(checkNextStep$, guide);
    yield* call(checkVerification$, guide);
    yield* call(trackRegistrationCompletedOnce);
    if (guide.isAwaited() && !(yield* call(navigateToSignupTutorial$))) guide.leadTo('Map');
  } catch (error) {
    yield* put(setError({ error }));
  }
}

export function* callRedirection$() {
  let isThrough = false;
  try {
    yield* call(redirection$);
    isThrough = true;
  } finally {
    yield* put(redirectionEnded(isThrough));
  }
}

function* stopAt$({ screen, params }: Destination, guide: Guide) {
  guide.leadTo(screen, params);
  yield* cancel();
}

/** Goes on only when no step of the profile or the payment is open. */
export function* checkNextStep$(guide = startGuide()) {
  let steps: OnboardingStep[] | undefined;
  try {
    ({ steps } = yield* race({ steps: call(fetchOpenSteps), late: delay(LIMIT) }));
    if (!steps) throw new Error('No answer in time');
  } catch (error) {
    captureException(error, 'checkNextStep$: getNextStep failed — treating onboarding as done (fail-open)', {
      title: 'OnboardingNextStepError',
      fingerprint: ['onboarding-next-step'],
    });
    yield* put(setCustomerProfileDone(true));
    setProfilePassUnverified(true);
    return;
  }
  setProfilePassUnverified(false);
  trackCompletedStep(steps);

  const { obligatory } = yield* select(selectPayment);
  const next = chooseScreen(steps, obligatory);
  if (next) yield* stopAt$(next, guide);
  yield* put(setCustomerProfileDone(true));
}

async function fetchOpenSteps(): Promise<OnboardingStep[]> {
  const { initiate } = OnboardingService.endpoints.getNextStep;
  const query = dispatch(initiate(undefined, { forceRefetch: true }));
  const { isSuccess, data, error } = await query;
  query.unsubscribe();
  if (!isSuccess) throw error ?? new Error('No answer');
  return Array.isArray(data) ? data : [];
}

function trackCompletedStep(steps: OnboardingStep[]) {
  const pending = getPendingProfileStep();
  if (!pending || steps.some(({ type }) => type === pending)) return;
  analytics.track(AnalyticsEvent.SignupStepCompleted, {
    step: pending,
    skipped: consumeStepSkipped(pending),
  });
  clearPendingProfileStep();
}

/**
 * The screen for the steps that are open; null when nothing of the profile and the payment is. Remembers that
 * the rider was held up.
 */
function chooseScreen(steps: OnboardingStep[], isPaymentObligatory: boolean): Destination | null {
  const terms = steps.find(({ type }) => isTermsStepType(type));
  if (terms) {
    if (steps.length > 1) reportTermsNotAlone(steps);
    if (!terms.skippable) markOnboardingBlocked();
    return { screen: 'TermsAcceptance', params: { step: terms } };
  }

  const own = steps.filter(({ type }) => isProfileStepType(type) || isPaymentStepType(type));
  const ofChosenGroup = own.filter(({ type }) => isOnboardingSelection(groupForStepType(type)));
  const chosen = ofChosenGroup.find(({ type }) => isChosenStep(type)) ?? ofChosenGroup[0];
  const step = chosen ?? own[0];
  if (!step) return null;
  if (steps.length > 1 && !chosen) {
    markOnboardingBlocked();
    return { screen: 'OnboardingStepSelection', params: { steps } };
  }
  if (step.type === 'payment_add') {
    markOnboardingBlocked();
    return isPaymentObligatory
      ? { screen: 'AddCreditCard', params: { routeName: 'Map', step } }
      : { screen: 'SignUpAllPayment', params: { step } };
  }
  const screen = getScreenForStepType(step.type);
  if (!screen) return null;
  if (isProfileStepType(step.type)) markPendingProfileStep(step.type);
  else markOnboardingBlocked();
  return { screen, params: { step } };
}

const reportTermsNotAlone = (steps: OnboardingStep[]) =>
  captureException(
    new Error(`T&C step returned with: ${steps.map(({ type }) => type).join(', ')}`),
    'checkNextStep$: T&C step was not the only onboarding step',
    { title: 'OnboardingTermsStepNotAlone', fingerprint: ['onboarding-terms-step-not-alone'] },
  );

/**
 * Whether the operator wants the identity checked while signing up, and it neither is nor is being checked.
 */
const isIdVerificationDue = (state: RootState) =>
  Boolean(identity.selectIsProfileCompletionStep(state)) && identity.selectIsVerificationRequired(state);

/** Goes on only when the operator has seen every paper that it asks for. */
function* checkVerification$(guide: Guide) {
  // Without the rider's record, a verified rider looks like any other.
  if (!(yield* select(selectCustomer)).id) return;
  if (!(yield* select(selectIsVerificationDone))) {
    const isLicenseSeen = yield* select(
      (state: RootState) => isLicenseVerifiedSelector(state) && isManuallyVerifiedSelector(state),
    );
    if (!isLicenseSeen) yield* holdAt$(guide, 'DrivingLicense', { onboarding: true });
    yield* put(setCustomerVerificationDone(true));
  }
  if (yield* select(isIdVerificationDue)) {
    yield* holdAt$(guide, 'IdVerificationNavigator', { onboarding: true });
  }
  if (yield* select(external.selectIsVerificationRequired))
    yield* holdAt$(guide, 'CustomExternalVerificationNavigator');
}

function* holdAt$(guide: Guide, screen: RouteName, params?: object) {
  markOnboardingBlocked();
  yield* stopAt$({ screen, params }, guide);
}
