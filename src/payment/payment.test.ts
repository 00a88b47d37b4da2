/*
 * Pins down the small helpers around paying: who pays, when a change of payer is tracked, how a
 * provider name is normalised, how an encrypted card becomes a token and what opening a page
 * reports.
 */
import { analytics } from '#/foundation/analytics';
import { handles } from '#/platform/browser/handles';
import { normalizeProvider, toPaymentMode, trackPaymentModeChanged } from './analytics';
import { toAdyenToken } from './card-workflows';
import { openInAppBrowser } from './in-app-browser';

// Only the string 'BUSINESS' gives business here; an object that is merely named so stays
// personal.
test.each([
  ['BUSINESS', 'business'],
  ['default', 'personal'],
  [{ name: 'business', value: 3 }, 'personal'],
  [null, 'personal'],
])('who pays with %j', (chosen, mode) => {
  expect(toPaymentMode(chosen)).toBe(mode);
});

// Null counts as personal, so going from null to business is a change, while business to business
// is none.
test('a choice that changes nothing is no event', () => {
  const track = jest.spyOn(analytics, 'track');
  trackPaymentModeChanged('business', 'business', 'sheet');
  expect(track).not.toHaveBeenCalled();
  trackPaymentModeChanged(null, 'business', 'sheet');
  const change = { from: 'personal', to: 'business', surface: 'sheet' };
  expect(track.mock.calls).toEqual([['payment_mode_changed', change]]);
});

test('an operator without cards has no provider', () => {
  expect([{ provider: 'STRIPE' }, { provider: '' }, {}, null].map(normalizeProvider)).toEqual([
    'stripe',
    undefined,
    undefined,
    undefined,
  ]);
});

// The first value passes through unchanged; the second is wrapped together with the holder's name,
// whose spaces are kept.
test.each([
  ['adyenan0_1_1$abc', 'adyenan0_1_1$abc'],
  ['{"number":"ey"}', 'orvanti_adyen200_{"number":"ey"}::Ada  Rider '],
])('a card that was encrypted as %s', (encrypted, token) => {
  expect(toAdyenToken(encrypted, 'Ada  Rider ')).toBe(token);
});

test.each([
  ['pay.example/1', 'https://pay.example/1', 'closed'],
  ['HTTP://pay.example', 'HTTP://pay.example', 'closed'],
  ['', undefined, 'failed'],
  [undefined, undefined, 'failed'],
])('the page %s', async (address, opened, outcome) => {
  // The list of opened links is shared between the rows, so it is emptied before each one.
  handles.openedLinks.length = 0;
  expect(await openInAppBrowser(address)).toBe(outcome);
  expect([handles.openedLinks[0], handles.crashReports]).toEqual([opened, []]);
});
