import { toBlockerCodes } from './blocker-codes';
import { buildRequirementCards } from './cards';

const needs = (...codes: string[]) =>
  codes.map((rentalRequirement) => ({ rentalRequirement, message: `${rentalRequirement}!` }));
const read = (codes: string[], isRejected = false) =>
  buildRequirementCards(needs(...codes), isRejected).map(
    ({ title = '', messages, screen = '' }) => `${title}|${messages.join()}|${screen}`,
  );

test('what belongs together stands on one card, unknown things on one each', () => {
  expect(read(['FIRST_NAME', 'PAYMENT_ANY', 'LAST_NAME', 'UNKNOWN', 'UNKNOWN'])).toEqual([
    'Missing profile information:|FIRST_NAME!,LAST_NAME!|EditProfile',
    'Payment method|PAYMENT_ANY!|Payment',
    '|UNKNOWN!|',
    '|UNKNOWN!|',
  ]);
});

test('a licence that was turned down can’t be sent again from here', () => {
  expect(read(['LICENSE'])).toEqual(['Driving license|LICENSE!|DrivingLicense']);
  expect(read(['LICENSE'], true)).toEqual(['Driving license|LICENSE!|']);
});

test('reports name each thing once', () => {
  expect(toBlockerCodes([...needs('LICENSE', 'PHONE', 'LICENSE'), {}])).toEqual(['LICENSE', 'PHONE']);
});
