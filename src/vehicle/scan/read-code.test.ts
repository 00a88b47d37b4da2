import { readCode } from './read-code';

test.each([
  ['https://fernwick.example/v/4711', 4, '4711'],
  ['https://fernwick.example/v/124711', '6', '124711'],
  ['1234', 4, '1234'],
  ['12ABCD', 4, 'ABCD'],
])('%s with %s digits names the vehicle %s', (text, digits, code) => {
  expect(readCode(text, digits)).toBe(code);
});
