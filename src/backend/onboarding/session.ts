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

/** Whether a step has held up the rider in this run, and nothing has closed the onboarding since. */
export const isOnboardingBlocked = () => session.blocked;

/** Takes up what held up the rider in an earlier run of the app, unless this one has let them through already. */
export const resumeOnboarding = () => {
  session.blocked ||= !session.settled;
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
  if (session.profilePassUnverified) return false;
  const isComplete = session.blocked && !session.settled;
  session.settled = true;
  session.blocked = false;
  return isComplete;
}

let selection: { group?: OnboardingGroup | null; type?: string } = {};

/** The group that the rider chose where several steps are open, and the step of it that comes first. */
export const setOnboardingSelection = (group?: OnboardingGroup | null, type?: string) => {
  selection = { group, type };
};
export const isOnboardingSelection = (group?: OnboardingGroup | null) =>
  group != null && group === selection.group;
export const isChosenStep = (type: string) => type === selection.type;
export const resetOnboardingSelection = () => setOnboardingSelection(null);
