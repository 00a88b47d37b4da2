import { dayjs } from '#/foundation/dates';
import type { Failure } from '#/foundation/failure';
import type { Terms } from '#/foundation/records';
import type { TermsLocator } from './rules';

/** The terms as the rider sees them. */
export type TermsDocument =
  | { status: 'loading' | 'failed' }
  /** There is nothing that could be accepted. */
  | { status: 'unavailable' }
  | { status: 'ready'; url: string; title?: string; branchId: number; termsAndConditionsId: number };

const NO_TERMS = 'U606.2';
export const isTermsNotFoundError = (error?: unknown) =>
  (error as Failure | undefined)?.data?.errorCode === NO_TERMS;

interface Load {
  locator?: TermsLocator;
  data?: Terms | null;
  error?: unknown;
  isSuccess: boolean;
}

export function getTermsDocument({ locator, data, error, isSuccess }: Load): TermsDocument {
  if (!locator) return { status: 'unavailable' };
  if (data) {
    const { branchId, termsAndConditions } = data;
    const { id, termsAndConditionsUrl: url, termsAndConditionsText } = termsAndConditions ?? {};
    return url && id && branchId
      ? {
          status: 'ready',
          url,
          title: termsAndConditionsText || undefined,
          branchId,
          termsAndConditionsId: id,
        }
      : { status: 'unavailable' };
  }
  if (isTermsNotFoundError(error)) return { status: 'unavailable' };
  return { status: error || isSuccess ? 'failed' : 'loading' };
}

/** The day from which the terms apply. A time without a zone is in UTC, as all times of the backend. */
export function parseEffectiveDate(text?: string | null) {
  const date = dayjs.utc(text || null);
  return date.isValid() ? date.toDate() : null;
}
