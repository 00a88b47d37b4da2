import { isErrorCode } from './index';

test('a refusal is known by its code, a lost answer by none', () => {
  expect(isErrorCode({ data: { errorCode: 'RR100.1' } }, ['RR100.1', 'RR100.4'])).toBe(true);
  expect(isErrorCode({ data: { errorCode: 'RR100.1' } }, 'RR100')).toBe(false);
  expect(isErrorCode(new Error('Network Error'), 'RR100.1')).toBe(false);
});
