// Writes the names of all countries into assets/texts/countries.json. Phones can't name them by themselves.
// Riders' records hold the English names, so look at the difference before you keep a new file.
import { writeFileSync } from 'node:fs';
import { getCountries } from 'libphonenumber-js/min';
import { fromRoot } from './processes.mjs';

const languages = {
  common: 'en',
  cym: 'cy',
  deu: 'de',
  fin: 'fi',
  fra: 'fr',
  hrv: 'hr',
  isr: 'he',
  ita: 'it',
  jpn: 'ja',
  nld: 'nl',
  por: 'pt',
  rus: 'ru',
  spa: 'es',
  svk: 'sk',
  zho: 'zh',
};

/** Countries that go by their short name: the long one is "Hong Kong SAR China". */
const shortened = ['HK', 'MM', 'MO', 'PS'];

const english = {
  CD: 'DR Congo',
  CG: 'Republic of the Congo',
  CI: 'Ivory Coast',
};
const spellOut = (name) => name.replaceAll('&', 'and').replace('St. ', 'Saint ');

const namesIn = (language) => {
  const long = new Intl.DisplayNames(language, { type: 'region' });
  const short = new Intl.DisplayNames(language, { type: 'region', style: 'short' });
  const nameOf = (code) => (shortened.includes(code) ? short : long).of(code);
  return Object.fromEntries(
    getCountries()
      .toSorted()
      .map((code) => [code, language === 'en' ? (english[code] ?? spellOut(nameOf(code))) : nameOf(code)]),
  );
};

const names = Object.fromEntries(
  Object.entries(languages).map(([key, language]) => [key, namesIn(language)]),
);
writeFileSync(fromRoot('assets/texts/countries.json'), `${JSON.stringify(names, null, 1)}\n`);
