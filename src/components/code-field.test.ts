/*
 * Checks how readCode tells typing from pasting, and which characters it keeps.
 */
import { readCode } from './code-field';

test.each([
  ['a digit is typed', '123', '12', '123'],
  ['the last is deleted', '1', '12', '1'],
  ['a code is pasted', ' 48 21', '', '4821'],
  ['a code is pasted over another', '484821', '48', '4821'],
  ['a code is pasted over a whole one', '48219903', '4821', '9903'],
  ['a whole message is pasted', 'Your code is 4821', '', '4821'],
  ['an Arabic keyboard', '١٢٣٤', '', '1234'],
  ['a Persian keyboard', '۱۲۳', '12', '123'],
])('%s', (_, text, before, code) => {
  expect(readCode(text, before, 4)).toBe(code);
});

test('a code of letters and digits is written in capitals', () => {
  // Letters of surrounding words count as code here: the text becomes CODEB00301 and is cut to its
  // first six characters.
  expect(readCode('Code: b00-301', '', 6, true)).toBe('CODEB0');
  expect(readCode('b00 301', '', 6, true)).toBe('B00301');
});
