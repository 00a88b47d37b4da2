import 'dayjs/locale/ar';
import 'dayjs/locale/cs';
import 'dayjs/locale/de';
import 'dayjs/locale/el';
import 'dayjs/locale/en-gb';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';
import 'dayjs/locale/ka';
import 'dayjs/locale/nl';
import 'dayjs/locale/sr';
import localeData from 'dayjs/plugin/localeData';
import LocaleConfig from 'xdate';
import { getLocale, strings } from '../texts/translations';
import { dayjs } from './index';

dayjs.extend(localeData);

const LANGUAGES = ['de', 'fr', 'es', 'nl', 'ar', 'el', 'ka', 'sr', 'cs'];

/** The language of dates: the phone's where the app has it, else British English. */
export function getDateLocaleCode() {
  const language = getLocale()[0]?.languageCode;
  return LANGUAGES.includes(language) ? language : 'en-gb';
}

/**
 * Sets the language of dates. Digits stay Western in Arabic too: prices and codes beside the dates have them.
 */
export const applyDateLocale = (code: string) => {
  dayjs.locale(code);
};

/** Names months and days in calendars as the dates do, so `applyDateLocale` comes first. */
export function setCalendarLocale(code: string) {
  LocaleConfig.locales[code] = {
    monthNames: dayjs.months(),
    monthNamesShort: dayjs.monthsShort(),
    dayNames: dayjs.weekdays(),
    dayNamesShort: dayjs.weekdaysShort(),
    today: strings('Booking.today'),
  };
  LocaleConfig.defaultLocale = code;
}
