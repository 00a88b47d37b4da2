import { capitalize, compareVersion, deepEqual, isValidUrl } from '.';
import { checkIfValueIsHexColor, getColorWithLuminance, hexColorToRgbA } from './colors';
import { sanitize } from './device/device-name';
import {
  getCardLabel,
  getDefaultBalance,
  getPaymentTypeLabel,
  isCreditCardNameValid,
} from './texts/payment-labels';
import { convertValueToDecimalNumber } from './texts/prices';
import { camelToSnake, limitTextLength } from './texts/text';
import { getVehicleIndicator } from './texts/vehicle-names';
import { getUrlParams } from './urls';
import { generateArrayWithUniqueObjectsByKey, getItemsListByDate } from './values';

test.each([
  ['2.10', '2.9', 1],
  ['1.0', '1', 1],
  ['1', '1.0', -1],
  ['1.2.3', '1.2.3', 0],
  ['1.x.3', '1.9.2', 1],
  ['1.2', undefined, false],
])('version %s against %s: %s', (a, b, result) => {
  expect(compareVersion(a, b)).toBe(result);
});

test.each([
  ["Zoë's Phone 7", 'Zoe_s_Phone_7'],
  ['📱 ✨', 'unknown'],
  [undefined, 'unknown'],
  ['a\r\nX-Admin: 1', 'aX-Admin_1'],
  ['x'.repeat(80), 'x'.repeat(64)],
])('%j is sent as %s', (name, text) => {
  expect(sanitize(name)).toBe(text);
});

test.each([
  ['https://sub.example.com:80/a-b/c%20d?x=1&y=2#top', true],
  ['example', true],
  ['192.168.0.1/x', true],
  ['ab', false],
  ['-example.com', false],
  ['a..com', false],
  ['example.c', false],
  ['javascript:alert(1)', false],
  ['https://exa mple.com', false],
  [42, false],
])('isValidUrl(%j) is %s', (text, result) => {
  expect(isValidUrl(text)).toBe(result);
});

test('a scanned text can not keep the app busy', () => {
  const start = Date.now();
  expect(isValidUrl(`${'a'.repeat(50_000)}!`)).toBe(false);
  expect(isValidUrl(`${'a-'.repeat(25_000)}.`)).toBe(false);
  expect(Date.now() - start).toBeLessThan(1000);
});

test('reads a query that was put together by hand', () => {
  expect(getUrlParams('https://x.example/p?a=1&b&=3&c=50%&d=%C3%A4=z&a=2?e=5', '-')).toEqual({
    a: '2',
    b: '-',
    c: '50%',
    d: 'ä',
  });
});

test('texts, colours and values', () => {
  expect(limitTextLength('0123456789', 10)).toBe('0123456789');
  expect(limitTextLength('0123456789', 9)).toBe('012345...');
  expect(camelToSnake('primaryColor')).toBe('PRIMARY_COLOR');
  expect(capitalize('grand PLACE')).toBe('Grand place');
  expect([12.5, '7', 0, ''].map((value) => convertValueToDecimalNumber(value, 2))).toEqual([
    '12.50',
    '7.00',
    0,
    '',
  ]);
  expect(checkIfValueIsHexColor(' #0f F ')).toBe('#0fF');
  expect(checkIfValueIsHexColor('#12345')).toBe(false);
  expect(hexColorToRgbA('#F00')).toBe('rgba(255,0,0,1)');
  expect(() => hexColorToRgbA('red')).toThrow('Bad Hex');
  expect(getColorWithLuminance('#000', 50)).toBe('#808080');
  expect(getColorWithLuminance('#ffffff', 50, true)).toBe('#808080');
  expect(deepEqual({ a: [1, { b: null }] }, { a: [1, { b: null }] })).toBe(true);
  expect(deepEqual({ a: 1 }, { a: 1, b: 2 })).toBe(false);
  const days = [{ at: '2026-01-02T10' }, { at: '2026-01-01T09' }, { at: '2026-01-02T08' }];
  expect(getItemsListByDate(days, 'at', 'T')).toEqual({
    '2026-01-02': [days[0], days[2]],
    '2026-01-01': [days[1]],
  });
  const stops = [
    { id: 1, at: 'a' },
    { id: 2, at: 'a' },
    { id: 1, at: 'b' },
  ];
  expect(generateArrayWithUniqueObjectsByKey(stops, 'id')).toEqual(stops.slice(0, 2));
});

test.each([
  ['CODE', { code: 'AB12', licensePlate: 'W 1' }, 'AB12'],
  ['CODE', { licensePlate: 'W 1' }, 'W 1'],
  ['TYPE', { licensePlate: 'W 1' }, 'City car'],
  ['NAME+LICENSE_PLATE', { name: 'Ada', licensePlate: 'W 1' }, 'Ada, W 1'],
  ['NAME+LICENSE_PLATE', { name: 'Ada' }, undefined],
  ['LICENSE_PLATE', null, undefined],
])('a vehicle named by %s', (indicator, vehicle, name) => {
  expect(getVehicleIndicator(indicator, vehicle, { name: 'City car' })).toBe(name);
});

test('payment sources by name', () => {
  expect(getCardLabel({ last4: '4242', owner: 'Ada' })).toBe('**** 4242');
  expect(getCardLabel({ last4: '', owner: 'Ada' })).toBe('Ada');
  expect(getCardLabel(null)).toBe('');
  expect(getPaymentTypeLabel({ type: 'card', brand: 'visa_applepay' })).toBe('Apple Pay');
  expect(getPaymentTypeLabel({ type: 'card', brand: 'visa' })).toBe('');
  expect(
    getDefaultBalance([
      { value: 1, name: 'default' },
      { value: 2, defaultBalance: true },
    ])?.value,
  ).toBe(2);
  expect(['Ada Lovelace', '', ' Ada', '-Ada', 'Ada  L', 'Ada- L'].map(isCreditCardNameValid)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});
