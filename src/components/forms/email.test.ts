/*
 * Pins down which addresses `isValidEmail` accepts, by default and with Arabic domains.
 */
import { isValidEmail } from './email';

// Nothing is trimmed, so a trailing blank fails; "example.c" fails because the last part needs two
// letters. Blanks pass only within a quoted local part.
test.each([
  ['ada.lovelace@mail.example.com', true],
  ['"ada lovelace"@example.com', true],
  ['zoë@example.com', true],
  ['ada@[999.1.2.3]', true],
  ['ADA@EXAMPLE.COM', true],
  ['', false],
  [undefined, false],
  ['ada@example', false],
  ['ada@example.c', false],
  ['ada..l@example.com', false],
  ['ada lovelace@example.com', false],
  ['ada@exa_mple.com', false],
  ['ada@exämple.com', false],
  ['ada@example.com ', false],
  ['ada@bob@example.com', false],
])('%s', (address, isValid) => {
  expect(isValidEmail(address)).toBe(isValid);
});

test('a domain in Arabic letters counts only where it is asked for', () => {
  const address = 'ada@بريد.مصر';
  expect(isValidEmail(address)).toBe(false);
  expect(isValidEmail(address, { arabicDomains: true })).toBe(true);
});
