import { call, put, spawn } from 'typed-redux-saga';
import { analyticsConsentResolved, consentGateSettled } from '#/foundation/actions/auth';
import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { ConsentService, type Destination, hasConsentPayloadChanged } from '#/foundation/analytics/consent';
import { BrazeService } from '#/foundation/analytics/messaging';
import { captureException } from '#/foundation/crash-reports';
import { checkConsentOnLaunch$, sendTrackingConsent$ } from './backend-copy';
import { reported } from './reported';
import { switchProductAnalytics$ } from './session';

/**
 * Asks for the rider's consent and ends when they have decided. A caller that stops waiting leaves the
 * question open, and may ask again.
 */
export const resolveConsentGate$ = reported(
  'resolveConsentGate$',
  { title: 'ConsentGateError', group: 'consent-gate' },
  function* () {
    if (!ConsentService.isEnabled()) return;
    yield* call(ConsentService.resolve);
    yield* put(consentGateSettled());
    if (!ConsentService.isResolved()) return;
    yield* call(applyDecisions$);
    yield* spawn(checkConsentOnLaunch$);
  },
);

export const openTrackingPreferences$ = reported(
  'openTrackingPreferences$',
  { title: 'ConsentPreferencesError', group: 'consent-preferences' },
  function* () {
    const before = ConsentService.getDecisions();
    yield* call(ConsentService.showPreferences);
    if (!ConsentService.isResolved()) return;
    yield* call(applyDecisions$);
    if (hasConsentPayloadChanged(before, ConsentService.getDecisions())) {
      yield* sendTrackingConsent$('preferences');
    }
  },
);

function* applyDecisions$() {
  stopRefusedServices();
  // Product analytics starts before the decision is announced: whoever waits for that reports at once, and
  // some of it is reported only once.
  yield* call(switchProductAnalytics$);
  yield* put(analyticsConsentResolved());
}

function stopRefusedServices() {
  if (ConsentService.isDenied('braze')) stop('braze', BrazeService.disable);
  if (!ConsentService.isAllowed('appsflyer')) stop('appsflyer', () => AppsFlyerService.setStopped(true));
}

function stop(destination: Destination, service: () => void) {
  try {
    service();
  } catch (error) {
    captureException(error, `[stopDeniedSdk] destination=${destination}`, {
      title: 'ConsentStopError',
      fingerprint: ['consent-stop', destination],
    });
  }
}
