/*
 * Exercises how consent is asked for once, kept, changed and turned into what the backend is told.
 * The first four tests call `startApp`, which loads a fresh consent module with a banner that
 * stays open until `answer` is called. Where a banner is due, the order matters: ask, `settle` so
 * that the banner is up, `answer`, then await the first promise. The last two tests call plain
 * functions and need none of this.
 */
import type { ConsentEntry } from '#/platform/consent';
import { buildConsentPayload, hasConsentPayloadChanged, mapConsentsToDecisions } from './consent';

jest.mock('../device/env', () => {
  const actual = jest.requireActual('../device/env');
  return { ...actual, Env: { ...actual.Env, USERCENTRICS_SETTINGS_ID: 'fernwick-consent' } };
});
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));

const braze = (status: boolean): ConsentEntry[] => [
  { templateId: 'MMgpupdb_', dataProcessor: 'Braze', status },
];

/** The app after a start: nobody has been asked yet in this run. */
function startApp({ isAsked = true } = {}) {
  // The decisions, the pending collection and the listeners live in module variables of
  // `./consent`, so only a fresh module registry gives a run without an answer. Both modules are
  // required after the reset, for otherwise the spies would sit on another `consentManager` than
  // the one `./consent` uses.
  jest.resetModules();
  const { consentManager } = require('#/platform/consent') as typeof import('#/platform/consent');
  const { ConsentService } = require('./consent') as typeof import('./consent');
  jest
    .spyOn(consentManager, 'status')
    .mockResolvedValue({ shouldCollectConsent: isAsked, consents: braze(true) });
  let answer: (consents: ConsentEntry[]) => void = () => {};
  const banner = jest
    .spyOn(consentManager, 'showFirstLayer')
    .mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const preferences = jest.spyOn(consentManager, 'showSecondLayer').mockResolvedValue(braze(false));
  return { ConsentService, banner, preferences, answer: (status: boolean) => answer(braze(status)) };
}
const settle = () => new Promise(setImmediate);

test('everybody who waits for the answer waits for one banner, and nothing is allowed before it', async () => {
  const { ConsentService, banner, answer } = startApp();
  const waiting = [ConsentService.resolve(), ConsentService.resolve()];
  await settle();
  waiting.push(ConsentService.resolve());
  expect(ConsentService.isAllowed('braze')).toBe(false);
  expect(ConsentService.isDenied('braze')).toBe(false);
  answer(true);
  await Promise.all(waiting);
  await ConsentService.resolve();
  expect(banner).toHaveBeenCalledTimes(1);
  expect(ConsentService.isAllowed('braze')).toBe(true);
  // The consent service didn't name this destination.
  expect(ConsentService.isAllowed('appsflyer')).toBe(false);
});

test('a banner that could not be shown is tried again', async () => {
  const { ConsentService, banner, answer } = startApp();
  // The rejection is caught in `collect`, which reports it and clears the pending collection.
  // `resolve` therefore fulfils without a decision, and the next call opens the banner again.
  banner.mockRejectedValueOnce(new Error('offline'));
  await ConsentService.resolve();
  expect(ConsentService.isResolved()).toBe(false);
  const second = ConsentService.resolve();
  await settle();
  answer(false);
  await second;
  expect(ConsentService.isDenied('braze')).toBe(true);
});

test('riders change their mind at any time, but are not asked twice in a row', async () => {
  const { ConsentService, preferences, answer } = startApp();
  const heard = jest.fn(() => ConsentService.isAllowed('braze'));
  const stop = ConsentService.subscribe(heard);
  const first = ConsentService.showPreferences();
  await settle();
  answer(true);
  await first;
  // The banner was due and has just been answered, so `showPreferences` stops there. The next call
  // finds a decision and opens the second layer, which denies Braze.
  expect(preferences).not.toHaveBeenCalled();
  await ConsentService.showPreferences();
  expect(heard.mock.results.map(({ value }) => value)).toEqual([true, false]);
  stop();
  await ConsentService.showPreferences();
  expect(heard).toHaveBeenCalledTimes(2);
});

test('a stored answer needs no banner', async () => {
  const { ConsentService, banner } = startApp({ isAsked: false });
  await ConsentService.resolve();
  expect(banner).not.toHaveBeenCalled();
  expect(ConsentService.isAllowed('braze')).toBe(true);
  expect(ConsentService.wasBannerAnswered()).toBe(false);
});

// A template match anywhere in the list beats a name match: the first entry is called Braze, yet
// the second one decides and gives false.
test('an entry is known by its template, else by its name', () => {
  expect(
    mapConsentsToDecisions([
      { templateId: 'other', dataProcessor: 'Braze', status: true },
      { templateId: 'MMgpupdb_', dataProcessor: 'renamed', status: false },
      { templateId: 'new', dataProcessor: 'AppsFlyer', status: true },
    ]),
  ).toEqual({ braze: false, appsflyer: true });
});

// Amplitude isn't part of the payload: from `{ braze: false }` to `{ braze: false, amplitude: true
// }` both payloads are equal, so nothing counts as changed.
test.each([
  [null, { amplitude: true }, undefined, false],
  [null, { braze: false }, { brazeConsent: false, appsflyerConsent: null }, true],
  [
    { braze: false },
    { braze: false, amplitude: true },
    { brazeConsent: false, appsflyerConsent: null },
    false,
  ],
  [{ braze: true }, { braze: false }, { brazeConsent: false, appsflyerConsent: null }, true],
])('from %j to %j the backend is told %j: %s', (before, after, payload, isChanged) => {
  expect(buildConsentPayload(after)).toEqual(payload);
  expect(hasConsentPayloadChanged(before, after)).toBe(isChanged);
});
