import { useEffect, useRef } from 'react';
import { isAuthorized, selectUpdateAppVersion } from '#/backend/auth/selectors';
import { consumeLaunchedSignedIn, markOnboardingBlocked } from '#/backend/onboarding/session';
import { isTermsStepType } from '#/backend/onboarding/steps';
import { askingOnce, OnboardingService } from '#/backend/queries';
import { ACTIVE_RENTAL_STATES } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { dispatch, getState, type RootState, useAppSelector } from '#/foundation/store';
import { subscribeAppState } from '#/platform/app-state';
import { selectActiveRental, selectAllRentals } from '#/rental/selectors';

const selectIsOnline = ({ netInfo }: RootState) => netInfo.isInternetReachable === true;

export const hasRentalInProgress = (states: (string | undefined)[]) =>
  states.some((state) => state && ACTIVE_RENTAL_STATES.includes(state));

export const findTermsStep = (steps: unknown): OnboardingStep | undefined =>
  Array.isArray(steps) ? steps.find(({ type }) => isTermsStepType(type)) : undefined;

/** Whether nothing is under way that the terms would interrupt. */
const canPrompt = (state: RootState) =>
  isAuthorized(state) &&
  selectIsOnline(state) &&
  !state.map.isOpenSharingModal &&
  !selectUpdateAppVersion(state) &&
  !hasRentalInProgress(
    [...(selectAllRentals(state) ?? []), selectActiveRental(state)].map((rental) => rental?.state),
  );

const isGoodMoment = () => navigationRef.getCurrentRoute()?.name === 'Map' && canPrompt(getState());

async function askForTerms() {
  await NavigationService.whenReady();
  if (!isGoodMoment()) return;
  const { getNextStep } = OnboardingService.endpoints;
  const { data, isSuccess } = await dispatch(
    getNextStep.initiate(undefined, { ...askingOnce, forceRefetch: true }),
  );
  // The rider may have gone on meanwhile.
  const step = isSuccess && isGoodMoment() ? findTermsStep(data) : undefined;
  if (!step) return;
  if (!step.skippable) markOnboardingBlocked();
  NavigationService.navigate('TermsAcceptance', { step });
}

/** Opens new terms, or those that the rider has left unanswered, when the app is opened or comes back. */
export function useTermsStepPrompt() {
  const isOnline = useAppSelector(selectIsOnline);
  // Riders who are known see the map before the start has found out that they are signed in.
  const isStarting = useAppSelector(({ auth }) => auth.isInitialIsSignedInProgress);
  const isDue = useRef(false);

  const check = () => {
    if (!isDue.current || !selectIsOnline(getState())) return;
    isDue.current = false;
    askForTerms().catch((error) =>
      captureException(error, '[useTermsStepPrompt] T&C step check failed', {
        title: 'TermsStepPromptError',
        fingerprint: ['terms-step-prompt'],
      }),
    );
  };

  useEffect(() => {
    isDue.current ||= consumeLaunchedSignedIn();
    check();
  }, [isStarting]);
  // Without a connection the check waits for one.
  useEffect(check, [isOnline]);

  useEffect(() => {
    let wasAway = false;
    return subscribeAppState((state) => {
      if (state === 'background') wasAway = true;
      if (state !== 'active' || !wasAway) return;
      wasAway = false;
      isDue.current = true;
      check();
    });
  }, []);
}
