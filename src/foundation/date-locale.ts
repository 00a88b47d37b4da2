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
import { dayjs } from './dates';
import { getLocale, strings } from './translations';

dayjs.extend(localeData);

const LANGUAGES = ['de', 'fr', 'es', 'nl', 'ar', 'el', 'ka', 'sr', 'cs'];

/** Dates speak the phone's language where we have it, else British English. */
export function getDateLocaleCode() {
  const language = getLocale()[0]?.languageCode;
  return LANGUAGES.includes(language) ? language : 'en-gb';
}

/** Digits stay Western in Arabic too: prices and codes beside the dates have them. */
export const applyDateLocale = (code: string) => {
  dayjs.locale(code);
};

/** Calendars take their names from the dates' language: `applyDateLocale` comes first. */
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
