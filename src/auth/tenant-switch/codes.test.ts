import { isCompleteTenantCode, isProductionTenantCode } from './codes';

test.each([
  ['2040', true, true],
  ['1107', true, false],
  ['0110', true, true],
  ['204', false, true],
  ['20401', false, true],
  ['20a0', false, true],
  ['', false, true],
])('"%s" is complete: %s, in production: %s', (code, isComplete, isProduction) => {
  expect(isCompleteTenantCode(code)).toBe(isComplete);
  expect(isProductionTenantCode(code)).toBe(isProduction);
});
