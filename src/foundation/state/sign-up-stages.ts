import { getState, type RootState } from '../store';

/** How many stages a new rider has ahead, as the progress bars of sign-up and onboarding show it. */
export function calculateProgressBar(state: RootState = getState()) {
  const { wallet, verification } = state.auth.settings.navigation;
  const stages = [
    wallet,
    verification,
    state.customExternalVerification.enabled,
    state.idVerification.isProfileCompletionStep,
  ];
  return 1 + stages.filter(Boolean).length;
}
