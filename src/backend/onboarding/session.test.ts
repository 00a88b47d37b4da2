/*
 * Checks when settling reports a registration as complete. The session lives in the module, so it
 * is reset before each test.
 */
import * as session from './session';

beforeEach(() => session.resetOnboardingSession());

test('registration is complete once, for a rider whom onboarding had stopped', () => {
  session.markPendingProfileStep('profile_name');
  expect([session.settleOnboardingSession(), session.settleOnboardingSession()]).toEqual([true, false]);
  // New terms, for example, may hold them up once more.
  session.markOnboardingBlocked();
  // The new block is lifted, but `settled` still stands from the first call, so completion isn't
  // reported twice.
  expect([session.settleOnboardingSession(), session.isOnboardingBlocked()]).toEqual([false, false]);
});

test('a rider who passed because the open steps were unknown is asked about again', () => {
  session.markOnboardingBlocked();
  session.setProfilePassUnverified(true);
  // An unverified pass returns before anything changes: the block stays, and the later call can
  // still report completion.
  expect(session.settleOnboardingSession()).toBe(false);
  session.setProfilePassUnverified(false);
  expect(session.settleOnboardingSession()).toBe(true);
});
