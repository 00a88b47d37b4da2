/*
 * Runs each password through the single checks and the overall verdict. Most rows fail just one
 * check, which shows that the checks don't lean on each other.
 */
import { checkPassword, isGoodPassword } from './password';

test.each([
  ['Abcdefg1', [true, true, true, true]],
  ['Abcdef1', [false, true, true, true]],
  ['abcdefg1', [true, false, true, true]],
  ['Ébcdefg1', [true, false, true, true]],
  ['ABCDEFG1', [true, true, false, true]],
  ['ABCDEFGé1', [true, true, false, true]],
  ['Abcdefgh', [true, true, true, false]],
  ['Abcdefg٣', [true, true, true, false]],
  ['Long enough with blanks 1', [true, true, true, true]],
  ['', [false, false, false, false]],
])('"%s"', (password, [hasEightChars, hasUpperCase, hasLowerCase, hasNumber]) => {
  expect(checkPassword(password)).toEqual({ hasEightChars, hasUpperCase, hasLowerCase, hasNumber });
  // 'Abcdef1' has seven characters, so one false is enough to refuse it.
  expect(isGoodPassword(password)).toBe(Boolean(hasEightChars && hasUpperCase && hasLowerCase && hasNumber));
});
