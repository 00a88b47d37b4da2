import { selectCustomer, selectNavigation } from '#/backend/auth/selectors';
import { VERIFF_STATE } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';

/** The states that are good enough to ride: the provider has the papers and hasn't refused them. */
const accepted: (string | undefined)[] = [
  VERIFF_STATE.PROCESSING,
  VERIFF_STATE.VERIFIED,
  VERIFF_STATE.VERIFIED_BUT_NEEDS_CHECK,
  VERIFF_STATE.REVIEW,
];

/** Whether the operator wants to see driving licences. */
export const isDrivingLicenseVerificationEnabled = (state: RootState) =>
  selectNavigation(state)?.verification;
export const verificationStateSelector = (state: RootState) => selectCustomer(state).licenseVerificationState;

const isCheckedByProvider = (state: RootState) =>
  Boolean(isDrivingLicenseVerificationEnabled(state) && selectNavigation(state).veriff);

/** Whether the provider's check lets the rider ride. It does where nobody asks for a licence. */
export const isLicenseVerifiedSelector = (state: RootState) =>
  !isCheckedByProvider(state) || accepted.includes(verificationStateSelector(state));
export const isLicenseRejectedSelector = (state: RootState) =>
  isCheckedByProvider(state) && verificationStateSelector(state) === VERIFF_STATE.REJECTED;

/** Whether the papers that people look at let the rider go on: they do from the moment that they were sent. */
export function isManuallyVerifiedSelector(state: RootState) {
  const { verification, manualVerification, manualDrivingLicenseVerification } =
    selectNavigation(state) ?? {};
  const isAskedFor = verification && manualVerification && manualDrivingLicenseVerification;
  return !isAskedFor || selectCustomer(state).manualVerificationState !== VERIFF_STATE.UNVERIFIED;
}

/** What the rider can do about papers: send them, send new ones, wait, or nothing more. */
export type Standing = 'open' | 'retry' | 'processing' | 'verified';

const standings: Record<string, Standing> = {
  [VERIFF_STATE.VERIFIED]: 'verified',
  [VERIFF_STATE.PROCESSING]: 'processing',
  [VERIFF_STATE.VERIFIED_BUT_NEEDS_CHECK]: 'processing',
  [VERIFF_STATE.REVIEW]: 'processing',
  [VERIFF_STATE.RETRY]: 'retry',
  [VERIFF_STATE.EXPIRED_LICENSE]: 'retry',
  [VERIFF_STATE.PENDING_REVERIFICATION]: 'retry',
};
/** How the licence stands with the provider. Who was refused may try again. */
export const standingOfLicence = (state?: string): Standing => standings[state ?? ''] ?? 'open';

/** How the papers stand with the operator's own people, who know fewer states. */
export function standingOfPapers(state?: string): Standing {
  return state === VERIFF_STATE.VERIFIED || state === VERIFF_STATE.PROCESSING
    ? standingOfLicence(state)
    : 'open';
}
