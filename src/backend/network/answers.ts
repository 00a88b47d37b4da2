import { logoutUser } from '#/foundation/actions/auth';
import type { Failure } from '#/foundation/failure';
import { explainFailure, saysWhy, WAY_OUT } from '#/foundation/failure/error-alert';
import { termsRefused } from '#/foundation/state/terms-refusal';
import { dispatch, getState } from '#/foundation/store';
import { getTermsLocator, type LocatedRequest } from './terms-locator';
import type { RequestOptions } from './types';

const SIGNED_OUT_ELSEWHERE = 'U106.1';
const TERMS_MISSING = ['U601', 'U602'];

/**
 * Whether the body is a text that the backend never sends: it answers with records, with nothing, or with one
 * bare address.
 */
export const isStrayText = (body: unknown) =>
  typeof body === 'string' && body.trim() !== '' && !/^https?:\/\/\S+$/i.test(body.trim());

/**
 * Calls that keep failing, each with its reason. One outage stops several calls, and riders hear of it once.
 */
const failing = new Map<string, string>();
const callOf = ({ path }: LocatedRequest) => path.split('?')[0] ?? '';

export const noteRecovery = (request: LocatedRequest) => failing.delete(callOf(request));

function isKnown({ status, data }: Failure, request: LocatedRequest) {
  const reason = JSON.stringify([status, data.errorCode, data.userMessage, data.errorMessage]);
  const isKnown = [...failing.values()].includes(reason);
  failing.set(callOf(request), reason);
  return isKnown;
}

/** What the app does by itself about a refusal. The caller receives the failure whatever happens here. */
export function reactToFailure(failure: Failure, request: LocatedRequest & RequestOptions) {
  const { errorCode = '' } = failure.data;
  if (errorCode === SIGNED_OUT_ELSEWHERE) dispatch(logoutUser());
  const isSilent =
    request.silentErrors ||
    (request.unasked && !(errorCode in WAY_OUT)) ||
    (request.repeated && isKnown(failure, request));
  // A change that the rider asked for is never lost in silence. What is only shown has its own place to say so.
  if (!isSilent && (failure.method !== 'GET' || saysWhy(failure))) explainFailure(failure);
  if (TERMS_MISSING.includes(errorCode)) {
    const { getTermsAndConditions, settings } = getState().auth;
    const nearby = [getTermsAndConditions.terms.branchId, settings['app.main'].tcBranchId];
    dispatch(termsRefused({ errorCode, locator: getTermsLocator(request, nearby) }));
  }
}
