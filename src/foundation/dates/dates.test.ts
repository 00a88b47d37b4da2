import LocaleConfig from 'xdate';
import { storage } from '#/platform/storage';
import { resetClock, setClock } from './clock';
import {
  checkIfDateIsToday,
  dayjs,
  formatDateString,
  getBookingStartEndDateFormat,
  getDuration,
  getFormattedDate,
  getRange,
} from './index';
import { applyDateLocale, getDateLocaleCode, setCalendarLocale } from './locale';
import { readStoredTime, writeStoredTime } from './stored-time';

jest.mock('#/platform/locales', () => ({ deviceLocales: jest.fn(() => []) }));
const { deviceLocales } = jest.requireMock('#/platform/locales');

const NOON = new Date(2026, 2, 5, 12).getTime();
const MINUTE = 60_000;

beforeEach(() => {
  setClock(() => NOON);
  applyDateLocale('en-gb');
});
afterEach(resetClock);

test.each([
  [59, '59 min'],
  [60, '1 h 0 min'],
  [75.9, '1 h 15 min'],
])('%s minutes last "%s"', (minutes, text) => {
  expect(getDuration(NOON - minutes * MINUTE)).toBe(text);
});

test("the backend's times are in UTC and show in the phone's zone", () => {
  const local = dayjs(Date.UTC(2026, 6, 1, 8, 30)).format('DD.MM HH:mm');
  for (const time of [
    '2026-07-01T08:30:00.000Z',
    '2026-07-01 08:30:00',
    '2026/07/01T08:30:00.0+0000',
    Date.UTC(2026, 6, 1, 8, 30),
  ]) {
    expect(getFormattedDate(time, 'DD.MM HH:mm')).toBe(local);
  }
});

test('patterns of both kinds', () => {
  expect(formatDateString('2026-03-05T12:00:00')).toBe('Mar 05, 2026');
  expect(formatDateString('2026-03-05T12:00:00', "EEE d MMM 'day' yy")).toBe('Thu 5 Mar day 26');
  expect(formatDateString('soon')).toBe('soon');
  expect(formatDateString(undefined)).toBeUndefined();
  expect(dayjs(NOON).format('Do [at] lt')).toBe('5th at 12:00');
});

test('today and the days after', () => {
  expect(getRange(1)).toEqual(['Thu, 05 Mar 26', 'Fri, 06 Mar 26']);
  expect(checkIfDateIsToday(NOON + 11 * 60 * MINUTE)).toBe(true);
  expect(checkIfDateIsToday(undefined)).toBe(false);
  expect(getBookingStartEndDateFormat(NOON, NOON)).toBe('HH:mm');
  expect(getBookingStartEndDateFormat(NOON, NOON + 24 * 60 * MINUTE)).toBe('DD.MM HH:mm');
});

test.each([
  ['de', 'de', 'März', 'Sonntag'],
  ['pt', 'en-gb', 'March', 'Sunday'],
  ['ar', 'ar', 'مارس', 'الأحد'],
  [undefined, 'en-gb', 'March', 'Sunday'],
])('a phone in "%s" shows dates in "%s"', (languageCode, code, month, sunday) => {
  deviceLocales.mockReturnValueOnce(languageCode ? [{ languageCode, countryCode: 'XX' }] : []);
  expect(getDateLocaleCode()).toBe(code);
  applyDateLocale(code);
  setCalendarLocale(code);
  expect(dayjs(NOON).format('D MMMM YYYY')).toBe(`5 ${month} 2026`);
  expect(LocaleConfig.defaultLocale).toBe(code);
  expect(LocaleConfig.locales[code]).toMatchObject({ today: 'Today' });
  expect(LocaleConfig.locales[code].dayNames[0]).toBe(sunday);
  expect(LocaleConfig.locales[code].monthNamesShort).toHaveLength(12);
});

describe('a time that outlives a restart', () => {
  const OLD_FORM = 'MMMM Do YYYY, h:mm:ss a';

  test('is the same after a change of language', async () => {
    await writeStoredTime('time', NOON);
    applyDateLocale('ka');
    expect(await readStoredTime('time')).toBe(NOON);
  });

  test.each(['en-gb', 'de'])('is read as earlier versions wrote it in "%s"', async (code) => {
    applyDateLocale(code);
    await storage.setItem('time', dayjs(NOON + 90 * MINUTE).format(OLD_FORM));
    expect(await readStoredTime('time')).toBe(NOON + 90 * MINUTE);
  });

  test.each(['März 5. 2026, 1:30:00 pm', 'soon', '', '{}'])(
    'is long past when it reads "%s"',
    async (text) => {
      await storage.setItem('time', text);
      expect(await readStoredTime('time')).toBe(0);
    },
  );
});
