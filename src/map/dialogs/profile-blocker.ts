/*
 * Works out from the store which step of the onboarding still stands between a rider and the ride,
 * with the translation key for its title and its number. The checks run in a fixed order, from
 * profile over payment, licence and identity to the external one, and the first that applies wins.
 * The step number is derived from the same selector as the kind, so the two agree.
 */
import { selectCustomer } from '#/backend/auth/selectors';
import {
  selectHasPaymentStepsPending,
  selectHasProfileStepsPending,
  selectOnboardingSteps,
} from '#/backend/queries/onboarding';
import type { RootState } from '#/foundation/store';
import * as external from '#/onboarding/verification/external';
import * as identity from '#/onboarding/verification/identity';
import {
  isDrivingLicenseVerificationEnabled,
  isLicenseRejectedSelector,
  isLicenseVerifiedSelector,
  isManuallyVerifiedSelector,
} from '#/onboarding/verification/licence';

const titles = {
  profile: 'Profile.profile',
  signup_fee: 'Profile.wallet',
  payment: 'Profile.wallet',
  verification_license: 'DrivingLicense.verification',
  verification_id: 'idVerification.completeIdVerification',
  verification_external: 'customExternalVerification.completeAdditionalVerification',
} as const;
/**
 * The kinds are the keys of the table, so a new kind needs a title there before a selector can
 * return it.
 */
export type BlockerKind = keyof typeof titles;
export const blockerTitle = (kind: BlockerKind) => titles[kind];

/**
 * Whether the profile can keep the rider from riding. There is nothing to complete before the backend has
 * registered a customer.
 */
export const selectCanBeBlocked = (state: RootState) =>
  state.auth.isAuthorized && Boolean(selectCustomer(state).referralCode);

/** The first thing that keeps the rider from riding. */
export function selectBlocker(state: RootState): BlockerKind | null {
  if (!selectCanBeBlocked(state)) return null;
  if (selectHasProfileStepsPending(state)) return 'profile';
  if (selectHasPaymentStepsPending(state)) {
    // Both payment kinds share a title and a step; they differ only in whether a signup fee is
    // among the onboarding steps.
    const owesFee = selectOnboardingSteps(state).some(({ type }) => type === 'payment_signup_fee');
    return owesFee ? 'signup_fee' : 'payment';
  }
  // A rejected licence has a message of its own elsewhere.
  const isLicenceDone = isLicenseVerifiedSelector(state) && isManuallyVerifiedSelector(state);
  // With a rejected licence the search goes on to the identity and external checks.
  if (!isLicenseRejectedSelector(state) && !isLicenceDone) return 'verification_license';
  if (identity.selectIsProfileCompletionStep(state) && identity.selectIsVerificationRequired(state)) {
    return 'verification_id';
  }
  return external.selectIsVerificationRequired(state) ? 'verification_external' : null;
}

/** The blocker's place among the steps to the first ride. */
export function selectBlockerStep(state: RootState): number {
  // With licence verification on, the licence is step 3 and the identity step 4; without it, the
  // identity is step 3. An external check after both, itself enabled, comes to 3 + 1 + 1 = 5.
  const licence = isDrivingLicenseVerificationEnabled(state) ? 3 : 2;
  switch (selectBlocker(state)) {
    case 'signup_fee':
    case 'payment':
      return 2;
    case 'verification_license':
      return licence;
    case 'verification_id':
      return licence + 1;
    case 'verification_external':
      return (
        licence +
        Number(identity.selectIsProfileCompletionStep(state)) +
        Number(external.selectIsVerificationEnabled(state))
      );
    // A pending profile and no blocker at all both give 1, so the number alone doesn't tell
    // whether the rider is blocked.
    default:
      return 1;
  }
}
