import { getTermsDocument, parseEffectiveDate } from './document';
import { getRefusalSummary, getTermsSummary } from './rules';
import { formatEffectiveDate, getTermsSummaryText } from './summary-text';

const locator = { branchId: 2 };
const terms = (changes = {}) => ({
  branchId: 5,
  termsAndConditions: { id: 31, termsAndConditionsUrl: 'https://terms.example', ...changes },
});
const notFound = { data: { errorCode: 'U606.2' } };

test.each([
  ['ready', { data: terms() }],
  ['ready', { data: terms(), isSuccess: true }],
  ['unavailable', { data: terms({ termsAndConditionsUrl: '' }) }],
  ['unavailable', { data: { branchId: 5, termsAndConditions: null } }],
  ['unavailable', { error: notFound }],
  ['unavailable', { locator: undefined, data: terms() }],
  ['failed', { error: { data: {} } }],
  ['failed', { isSuccess: true }],
  ['loading', {}],
])('the document is %s after %j', (status, load) => {
  expect(getTermsDocument({ locator, isSuccess: false, ...load }).status).toBe(status);
});

const today = Date.parse('2025-03-01T12:00:00Z');
const yesterday = new Date('2025-02-28T12:00:00Z');
const tomorrow = new Date('2025-03-02T12:00:00Z');

test.each([
  ['a rider who never accepted any', getRefusalSummary('U601', yesterday, today), 'newSignup'],
  ['terms that apply', getRefusalSummary('U602', yesterday, today), 'inEffect'],
  ['terms of this moment', getRefusalSummary('U602', new Date(today), today), 'inEffect'],
  ['terms to come', getRefusalSummary('U602', tomorrow, today), 'required'],
  ['terms without a date', getRefusalSummary('U602', null, today), 'required'],
  ['the step of a new rider', getTermsSummary(false, tomorrow, today), 'newSignup'],
  ['a reminder of terms to come', getTermsSummary(true, tomorrow, today), 'upcoming'],
  ['a reminder of terms that apply', getTermsSummary(true, yesterday, today), 'inEffect'],
  ['a reminder without a date', getTermsSummary(true, null, today), 'inEffectNoDate'],
])('what the rider reads about %s', (_, { variant }, expected) => {
  expect(variant).toBe(expected);
});

test.each([
  ['2025-03-01T00:30:00+02:00', 'en-GB', '28 February 2025'],
  ['2025-03-01T00:30:00', 'de', '1. März 2025'],
  ['2025-03-01T23:30:00Z', 'ar-SA', '1 مارس 2025'],
])('%s is written in %s as %s', (text, language, expected) => {
  expect(formatEffectiveDate(parseEffectiveDate(text) as Date, language)).toBe(expected);
});

test('a date that is none leaves no gap in the text', () => {
  expect([parseEffectiveDate('soon'), parseEffectiveDate(''), parseEffectiveDate(undefined)]).toEqual([
    null,
    null,
    null,
  ]);
  expect(getTermsSummaryText({ variant: 'inEffect', effectiveDate: yesterday })).toContain('February');
});
