import { logoutUser, openTrackingPreferences } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { ConsentService } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { handles } from '#/platform/browser/handles';
import { type ConsentEntry, consentManager } from '#/platform/consent';
import { createOperator, openSignedIn, pass, uninstallApp } from '#tests/app';

jest.useFakeTimers({ doNotFake: ['setImmediate', 'performance'] });
jest.mock('#/foundation/device/env', () => {
  const actual = jest.requireActual('#/foundation/device/env');
  const keys = {
    USERCENTRICS_SETTINGS_ID: 'consent',
    AMPLITUDE_API_KEY: 'a',
    IOS_BRAZE_API_KEY: 'b',
    BRAZE_ENDPOINT: 'b',
    APPS_FLYER_DEV_KEY: 'c',
    IOS_APP_ID: 'c',
  };
  return { ...actual, Env: { ...actual.Env, ...keys } };
});

const consents = (status: boolean): ConsentEntry[] =>
  ['Amplitude', 'Braze', 'AppsFlyer'].map((dataProcessor) => ({ templateId: '', dataProcessor, status }));

test('services hear of a rider only while the rider allows it', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  let answer = (_: ConsentEntry[]) => {};
  const banner = jest
    .spyOn(consentManager, 'showFirstLayer')
    .mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  await uninstallApp();
  const operator = createOperator({ vehicles: 20 });
  operator.control.setSetting('plugins.activated', { appsFlyer: true, braze: true });
  operator.control.setFeature('product-insights:amplitude', true);
  const app = await openSignedIn(operator);
  const ride = () => analytics.track(AnalyticsEvent.TripStartRequested);
  /** All that reached the services since the last time. */
  const told = () => {
    const events = handles.analytics.splice(0).map(({ destination, event }) => `${destination}: ${event}`);
    return [...new Set(events)].sort();
  };
  const saved = () => operator.control.received('PATCH /customers').map(({ body }) => body);

  // The app doesn't wait for the answer to the banner.
  await app.start();
  await pass(2000);
  ride();
  expect(app.state().auth).toMatchObject({ appLoaded: true, consentGateSettled: false });
  expect(told()).toEqual([]);

  // Events that the app has kept back until the rider decided.
  const stop = app.store.subscribe(() => {
    if (!app.state().auth.analyticsConsentResolved) return;
    stop();
    analytics.track(AnalyticsEvent.AppInstalled);
  });
  answer(consents(true));
  await pass();
  ride();
  await pass();
  // The banner shows once before the restart, and once after it.
  expect(banner).toHaveBeenCalledTimes(2);
  expect(told()).toEqual([
    'attribution: (resumed)',
    'attribution: af_app_open',
    'messaging: (user)',
    'messaging: trip_start_requested',
    'messaging: user_login',
    'product: (group)',
    'product: (user properties)',
    'product: (user)',
    'product: app_installed',
    'product: trip_start_requested',
  ]);
  expect(saved()).toEqual([
    { consent: { brazeConsent: true, appsflyerConsent: true } },
    { appsflyerId: 'browser-installation' },
  ]);

  jest.spyOn(consentManager, 'showSecondLayer').mockResolvedValue(consents(false));
  ConsentService.subscribe(ride);
  app.dispatch(openTrackingPreferences());
  await pass();
  expect(told()).toEqual(['attribution: (stopped)', 'messaging: (stopped)']);
  expect(saved().slice(2)).toEqual([{ consent: { brazeConsent: false, appsflyerConsent: false } }]);

  // The decisions stay with the phone after a logout, the rider's identity doesn't.
  app.dispatch(logoutUser());
  await pass(2000);
  ride();
  expect(told()).toEqual(['product: (user)']);
});
