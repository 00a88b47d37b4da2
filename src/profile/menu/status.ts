import { selectCustomer, selectNavigation } from '#/backend/auth/selectors';
import { selectHasPaymentStepsPending, selectHasProfileStepsPending } from '#/backend/queries/onboarding';
import { VERIFF_STATE } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
import type { TextKey } from '#/foundation/texts/translations';
import * as external from '#/onboarding/verification/external';
import * as identity from '#/onboarding/verification/identity';
import { isLicenseVerifiedSelector } from '#/onboarding/verification/licence';

type Rule = (state: RootState) => unknown;
const {
  PROCESSING,
  VERIFIED_BUT_NEEDS_CHECK,
  REVIEW,
  REJECTED,
  RETRY,
  EXPIRED_LICENSE,
  PENDING_REVERIFICATION,
} = VERIFF_STATE;

/**
 * Whether the licence is in one of these states, whoever checks it. It only counts where the operator asks for a
 * licence.
 */
const licenceIs =
  (...expected: string[]): Rule =>
  (state) =>
    selectNavigation(state).verification &&
    expected.includes(selectCustomer(state).licenseVerificationState ?? '');

export const selectIsLicenceRejected = licenceIs(REJECTED);

const isBeingChecked: Rule = (state) =>
  licenceIs(PROCESSING, VERIFIED_BUT_NEEDS_CHECK, REVIEW)(state) ||
  (selectNavigation(state).verification && selectCustomer(state).manualVerificationState === PROCESSING);

/** Whether the rider has to send papers. One kind of them is enough here, other than where a ride begins. */
function arePapersMissing(state: RootState) {
  const { verification, manualVerification, manualDrivingLicenseVerification } = selectNavigation(state);
  const isAskedFor = verification && (manualVerification || manualDrivingLicenseVerification);
  return isAskedFor && selectCustomer(state).manualVerificationState === VERIFF_STATE.UNVERIFIED;
}

const isIdentityUnknown: Rule = (state) =>
  identity.getIdVerificationSettingState(state)?.isProfileCompletionStep &&
  identity.selectIsVerificationRequired(state);

interface Obstacle {
  isInTheWay: Rule;
  title: TextKey;
  description: TextKey;
}
const obstacle = (isInTheWay: Rule, title: TextKey, description: TextKey): Obstacle => ({
  isInTheWay,
  title,
  description,
});

/** The things that can keep a rider from renting, in the order in which they are to be settled. */
const obstacles = [
  obstacle(selectHasProfileStepsPending, 'Profile.profileIncomplete', 'Profile.pleaseCompleteProfile'),
  obstacle(selectHasPaymentStepsPending, 'Profile.paymentMissing', 'Profile.paymentMissingDescription'),
  obstacle(isBeingChecked, 'Profile.drivingLicenseProcessing', 'Profile.drivingLicenseProcessingDescription'),
  obstacle(
    selectIsLicenceRejected,
    'Profile.drivingLicenseRejected',
    'Profile.drivingLicenseRejectedDescription',
  ),
  obstacle(
    licenceIs(RETRY, EXPIRED_LICENSE, PENDING_REVERIFICATION),
    'Profile.drivingLicenseRetry',
    'Profile.drivingLicenseRetryDescription',
  ),
  obstacle(
    (state) => !isLicenseVerifiedSelector(state) || arePapersMissing(state),
    'Profile.drivingLicenseUnverified',
    'Profile.drivingLicenseUnverifiedDescription',
  ),
  obstacle(
    isIdentityUnknown,
    'Profile.idVerificationUnverified',
    'Profile.idVerificationUnverifiedDescription',
  ),
  obstacle(
    external.selectIsVerificationRequired,
    'Profile.customExternalVerificationUnverified',
    'Profile.customExternalVerificationUnverifiedDescription',
  ),
];

/** The first thing that keeps the rider from renting. */
export const selectObstacle = (state: RootState) => obstacles.find(({ isInTheWay }) => isInTheWay(state));
