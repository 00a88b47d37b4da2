/*
 * Checks three plain functions of the side menu without rendering anything: which obstacle a rider
 * is told about, how the ride statistics read, and which menu entries appear in what order. The
 * obstacle cases build a small store state by hand and run the real selectors on it. The other two
 * hand customer data or tenant settings straight to `riderStatistics` and `menuEntries`, then
 * compare the result in order.
 */
import { OnboardingService } from '#/backend/queries';
import { defaultSettings, type TenantSettings } from '#/backend/settings/default-settings';
import type { Customer } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { menuEntries } from './entries';
import { riderStatistics } from './statistics';
import { selectIsLicenceRejected, selectObstacle } from './status';

/**
 * With `veriff` set as well, an UNVERIFIED licence becomes an obstacle; the table below shows that
 * `verification` alone doesn't do that.
 */
const licence = { verification: true, veriff: true };
/**
 * Makes `arePapersMissing` apply, so that `manualVerificationState` counts even where the licence
 * itself is VERIFIED.
 */
const papers = { verification: true, manualVerification: true };

/**
 * What a table row may set. `identity` and `external` are verification states, and setting one
 * also switches that kind of verification on.
 */
interface Rider {
  customer?: Partial<Customer>;
  navigation?: Partial<TenantSettings['navigation']>;
  steps?: string[];
  identity?: string;
  external?: string;
}

/**
 * Holds just the slices that the selectors read, hence the cast at the end. The pending steps go
 * through the real query reducer as a cached answer of `getNextStep`, so the onboarding selectors
 * find them where a fetched answer would be.
 */
function stateOf({ customer = {}, navigation, steps = [], identity, external }: Rider) {
  const value = steps.map((type) => ({ type }));
  const answer = { endpointName: 'getNextStep' as const, arg: undefined, value };
  return {
    auth: {
      getCustomer: { customer },
      settings: { navigation, idVerification: identity && { isProfileCompletionStep: true } },
    },
    onboarding: OnboardingService.reducer(undefined, OnboardingService.util.upsertQueryEntries([answer])),
    idVerification: { verificationStatus: identity },
    customExternalVerification: { enabled: Boolean(external), verificationStatus: external },
  } as unknown as RootState;
}

/**
 * Shortens the licence rows: the licence state, the operator's switches and, where papers are
 * asked for, their state.
 */
const at = (
  licenseVerificationState: string,
  navigation: Rider['navigation'],
  manualVerificationState?: string,
) => ({ navigation, customer: { licenseVerificationState, manualVerificationState } });

// Several rows have more than one obstacle, to pin down the order. With payment_add before
// profile_name in the steps, the profile still comes first, and the rejected licence still counts
// as stuck. An empty manual state isn't UNVERIFIED, so nothing is reported for it.
test.each<[string | undefined, boolean, Rider]>([
  [undefined, false, { navigation: {} }],
  ['profileIncomplete', true, { ...at('REJECTED', licence), steps: ['payment_add', 'profile_name'] }],
  ['paymentMissing', false, { navigation: {}, steps: ['verification_id', 'payment_add'] }],
  ['drivingLicenseProcessing', false, at('VERIFIED_BUT_NEEDS_CHECK', { verification: true })],
  ['drivingLicenseProcessing', false, at('VERIFIED', papers, 'PROCESSING')],
  ['drivingLicenseRejected', true, at('REJECTED', { verification: true })],
  [undefined, false, at('REJECTED', { veriff: true })],
  ['drivingLicenseRetry', false, at('EXPIRED_LICENSE', licence)],
  ['drivingLicenseUnverified', false, at('UNVERIFIED', licence)],
  [undefined, false, at('UNVERIFIED', { verification: true })],
  ['drivingLicenseUnverified', false, at('VERIFIED', papers, 'UNVERIFIED')],
  [undefined, false, at('VERIFIED', papers, '')],
  ['idVerificationUnverified', false, { navigation: {}, identity: 'REJECTED', external: 'UNVERIFIED' }],
  [
    'customExternalVerificationUnverified',
    false,
    { navigation: {}, identity: 'PROCESSING', external: 'UNVERIFIED' },
  ],
  [undefined, false, { navigation: {}, identity: 'VERIFIED', external: 'VERIFIED' }],
])('in the rider’s way: %s; only the support can help: %s; %j', (text, isStuck, rider) => {
  const state = stateOf(rider);
  // An undefined text stays undefined here, which then demands that no obstacle is found at all.
  expect(selectObstacle(state)?.title).toBe(text && `Profile.${text}`);
  // The selector yields whatever the `verification` switch holds when that is falsy, possibly
  // undefined, so it is turned into a boolean first.
  expect(Boolean(selectIsLicenceRejected(state))).toBe(isStuck);
});

// The limit itself stays in the small unit: 1000 reads "1000", while 1000.4 is above it and rounds
// up to "2k". Below it the amount is rounded up too, so 999.2 reads "1000" and 0.5 g reads "1g". A
// missing count of rides is 0.
test.each([
  [{ ridesKilometers: 1000, rides: 3, co2SavedInG: 1000 }, ['1000', 3, '1000g']],
  [{ ridesKilometers: 1000.4, rides: 1500, co2SavedInG: 1001 }, ['2k', 1500, '2kg']],
  [{ ridesKilometers: 999.2, co2SavedInG: 0.5 }, ['1000', 0, '1g']],
])('%j reads %j', (customer, expected) => {
  expect(riderStatistics(customer, 'scooter').map(({ value }) => value)).toEqual(expected);
});

test('operators move and redraw the statistics', () => {
  // The index -1 brings `saved` to the front. The index given as text is ignored, or `rides` would
  // come first. Blanks are taken out of a colour, "green" isn't accepted as one, and the unknown
  // `steps` adds no figure.
  const wishes = [
    { element: 'saved', index: -1, iconColor: ' #0 a0 ' },
    { element: 'rides', index: '-2' as never, iconName: 'car', iconColor: 'green' },
    { element: 'steps', index: 0 },
  ];
  expect(riderStatistics({}, 'scooter', wishes)).toMatchObject([
    { element: 'saved', iconName: 'co2', iconColor: '#0a0' },
    { element: 'kilometers', iconName: 'route' },
    { element: 'rides', iconName: 'car', iconColor: undefined },
  ]);
});

const navigation = { rides: true, packages: true, ridePasses: true, faq: true };
/**
 * The changes replace whole sections of the default settings, not single fields: a `wallet` given
 * here stands in for the default `wallet` entirely.
 */
const menu = (changes: object) =>
  menuEntries({ ...defaultSettings(), ...changes }).map(({ element }) => element);

// A list of null brings a divider before the faq, which the row without a `drawer` doesn't get. In
// the last row, 1.5 puts the space between wallet and ride-passes, the line without `display`
// stays away, the null entry does no harm, and the empty email gives no entry while the phone
// does.
test.each<[string, object, string[]]>([
  ['an operator that offers nothing', {}, []],
  [
    'no list of the operator’s own',
    { navigation, drawer: { navigationElements: null } },
    ['bookings', 'wallet', 'ride-passes', 'divider-space', 'faq'],
  ],
  [
    'an empty one',
    { navigation, wallet: { showPackages: true } },
    ['bookings', 'wallet', 'ride-passes', 'packages', 'faq'],
  ],
  [
    'moved entries and dividers',
    {
      navigation,
      zendesk: { key: 'key' },
      'support.methods': { zendesk: true, phone: '112', email: '' },
      drawer: {
        navigationElements: [
          { element: 'zendesk', index: -1 },
          { element: 'promotions', index: -2 },
          { element: 'divider-line', index: 0.5 },
          { element: 'divider-space', index: 1.5, display: true },
          null,
        ],
      },
    },
    ['zendesk', 'bookings', 'wallet', 'divider-space', 'ride-passes', 'faq', 'settings-phone'],
  ],
])('the menu with %s', (_, changes, expected) => {
  expect(menu(changes)).toEqual(expected);
});
