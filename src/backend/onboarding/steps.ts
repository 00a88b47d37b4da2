/*
 * Sorts the types of onboarding steps by screen and by group, using two tables and a few checks on
 * the type itself. The lookups and checks take unknown values, so a step can be passed on
 * unexamined: what doesn't fit gives null or false.
 */
import type { RouteName } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';

export type OnboardingGroup = 'profile' | 'payment' | 'verification' | 'business';

export const TERMS_STEP_TYPE = 'terms_and_conditions';

/** Steps that open a screen of their own; `onboarding-router.ts` decides about the others. */
export const STEP_TYPE_TO_SCREEN: Record<string, RouteName> = {
  profile_phone: 'Phone',
  profile_name: 'FirstAndLastName',
  profile_email: 'Email',
  profile_birthdate: 'Birthday',
  profile_country: 'Country',
  profile_address: 'CityStreetPostcode',
  payment_signup_fee: 'SignUpFee',
};

/**
 * Wider than the table of screens: `payment_add`, for example, has a group here but no screen
 * there. The terms step is in neither table, so both lookups give null for it and
 * `isTermsStepType` has to recognise it.
 */
export const STEP_TYPE_TO_GROUP: Record<string, OnboardingGroup> = {
  profile_phone: 'profile',
  profile_name: 'profile',
  profile_email: 'profile',
  profile_birthdate: 'profile',
  profile_country: 'profile',
  profile_address: 'profile',
  payment_add: 'payment',
  payment_signup_fee: 'payment',
  verification_id: 'verification',
  verification_license: 'verification',
  business_join: 'business',
};

/**
 * Only a table's own keys count. Without `hasOwn`, a type such as "constructor" would find what
 * each object inherits and return a function instead of null.
 */
const entry = <Value>(table: Record<string, Value>, type: unknown): Value | null =>
  typeof type === 'string' && Object.hasOwn(table, type) ? table[type] : null;

export const getScreenForStepType = (type: unknown) => entry(STEP_TYPE_TO_SCREEN, type);
export const groupForStepType = (type: unknown) => entry(STEP_TYPE_TO_GROUP, type);

/**
 * Goes by the prefix, not the tables, so a profile step that the tables don't list yet is still
 * recognised, while `groupForStepType` gives null for it.
 */
export const isProfileStepType = (type: unknown) => typeof type === 'string' && type.startsWith('profile_');
export const isPaymentStepType = (type: unknown) => typeof type === 'string' && type.startsWith('payment_');
export const isTermsStepType = (type: unknown) => type === TERMS_STEP_TYPE;

/** Whether no step asks for a payment any more, which means that it went through. */
export const isPaymentAddNotRequested = (steps: unknown) =>
  Array.isArray(steps) && !(steps as OnboardingStep[]).some(({ type }) => type === 'payment_add');
