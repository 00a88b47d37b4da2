import { dayjs } from '#/foundation/dates';
import { checkBirthDate } from './birth-date';

/** Today, as the rider's clock shows it so many hours from UTC. */
const at = (time: string, hours = 0) => dayjs.utc(time).utcOffset(60 * hours);
const check = (date: string, today = at('2026-06-15T12:00Z'), minYears = 18) => {
  const [day = '', month = '', year = ''] = date.split('/');
  return checkBirthDate({ day, month, year }, today.subtract(minYears, 'year'), today);
};

test.each([
  ['5/7/1990', { result: 'ok', date: '1990-07-05T00:00:00.000Z' }],
  ['02/01/1900', { result: 'ok', date: '1900-01-02T00:00:00.000Z' }],
  ['29/02/2004', { result: 'ok', date: '2004-02-29T00:00:00.000Z' }],
  ['01/01/1900', { result: 'invalid' }],
  ['31/02/1990', { result: 'invalid' }],
  ['29/02/2005', { result: 'invalid' }],
  ['00/07/1990', { result: 'invalid' }],
  ['07/13/1990', { result: 'invalid' }],
  ['05/07/199', { result: 'incomplete' }],
  ['05//1990', { result: 'incomplete' }],
  ['15/06/2008', { result: 'ok', date: '2008-06-15T00:00:00.000Z' }],
  ['16/06/2008', { result: 'too-young', minYears: 18 }],
])('%s', (date, expected) => {
  expect(check(date)).toEqual(expected);
});

test.each([
  // At half past midnight on the birthday in Sydney, it is still the day before in UTC.
  ['15/06/2008', '2026-06-14T14:30Z', 10, 'ok'],
  // On the evening before the birthday in Los Angeles, it is the birthday in UTC.
  ['15/06/2008', '2026-06-15T03:00Z', -7, 'too-young'],
  // Born on a leap day, of age on the first of March.
  ['29/02/2008', '2026-02-28T12:00Z', 0, 'too-young'],
  ['29/02/2008', '2026-03-01T00:00Z', 0, 'ok'],
  // Today is a leap day.
  ['28/02/2010', '2028-02-29T12:00Z', 0, 'ok'],
  ['01/03/2010', '2028-02-29T12:00Z', 0, 'too-young'],
])('born on %s, at %s with the clock %s hours ahead: %s', (date, time, hours, result) => {
  expect(check(date, at(time, hours)).result).toBe(result);
});

test('without an age limit only days to come are refused', () => {
  expect(check('15/06/2026', undefined, 0).result).toBe('ok');
  expect(check('16/06/2026', undefined, 0)).toEqual({ result: 'too-young', minYears: 0 });
});
