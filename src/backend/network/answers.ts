import { logoutUser } from '#/foundation/actions/auth';
import { now } from '#/foundation/dates/clock';
import type { Failure } from '#/foundation/failure';
import {
  explainFailure,
  saysWhy,
  shouldShowGeneralErrorMessage,
  WAY_OUT,
} from '#/foundation/failure/error-alert';
import { termsRefused } from '#/foundation/state/terms-refusal';
import { dispatch, getState } from '#/foundation/store';
import { getTermsLocator, type LocatedRequest } from './terms-locator';
import { tellSignedOut } from './tokens';
import type { RequestOptions } from './types';

const SIGNED_OUT_ELSEWHERE = 'U106.1';
const TERMS_MISSING = ['U601', 'U602'];

/**
 * Whether the body is a text that the backend never sends: it answers with records, with nothing, or with one
 * bare address.
 */
export const isStrayText = (body: unknown) =>
  typeof body === 'string' && body.trim() !== '' && !/^https?:\/\/\S+$/i.test(body.trim());

/** Calls that keep failing, each with its reason and when it was last heard. */
const failing = new Map<string, { reason: string; at: number }>();
const callOf = ({ path }: LocatedRequest) => path.split('?')[0] ?? '';
/** Milliseconds; longer than the app ever waits before it asks again for what it keeps fresh. */
const MEMORY = 5 * 60_000;

export const noteRecovery = (request: LocatedRequest) => failing.delete(callOf(request));

function isKnown({ status, data }: Failure, request: LocatedRequest) {
  const reason = JSON.stringify([status, data.errorCode, data.userMessage, data.errorMessage]);
  const at = now();
  const isKnown = [...failing.values()].some((known) => known.reason === reason && at - known.at < MEMORY);
  failing.set(callOf(request), { reason, at });
  return isKnown;
}

/**
 * Whether the operator is in trouble, not the request. One outage stops many calls, most of which the app makes by
 * itself, and riders hear of it once. Whoever waits for one of them is told by the screen where they wait.
 */
const isOutage = ({ method, status, data }: Failure) =>
  method === 'GET' && ((status ?? 0) >= 500 || shouldShowGeneralErrorMessage({ status, ...data }));

/** What the app does by itself about a refusal. The caller receives the failure whatever happens here. */
export function reactToFailure(failure: Failure, request: LocatedRequest & RequestOptions) {
  const { errorCode = '', errorMessage, userMessage } = failure.data;
  const isSignedOut = errorCode === SIGNED_OUT_ELSEWHERE;
  if (isSignedOut) dispatch(logoutUser());
  if (isSignedOut && !userMessage && !errorMessage) return tellSignedOut();
  // Whoever called ends with the session, so nobody else would tell the rider why they are signed out.
  const isSilent =
    !isSignedOut &&
    (request.silentErrors ||
      (request.unasked && !(errorCode in WAY_OUT)) ||
      ((request.repeated || request.unasked || isOutage(failure)) && isKnown(failure, request)));
  // A change that the rider asked for is never lost in silence. What is only shown has its own place to say so.
  if (!isSilent && (failure.method !== 'GET' || saysWhy(failure))) explainFailure(failure);
  if (TERMS_MISSING.includes(errorCode)) {
    const { getTermsAndConditions, settings } = getState().auth;
    const nearby = [getTermsAndConditions.terms.branchId, settings['app.main'].tcBranchId];
    dispatch(termsRefused({ errorCode, locator: getTermsLocator(request, nearby) }));
  }
}
