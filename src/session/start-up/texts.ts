import { call, put, select } from 'typed-redux-saga';
import { selectLocaleTTL } from '#/backend/auth/selectors';
import { getLocalisationApi } from '#/backend/endpoints';
import { getLocalisationFail, getLocalisationSuccess } from '#/foundation/actions/auth';
import { LOCALE_TS } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { readStoredTime, writeStoredTime } from '#/foundation/dates/stored-time';
import { notes } from '#/foundation/notes';
import {
  clearStringsCache,
  getLocaleActiveCode,
  mergeTexts,
  type Texts,
} from '#/foundation/texts/translations';
import { failingWith } from '#/foundation/workflow';

/** Texts as the operator's backend sends them: dotted names, each with its text. */
type Answer = Record<string, { value?: string } | null>;

const MINUTE = 60_000;

/** Shows the operator's texts in the rider's language: the stored copy while it is fresh, else new ones. */
export const getLocalisation$ = failingWith(getLocalisationFail, function* () {
  const locale = getLocaleActiveCode();
  const kept = yield* call(notes.read, locale);
  const isFresh = kept && (yield* call(readStoredTime, LOCALE_TS)) > now();
  let isNew = false;
  try {
    if (!isFresh) isNew = yield* call(setActiveLanguage$, locale);
  } finally {
    // Old texts of the operator serve a rider without a connection better than English ones.
    if (kept && !isNew) show(locale, JSON.parse(kept));
  }
  yield* put(getLocalisationSuccess({}));
});

/** Shows the texts of the last start, so that the first screens aren't in English for everybody. */
export function* showKeptTexts$() {
  const locale = getLocaleActiveCode();
  const kept = yield* call(notes.read, locale);
  if (kept) show(locale, JSON.parse(kept));
}

/** Fetches the texts of a language. False when there are none. */
export function* setActiveLanguage$(locale: string) {
  const { data } = yield* call(getLocalisationApi, locale);
  if (!data) return false;
  show(locale, data);
  yield* call(notes.write, locale, JSON.stringify(data));
  const minutes = yield* select(selectLocaleTTL);
  yield* call(writeStoredTime, LOCALE_TS, now() + minutes * MINUTE);
  return true;
}

function show(locale: string, answer: Answer) {
  mergeTexts(locale, nest(answer));
  clearStringsCache();
}

/** Turns dotted names into groups: "Map.error" becomes the text `error` in the group `Map`. */
export function nest(answer: Answer): Texts {
  const table: Texts = Object.create(null);
  for (const [name, entry] of Object.entries(answer)) {
    if (typeof entry?.value !== 'string') continue;
    const groups = name.split('.');
    const last = groups.pop() as string;
    let group = table;
    for (const each of groups) {
      // A name can be a text and a group at once. The group wins, since more texts depend on it.
      if (typeof group[each] !== 'object') group[each] = Object.create(null) as Texts;
      group = group[each] as Texts;
    }
    if (typeof group[last] !== 'object') group[last] = entry.value;
  }
  return table;
}
