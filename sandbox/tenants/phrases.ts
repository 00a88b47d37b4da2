import phrases from './texts/phrases.json';

const spoken = new Map<string, Partial<Record<string, string>>>(Object.entries(phrases));

/**
 * Says the operator's names, prices, offers, introductions and refusals in the language of the rider's phone.
 * What has no translation stays English.
 */
export const sayIn = (language: string) => (_key: string, value: unknown) =>
  (typeof value === 'string' && spoken.get(value)?.[language]) || value;
