import { call, select } from 'typed-redux-saga';
import { selectCustomer, selectTutorialSettings, selectTutorialsList } from '#/backend/auth/selectors';
import { settleOnboardingSession } from '#/backend/onboarding/session';
import { adoptMark, riderMark } from '#/backend/rider-marks';
import { createCustomSlidesList } from '#/backend/tutorials';
import { rememberTutorialSeen, wasTutorialSeen } from '#/backend/tutorials/memory';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { TUTORIAL_TYPES } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { NavigationService } from '#/foundation/navigation';
import { notes } from '#/foundation/notes';
import { getState } from '#/foundation/store';

/**
 * Reports a completed registration, once for each rider on this phone, when onboarding has let them through.
 */
export async function trackRegistrationCompletedOnce() {
  try {
    const { id } = selectCustomer(getState());
    if (!settleOnboardingSession() || !id) return;
    const keyOf = (rider: number | string) => `analytics.registrationCompleted[${rider}]`;
    const key = keyOf(riderMark(id));
    await adoptMark(keyOf(id), key);
    if (await notes.read(key)) return;
    analytics.track(AnalyticsEvent.RegistrationCompleted);
    await notes.write(key, 'true');
  } catch (error) {
    captureException(error, '[trackRegistrationCompletedOnce]', {
      title: 'RegistrationTrackingError',
      fingerprint: ['registration-tracking', '{{ default }}'],
    });
  }
}

/** Opens the tutorial for new riders; false when there is none. */
export function* navigateToSignupTutorial$() {
  const { SIGNUP } = TUTORIAL_TYPES;
  const isSeen = yield* call(wasTutorialSeen, SIGNUP);
  const tutorials = yield* select(selectTutorialsList);
  const tutorial = tutorials.find(({ trigger }) => Array.isArray(trigger) && trigger.includes(SIGNUP));
  if (!tutorial?.slides?.length || (isSeen && tutorial.singleView)) return false;
  yield* call(rememberTutorialSeen, SIGNUP);
  const { mandatory } = yield* select(selectTutorialSettings);
  NavigationService.navigate('Tutorial', {
    hideCloseButton: mandatory,
    customTutorialSlides: createCustomSlidesList(tutorial.slides),
  });
  return true;
}
