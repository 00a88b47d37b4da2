import i18next from 'i18next';
import { useSyncExternalStore } from 'react';
import { deviceLocales } from '#/platform/locales';
import english from '#assets/texts/en.json';

const FALLBACK = 'en';

/** A tree of texts in the shape of the English table. */
export interface Texts {
  [name: string]: string | Texts;
}

type KeysOf<Tree, Path extends string = ''> = {
  [name in keyof Tree & string]: Tree[name] extends string
    ? `${Path}${name}`
    : KeysOf<Tree[name], `${Path}${name}.`>;
}[keyof Tree & string];

/** The dotted name of an English text. Operators translate these and no others. */
export type TextKey = KeysOf<typeof english>;

/** The keys of a group without the group's name. */
export type KeysUnder<Group extends string, Key = TextKey> = Key extends `${Group}.${infer Rest}`
  ? Rest
  : never;

/** The rider's languages, the preferred one first. */
export const getLocale = () => deviceLocales();

/** The rider's locale, such as "de-AT". It also names the operator's texts that the backend is asked for. */
export function getLocaleActiveCode() {
  const [first] = getLocale();
  if (!first) return FALLBACK;
  return first.countryCode ? `${first.languageCode}-${first.countryCode}` : first.languageCode;
}

/** The engine behind `strings`. */
export const i18n = i18next.createInstance();

i18n.init({
  initAsync: false,
  resources: { [FALLBACK]: { translation: english } },
  lng: getLocaleActiveCode(),
  fallbackLng: FALLBACK,
  load: 'currentOnly',
  nsSeparator: false,
  interpolation: { escapeValue: false },
  missingInterpolationHandler: () => '',
  // A key of an English text must never be hidden by an operator that has a group of texts under the same
  // name.
  returnedObjectHandler: (key: string, _group: unknown, options: Record<string, unknown>) =>
    typeof i18n.getResource(FALLBACK, 'translation', key) === 'string'
      ? i18n.t(key, { ...options, lng: FALLBACK })
      : key,
  showSupportNotice: false,
});

/** The language whose texts the rider mostly sees, for the phone's own date and number formats. */
export const getResolvedLanguage = () =>
  i18n.languages.find((code) => i18n.getDataByLanguage(code)) ?? FALLBACK;

/** Lays the operator's texts over those of a locale; texts that it doesn't name stay. */
export const mergeTexts = (locale: string, texts: Texts) => {
  i18n.addResourceBundle(locale, 'translation', texts, true, true);
};

const answers = new Map<string, string>();
const readers = new Set<() => void>();
let version = 0;

/** Forgets the answers of `strings`; needed after each merge of texts. */
export function clearStringsCache() {
  answers.clear();
  version += 1;
  for (const tell of readers) tell();
}

const subscribe = (tell: () => void) => {
  readers.add(tell);
  return () => void readers.delete(tell);
};

/** A number that changes with the texts; whoever reads it is drawn anew then. */
export const useTextsVersion = () => useSyncExternalStore(subscribe, () => version);

type Values = Record<string, unknown>;

/** The values as they will stand in the text, so that equal questions share one stored answer. */
const readValues = ({ interpolation: _, ...named }: Values) =>
  Object.entries(named).map(([name, value]) => [name, String(value ?? '')]);

/** The text of a dotted key, with its `{{name}}` places filled. A key without a text answers itself. */
export function strings(key: TextKey, options?: Values): string {
  const values = options ? readValues(options) : [];
  const question = values.length ? `${key} ${JSON.stringify(values)}` : key;
  let answer = answers.get(question);
  if (answer === undefined) {
    answer = i18n.t(key, { replace: Object.fromEntries(values), nest: false });
    answers.set(question, answer);
  }
  return answer;
}

/** The text of a key that the operator or the backend has named, and that English may not know. */
export const operatorStrings = (key: string, options?: Values) => strings(key as TextKey, options);
