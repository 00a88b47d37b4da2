import { getResolvedLanguage, strings, type TextKey } from '#/foundation/texts/translations';
import type { TermsSummary } from './rules';

const keys: Record<TermsSummary['variant'], TextKey> = {
  newSignup: 'TermsAcceptance.summary',
  upcoming: 'TermsAcceptance.summaryUpcoming',
  inEffect: 'TermsAcceptance.summaryInEffect',
  inEffectNoDate: 'TermsAcceptance.summaryInEffectNoDate',
  required: 'TermsAcceptance.summaryRequired',
};

/** "28 February 2025" in the words of a language. Operators' days begin in UTC. */
export const formatEffectiveDate = (date: Date, language: string) =>
  new Intl.DateTimeFormat(language, {
    day: 'numeric',
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
    // As in the app's other dates, whatever the language prefers.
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
