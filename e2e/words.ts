import english from '../assets/texts/en.json';
import arabic from '../sandbox/tenants/texts/ar.json';
import german from '../sandbox/tenants/texts/de-AT.json';

const operatorTexts: Record<string, Record<string, string>> = { 'de-AT': german, 'ar-EG': arabic };

/** What a rider reads in this language under a key of the app's texts. */
export const wordsIn = (locale: string) => (key: string) =>
  operatorTexts[locale]?.[key] ??
  String(key.split('.').reduce<unknown>((texts, name) => (texts as Record<string, unknown>)[name], english));
