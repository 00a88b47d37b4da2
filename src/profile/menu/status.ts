import { selectCustomer, selectNavigation } from '#/backend/auth/selectors';
import { selectHasPaymentStepsPending, selectHasProfileStepsPending } from '#/backend/queries/onboarding';
import { VERIFF_STATE } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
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
  title: string;
  description: string;
}
const obstacle = (isInTheWay: Rule, name: string, description = `${name}Description`): Obstacle => ({
  isInTheWay,
  title: `Profile.${name}`,
  description: `Profile.${description}`,
});

/** In the order in which the rider is to settle them. */
const obstacles = [
  obstacle(selectHasProfileStepsPending, 'profileIncomplete', 'pleaseCompleteProfile'),
  obstacle(selectHasPaymentStepsPending, 'paymentMissing'),
  obstacle(isBeingChecked, 'drivingLicenseProcessing'),
  obstacle(selectIsLicenceRejected, 'drivingLicenseRejected'),
  obstacle(licenceIs(RETRY, EXPIRED_LICENSE, PENDING_REVERIFICATION), 'drivingLicenseRetry'),
  obstacle(
    (state) => !isLicenseVerifiedSelector(state) || arePapersMissing(state),
    'drivingLicenseUnverified',
  ),
  obstacle(isIdentityUnknown, 'idVerificationUnverified'),
  obstacle(external.selectIsVerificationRequired, 'customExternalVerificationUnverified'),
];

/** What keeps the rider from renting. */
export const selectObstacle = (state: RootState) => obstacles.find(({ isInTheWay }) => isInTheWay(state));
