import { getResolvedLanguage, strings, type TextKey } from '#/foundation/texts/translations';
import type { TermsSummary } from './rules';

const keys: Record<TermsSummary['variant'], TextKey> = {
  newSignup: 'TermsAcceptance.summary',
  upcoming: 'TermsAcceptance.summaryUpcoming',
  inEffect: 'TermsAcceptance.summaryInEffect',
  inEffectNoDate: 'TermsAcceptance.summaryInEffectNoDate',
  required: 'TermsAcceptance.summaryRequired',
};

/** A date in the words of a language, such as "28 February 2025". Operators' days begin in UTC. */
export const formatEffectiveDate = (date: Date, language: string) =>
  new Intl.DateTimeFormat(language, {
    day: 'numeric',
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
    // The app's other dates use these as well, whatever the language prefers.
    calendar: 'gregory',
    numberingSystem: 'latn',
  }).format(date);

export const getTermsSummaryText = (summary: TermsSummary) =>
  strings(keys[summary.variant], {
    date:
      'effectiveDate' in summary
        ? formatEffectiveDate(summary.effectiveDate, getResolvedLanguage())
        : undefined,
  });
