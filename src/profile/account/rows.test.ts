import { defaultSettings } from '#/backend/settings/default-settings';
import { diffNewsletterOptions } from './newsletter-consent';
import { profileRows } from './rows';

const hidden = defaultSettings()['user.requiredFields'].profile;
const rowOf = (name: keyof typeof hidden, rules: object, customer: object) =>
  profileRows({
    customer,
    fields: { ...hidden, [name]: { ...hidden[name], visible: true, ...rules } },
    navigation: defaultSettings().navigation,
    newsletters: {},
    country: '',
  })[0];

test.each([
  ['an e-mail address stays', 'email', {}, { email: 'a@b.example' }, false],
  ['one that is asked for and missing can be given', 'email', { required: true, editable: false }, {}, true],
  ['the operator opens the phone number', 'phone', { editable: true }, { phone: '+431' }, true],
  ['the operator closes the street', 'street', { editable: false }, { street: 'Quay' }, false],
  ['a city can be changed', 'city', {}, { city: 'Eastmere' }, true],
] as const)('%s', (_, name, rules, customer, isEditable) => {
  expect(rowOf(name, rules, customer)).toMatchObject({ isEditable });
});

test('a birthday is the same day in every time zone', () => {
  const row = rowOf('birthdate', {}, { birthdate: '1990-05-01T00:00:00.000Z' });
  expect(row?.value).toMatch(/^0?(1\D0?5|5\D0?1)\D1990$/);
});

test.each([
  ['VERIFIED', 'Verified'],
  ['REVIEW', 'Processing'],
  ['EXPIRED_LICENSE', 'Retry'],
  ['PENDING_REVERIFICATION', 'Retry'],
  ['A_NEW_STATE', ''],
])('a licence in the state %s reads "%s"', (licenseVerificationState, text) => {
  const navigation = { ...defaultSettings().navigation, verification: true, veriff: true };
  const [row] = profileRows({
    customer: { licenseVerificationState },
    fields: hidden,
    navigation,
    newsletters: {},
    country: '',
  });
  expect(row?.value).toBe(text);
});

test('newsletters are reported by what has changed', () => {
  expect(diffNewsletterOptions({ a: true, c: true, d: false }, { b: true, c: true })).toEqual([
    { channel: 'a', granted: false },
    { channel: 'b', granted: true },
  ]);
});
