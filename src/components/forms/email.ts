const localPart = String.raw`(?:[^<>()[\]\\.,;:@"\s]+(?:\.[^<>()[\]\\.,;:@"\s]+)*|".+")`;
const address = String.raw`\[\d{1,3}(?:\.\d{1,3}){3}\]`;
const arabic = 'أ-ي';

const rule = (letters: string) =>
  new RegExp(String.raw`^${localPart}@(?:${address}|(?:[${letters}\d-]+\.)+[${letters}]{2,})$`);

const latinDomains = rule('A-Za-z');
const allDomains = rule(`A-Za-z${arabic}`);

interface Options {
  /**
   * Whether domains in Arabic letters are accepted. Such an address can be kept, but nobody signs in with
   * one.
   */
  arabicDomains?: boolean;
}

export const isValidEmail = (value?: string | null, { arabicDomains = false }: Options = {}) =>
  Boolean(value) && (arabicDomains ? allDomains : latinDomains).test(value as string);
