import * as auth from '#/foundation/actions/auth';
import type { Customer } from '#/foundation/records';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import { defaultSettings } from '../settings/default-settings';
import { authReducer, initialState } from './reducer';

const answer = (settings: Record<string, unknown>) =>
  auth.getAppSettingsByKeySuccess(Object.entries(settings).map(([key, value]) => ({ key, value })));

const stateAfter = (...actions: { type: string }[]) => actions.reduce(authReducer, initialState());

describe('the settings that an operator answers', () => {
  const defaults = defaultSettings();

  test.each([
    ['a member that differs', 'rental', { qr: false }, { ...defaults.rental, qr: false }],
    ['a list, taken whole', 'user.feedback', { tags: ['Flat tyre'] }, { tags: ['Flat tyre'] }],
    ['an emptied list', 'user.feedback', { tags: [] }, { tags: [] }],
    [
      'a member two records deep',
      'map',
      { search: { enabled: true } },
      { ...defaults.map, search: { enabled: true, features: [] } },
    ],
    ['null for a value', 'map', { mapLogo: null }, { ...defaults.map, mapLogo: null }],
    ['null for a text', 'app.main', { countryInit: null }, { ...defaults['app.main'], countryInit: '' }],
    ['null for a list', 'user.feedback', { tags: null }, { tags: [] }],
    ['null in a list', 'user.feedback', { tags: [null, 'Flat tyre'] }, { tags: ['Flat tyre'] }],
    ['null for a record, which stays', 'booking', { properties: null }, defaults.booking],
    ['null for a whole setting', 'rental', null, defaults.rental],
    [
      'null for a record that the operator has named, which is gone',
      'user.newsletter.options',
      { receiveNews: null, receiveOffers: { enabled: true } },
      { receiveOffers: { enabled: true } },
    ],
    [
      'null for the dividers, which are the usual ones then',
      'drawer',
      { navigationElements: null },
      { ...defaults.drawer, navigationElements: null },
    ],
    ['a setting without a built-in value', 'zendesk', { key: 'k' }, { key: 'k' }],
  ] as const)('%s', (_, key, value, expected) => {
    const { settings } = stateAfter(answer({ [key]: value }));
    expect(settings[key]).toStrictEqual(expected);
    expect(settings.isDefaultSettings).toBe(false);
  });

  test('return to the built-in value when the operator withdraws them', () => {
    const { settings } = stateAfter(
      answer({ rental: { qr: false, forceGPS: true }, radar: { active: true }, zendesk: { key: 'k' } }),
      answer({ rental: { forceGPS: true } }),
    );
    expect(settings.rental).toEqual({ ...defaults.rental, forceGPS: true });
    expect(settings.radar).toEqual(defaults.radar);
    expect(settings.zendesk).toBeUndefined();
  });

  test('stay the same records when they are answered again unchanged', () => {
    const held = stateAfter(answer({ rental: { qr: false } }));
    expect(authReducer(held, answer({ rental: { qr: false } })).settings).toBe(held.settings);
  });
});

test('a restart keeps the rider and the settings, and forgets what was going on', () => {
  const closed = stateAfter(
    answer({ rental: { qr: false } }),
    auth.isSignedInSuccess(),
    auth.getCustomerSuccess({ id: 7, firstName: 'Ada' }),
    auth.getCustomer(),
    auth.getAppSettingsByKey(),
    auth.setIsAlertOpen({ isOpen: true, alertErrorStatus: 500 }),
    auth.appLoaded(),
  );
  const stored = JSON.parse(JSON.stringify(closed));
  // An earlier version of the app didn't know this member yet.
  delete stored.settings.rental.minYears;

  const { getCustomer, settings, ...state } = authReducer(undefined, stateRestored({ auth: stored }));
  expect(getCustomer).toMatchObject({ inProgress: false, customer: { id: 7, firstName: 'Ada' } });
  expect(settings).toMatchObject({ inProgress: false, isDefaultSettings: false });
  expect(settings.rental).toMatchObject({ qr: false, minYears: 18 });
  expect(state).toMatchObject({
    isAuthorized: true,
    appLoaded: false,
    isAlertOpen: false,
    alertErrorStatus: '',
  });
});

test('logout leaves nothing of the rider but the features of the operator', () => {
  const state = stateAfter(
    auth.setTenantFeatures([{ key: 'new-vehicle-sheet-ui' }]),
    auth.getCustomerSuccess({ id: 7, email: 'ada@example.org' }),
    auth.isSignedInSuccess(),
    auth.appLoaded(),
    auth.logoutUser(),
  );
  expect(state).toEqual({ ...initialState(), tenantFeatures: [{ key: 'new-vehicle-sheet-ui' }] });
});

test('balances come from their own request, with what is left of the vouchers', () => {
  const state = stateAfter(
    auth.getBranchBalanceInfoSuccess([{ value: 10, remainingVouchersGrossValue: 5 }, { value: 3 }]),
    auth.getCustomerSuccess({ id: 7, balances: [{ value: 99 }] } as Customer),
  );
  expect(state.getCustomer.customer.balances?.map(({ value }) => value)).toEqual([15, 3]);
  expect(state.branchBalanceInfo[0].value).toBe(10);
});

test.each([
  ['phone code', auth.signInWithPhone('+43', '1234'), auth.signInWithPhoneSuccess, 'signInWithPhone'],
  [
    'mailed code',
    auth.signInWithEmailOTP('a@b.c', '1'),
    auth.signInWithEmailOTPSuccess,
    'signInWithEmailOTP',
  ],
] as const)('the tokens of a sign-in by %s never enter the stored slice', (_, request, success, record) => {
  const state = stateAfter(request, success({ accessToken: 'secret-a', refreshToken: 'secret-r' }));
  expect(state.isAuthorized).toBe(true);
  expect(state[record].inProgress).toBe(false);
  expect(JSON.stringify(state)).not.toContain('secret');
});
