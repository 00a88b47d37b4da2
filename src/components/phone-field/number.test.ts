import { readCountry, readTyped, toNumber } from './number';

test.each([
  ['0664 1234567', 'AT', '+436641234567'],
  ['664/123 45-67', 'AT', '+436641234567'],
  ['02 1234567', 'IT', '+39021234567'],
  ['٠٦٦٤١٢٣٤٥٦٧', 'AT', '+436641234567'],
  ['07911 123456', 'GB', '+447911123456'],
  ['', 'AT', ''],
  ['abc', 'AT', ''],
] as const)('"%s" in %s is %s', (text, country, number) => {
  expect(toNumber({ country, text })).toBe(number);
});

test.each([
  ['+43 664 1234567', 'DE', 'AT', '+436641234567'],
  ['0049 171 1234567', 'AT', 'DE', '+491711234567'],
  ['+43 (0)664 1234567', 'AT', 'AT', '+436641234567'],
  ['+12042345678', 'AT', 'CA', '+12042345678'],
  ['+44 1534 123456', 'GB', 'JE', '+441534123456'],
  ['0664 1234567', 'AT', 'AT', '+436641234567'],
] as const)('"%s" typed in %s is a number of %s', (text, before, country, number) => {
  const typed = readTyped(text, before);
  expect(typed.country).toBe(country);
  expect(toNumber(typed)).toBe(number);
});

test('a calling code typed key by key changes the country as soon as it is known', () => {
  const type = (keys: string) =>
    [...keys].reduce((typed, key) => readTyped(typed.text + key, typed.country), readTyped('', 'AT'));
  expect(type('+4')).toEqual({ country: 'AT', text: '+4' });
  expect(type('+49')).toEqual({ country: 'DE', text: '' });
  expect(toNumber(type('+491711234567'))).toBe('+491711234567');
  expect(toNumber(type('004366412345'))).toBe('+4366412345');
  expect(type('+1')).toEqual({ country: 'US', text: '' });
});

test.each([
  ['at', 'AT'],
  ['GB', 'GB'],
  ['', 'AT'],
  ['xx', 'AT'],
])('the setting "%s" means %s', (setting, country) => {
  expect(readCountry(setting)).toBe(country);
});
