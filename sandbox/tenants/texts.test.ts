import appTexts from '../../assets/texts/en.json';
import arabic from './texts/ar.json';
import german from './texts/de-AT.json';
import ownTexts from './texts/en.json';

const english = (key: string) =>
  (ownTexts as Record<string, string>)[key] ??
  key.split('.').reduce<unknown>((texts, name) => (texts as Record<string, unknown>)?.[name], appTexts);

/**
 * Parts of a text that a translation must keep: places that a screen fills in or draws, and the blanks that
 * join a text to the next one.
 */
const fixedParts = (text: string) => [...new Set(text.match(/^ | $|{{.*?}}|<.*?>/g))].sort();

test.each([
  ['German', german],
  ['Arabic', arabic],
])('%s texts have the values, tags and joining blanks of the English ones', (_language, table) => {
  const entries = Object.entries(table);
  expect(Object.fromEntries(entries.map(([key, text]) => [key, fixedParts(text)]))).toEqual(
    Object.fromEntries(entries.map(([key]) => [key, fixedParts(String(english(key)))])),
  );
});
