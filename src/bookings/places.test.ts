import { formatDistance, getBranchAddress } from './places';
import { formatWithoutTZ } from './wall-time';

test.each([
  [{ street: 'Ring 1', city: 'Graz', postcode: '8010' }, 'Ring 1, Graz, 8010'],
  [{ street: ' Ring 1', city: '  ', postcode: null }, ' Ring 1'],
  [undefined, ''],
])('the address %j', (address, text) => {
  expect(getBranchAddress({ address })).toBe(text);
});

test.each([
  [1.25, 'en', '1.3 km'],
  [0, 'en-US', '0 km'],
  [1200.04, 'de', '1.200 km'],
  [1.25, 'ar-EG', '1.3 كم'],
])('%d kilometres in %s', (value, locale, text) => {
  expect(formatDistance(value, 'kilometer', locale).replace(/\s/, ' ')).toBe(text);
});

test('a phone that would turn kilometres into miles is not asked to', () => {
  const { NumberFormat } = Intl;
  const inMiles = { format: (value: number) => `${Math.round(value * 0.62)} mi` };
  const faulty = jest
    .spyOn(Intl, 'NumberFormat')
    .mockImplementation(((locale: string, options: Intl.NumberFormatOptions) =>
      options.style === 'unit' ? inMiles : new NumberFormat(locale, options)) as never);
  expect(formatDistance(0, 'kilometer', 'en-US')).toBe('0 km');
  faulty.mockRestore();
});

test('the phone’s own time goes out without an offset', () => {
  expect(formatWithoutTZ(new Date(2025, 2, 7, 10, 0, 5))).toBe('2025-03-07T10:00:05');
});
