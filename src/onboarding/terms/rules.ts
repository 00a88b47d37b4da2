import type { TermsRefusal } from '#/foundation/state/terms-refusal';

export type TermsLocator = NonNullable<TermsRefusal['locator']>;

/** The refusals for missing terms: the rider never accepted any, or not the latest. */
const NEVER_ACCEPTED = 'U601';
const LATEST_NOT_ACCEPTED = 'U602';

export const isTermsRefusalCode = (code: unknown) => code === NEVER_ACCEPTED || code === LATEST_NOT_ACCEPTED;

/** The refusal that a rider would get for a missing requirement. */
export function getRefusalCodeForRequirement(requirement: string) {
  if (requirement === 'TERMS_ACCEPTED') return NEVER_ACCEPTED;
  return requirement === 'TERMS_ACCEPTED_LATEST' ? LATEST_NOT_ACCEPTED : undefined;
}

/** Whether the terms may open: one such screen at a time, and only for a rider who can accept anything. */
export const canOpenTermsRefusal = (rider: { isAuthorized: boolean; isTermsScreenOpen: boolean }) =>
  rider.isAuthorized && !rider.isTermsScreenOpen;

/** What the rider is told about the terms before reading them. */
export type TermsSummary =
  | { variant: 'newSignup' | 'inEffectNoDate' | 'required' }
  | { variant: 'upcoming' | 'inEffect'; effectiveDate: Date };

export function getRefusalSummary(code: string, effectiveDate: Date | null, present: number): TermsSummary {
  if (code === NEVER_ACCEPTED) return { variant: 'newSignup' };
  return effectiveDate && effectiveDate.getTime() <= present
    ? { variant: 'inEffect', effectiveDate }
    : { variant: 'required' };
}

export function getTermsSummary(
  isUpdate: boolean,
  effectiveDate: Date | null,
  present: number,
): TermsSummary {
  if (!isUpdate) return { variant: 'newSignup' };
  if (!effectiveDate) return { variant: 'inEffectNoDate' };
  return { variant: effectiveDate.getTime() > present ? 'upcoming' : 'inEffect', effectiveDate };
}
