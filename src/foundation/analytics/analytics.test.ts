/*
 * Checks which destinations hear of an event, with which properties, and what happens when consent
 * is missing or a destination throws. Reports go through `analytics` and end up in
 * `handles.analytics`; `received` empties that record, runs one report and reads the result back
 * by destination. Both services are initialized before `analytics.init`, and this one set-up
 * serves all tests, so consent is varied by mocking.
 */
import { productAnalytics } from '#/platform/analytics';
import { handles } from '#/platform/browser/handles';
import { analytics } from '.';
import { AppsFlyerService } from './attribution';
import { ConsentService, type Destination } from './consent';
import { AnalyticsEvent } from './events';
import { BrazeService } from './messaging';

jest.mock('../device/env', () => {
  const actual = jest.requireActual('../device/env');
  const keys = {
    AMPLITUDE_API_KEY: 'a',
    IOS_BRAZE_API_KEY: 'b',
    BRAZE_ENDPOINT: 'b',
    APPS_FLYER_DEV_KEY: 'c',
    IOS_APP_ID: 'c',
  };
  return { ...actual, Env: { ...actual.Env, ...keys } };
});

beforeAll(async () => {
  BrazeService.initialize();
  AppsFlyerService.initialize(() => {});
  analytics.setProviderEnabled('amplitude', true);
  await analytics.init();
});
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));
afterEach(() => jest.restoreAllMocks());

async function received(report: () => void) {
  handles.analytics.length = 0;
  report();
  // Amplitude's `track` awaits its start promise before it sends, so the event arrives after
  // `report` has returned. `setImmediate` lets the pending promise callbacks run first.
  await new Promise(setImmediate);
  return Object.fromEntries(
    handles.analytics.map(({ destination, properties }) => [destination, properties]),
  );
}
const destinationsOf = async (report: () => void) =>
  Object.keys(await received(report))
    .sort()
    .join();

const browse = () => analytics.track(AnalyticsEvent.VehiclePreviewDismissed, { vehicleId: 7 });
const ride = () => analytics.track(AnalyticsEvent.TripStartRequested);
const scan = () => analytics.track(AnalyticsEvent.QrButtonClick);
const everything: Destination[] = ['amplitude', 'braze', 'appsflyer'];

// Here product, messaging and attribution stand for amplitude, braze and appsflyer. With full
// consent a ride still skips attribution: consent narrows the destinations of an event but doesn't
// widen them.
test.each([
  ['a look at a vehicle', browse, everything, 'product'],
  ['a ride', ride, everything, 'messaging,product'],
  ['a scan', scan, everything, 'attribution,product'],
  ['a ride', ride, ['braze'], 'messaging'],
  ['a ride', ride, ['amplitude', 'appsflyer'], 'product'],
  ['a scan', scan, [], ''],
])('%s, %# with consent for %j, is told to %s', async (_, report, allowed, destinations) => {
  jest.spyOn(ConsentService, 'isAllowed').mockImplementation((one) => (allowed as string[]).includes(one));
  expect(await destinationsOf(report)).toBe(destinations);
});

test('only what is known is told, and each operator is told apart', async () => {
  const report = () =>
    analytics.track(AnalyticsEvent.TripStarted, { vehicleCategoryId: 3, vehicleCategoryName: undefined });
  // Only product analytics has the plugin that adds the tenant, so messaging gets the category id
  // alone.
  expect(await received(report)).toEqual({
    messaging: { vehicleCategoryId: 3 },
    product: { vehicleCategoryId: 3, tenant: '7d0c7a52-3f0e-4d57-9c1c-2f6c0f2b8a11' },
  });
});

test('a destination that breaks disturbs neither the ride nor the others', async () => {
  jest.spyOn(productAnalytics, 'track').mockImplementation(() => {
    throw new Error('full');
  });
  expect(await destinationsOf(ride)).toBe('messaging');
  expect(handles.crashReports.at(-1)).toMatchObject({ fingerprint: ['analytics-provider', 'fanout'] });
});

test('a rider who logs out is forgotten, also after withdrawing their consent', async () => {
  analytics.identify('fernwick:1');
  // Consent is denied only after the rider is known, so the reset must reach product analytics
  // although `isAllowed` now gives false.
  jest.spyOn(ConsentService, 'isAllowed').mockReturnValue(false);
  expect(await received(analytics.reset)).toEqual({ product: { id: null } });
});
