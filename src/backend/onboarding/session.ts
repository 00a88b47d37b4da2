import type { OnboardingGroup } from './steps';

/** What the app remembers of the rider's way through the onboarding in one run. Nothing of it is stored. */
const start = () => ({
  /** Whether onboarding has stopped the rider since the last settling. */
  blocked: false,
  settled: false,
  /** True when the open steps could not be asked for, and the rider went on without them. */
  profilePassUnverified: false,
  /** The type of the profile step whose screen is shown. */
  pendingProfileStep: null as string | null,
  launchedSignedIn: false,
  skipped: new Set<string>(),
});
let session = start();

export const resetOnboardingSession = () => {
  session = start();
};

export const markOnboardingBlocked = () => {
  session.blocked = true;
};

export const markPendingProfileStep = (type: string) => {
  session.blocked = true;
  session.pendingProfileStep = type;
};
export const clearPendingProfileStep = () => {
  session.pendingProfileStep = null;
};
export const getPendingProfileStep = () => session.pendingProfileStep;

export const setProfilePassUnverified = (unverified: boolean) => {
  session.profilePassUnverified = unverified;
};

export const markStepSkipped = (type: string) => {
  session.skipped.add(type);
};
export const consumeStepSkipped = (type: string) => session.skipped.delete(type);

export const markLaunchedSignedIn = () => {
  session.launchedSignedIn = true;
};
export const consumeLaunchedSignedIn = () => {
  const { launchedSignedIn } = session;
  session.launchedSignedIn = false;
  return launchedSignedIn;
};

/**
 * Closes the onboarding of this run. True once, and only for a rider whom it had stopped: their registration
 * is complete now.
 */
export function settleOnboardingSession() {
  if (session.profilePassUnverified || session.settled) return false;
  session.settled = true;
  const { blocked } = session;
  session.blocked = false;
  return blocked;
}

let selection: OnboardingGroup | null = null;

/** The group that the rider chose where several steps are open. */
export const setOnboardingSelection = (group?: OnboardingGroup | null) => {
  selection = group ?? null;
};
export const isOnboardingSelection = (group?: OnboardingGroup | null) => group != null && group === selection;
export const resetOnboardingSelection = () => setOnboardingSelection(null);
