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

/** Only where the operator asks for a licence, whoever checks it. */
const licenceIs =
  (...expected: string[]): Rule =>
  (state) =>
    selectNavigation(state).verification &&
    expected.includes(selectCustomer(state).licenseVerificationState ?? '');

export const selectIsLicenceRejected = licenceIs(REJECTED);

const isBeingChecked: Rule = (state) =>
  licenceIs(PROCESSING, VERIFIED_BUT_NEEDS_CHECK, REVIEW)(state) ||
  (selectNavigation(state).verification && selectCustomer(state).manualVerificationState === PROCESSING);

/** One kind of paper that people look at is enough here, other than where a ride begins. */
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

/** In the order in which the rider is to settle them. */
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

/** What keeps the rider from renting. */
export const selectObstacle = (state: RootState) => obstacles.find(({ isInTheWay }) => isInTheWay(state));
