import { logoutUser, setIsAlertOpen } from '#/foundation/actions/auth';
import { openReservationExtensionModal, setMultipleRentalProcess } from '#/foundation/actions/map';
import {
  AUTH_HEADER_MISSING_ERROR,
  ERRORS_TO_IGNORE,
  IGNORED_ERROR_CODES,
  RATE_LIMITED_ERROR_CODE,
  STATUSES_TO_THROW_GENERAL_MESSAGE,
} from '#/foundation/constants';
import type { Failure } from '#/foundation/failure';
import { NavigationService, type RouteName } from '#/foundation/navigation';
import { termsRefused } from '#/foundation/state/terms-refusal';
import { dispatch, getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { getTermsLocator, type LocatedRequest } from './terms-locator';
import type { RequestOptions } from './types';

const SIGNED_OUT_ELSEWHERE = 'U106.1';
const TERMS_MISSING = ['U601', 'U602'];
const RESERVATION_TIME_SPENT = 'R240';
/** Screens on which riders can settle what an alert is about, by its error code. Its button leads there. */
const WAY_OUT: Record<string, RouteName> = { U134: 'Invoices', U143: 'Payment' };

/**
 * Whether the body is a text that the backend never sends: it answers with records, with nothing, or with one
 * bare address.
 */
export const isStrayText = (body: unknown) =>
  typeof body === 'string' && body.trim() !== '' && !/^https?:\/\/\S+$/i.test(body.trim());

/** Whether the backend is too busy to say anything better than a general message. */
export function shouldShowGeneralErrorMessage(refusal: {
  status?: number | string | null;
  errorCode?: string;
  errorMessage?: string;
  userMessage?: string;
}) {
  const { status, errorCode, errorMessage, userMessage } = refusal;
  return (
    STATUSES_TO_THROW_GENERAL_MESSAGE.includes(Number(status)) &&
    (errorCode === RATE_LIMITED_ERROR_CODE || (!errorMessage && !userMessage))
  );
}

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
  if (!isSilent) explainFailure(failure);
  if (TERMS_MISSING.includes(errorCode)) {
    const { getTermsAndConditions, settings } = getState().auth;
    const nearby = [getTermsAndConditions.terms.branchId, settings['app.main'].tcBranchId];
    dispatch(termsRefused({ errorCode, locator: getTermsLocator(request, nearby) }));
  }
}

/**
 * Shows the rider what the operator says about a refusal. Callers that asked silently do so later, or not at
 * all.
 */
export function explainFailure({ status, data }: Failure) {
  const { errorCode = '', errorMessage = '', userMessage = '' } = data;
  const { auth, credentials } = getState();
  const mayAlert =
    !auth.isAlertOpen &&
    !IGNORED_ERROR_CODES.includes(errorCode) &&
    !(errorCode === AUTH_HEADER_MISSING_ERROR && !credentials.accessToken);

  if (mayAlert && shouldShowGeneralErrorMessage({ status, errorCode, errorMessage, userMessage })) {
    alertOnce(status, withCode(strings('Alert.ridersEnjoyingService'), status), () =>
      dispatch(setIsAlertOpen({ isOpen: false })),
    );
  } else if (mayAlert && !ERRORS_TO_IGNORE.includes(errorCode)) {
    if (userMessage) {
      alertOnce(status, withCode(userMessage, errorCode), () => {
        dispatch(setIsAlertOpen({ isOpen: false, alertErrorStatus: status }));
        dispatch(setMultipleRentalProcess(false, null, ''));
        const route = WAY_OUT[errorCode];
        if (route) NavigationService.navigate(route);
      });
    } else if (errorMessage) {
      alertError(withCode(errorMessage, errorCode), () =>
        dispatch(setIsAlertOpen({ isOpen: false, alertErrorStatus: errorCode })),
      );
    }
  }

  if (errorCode === RESERVATION_TIME_SPENT) alertReservationTimeSpent();
}

const withCode = (text: string, code: unknown) => (code ? `${text} (${code})` : text);

const alertError = (message: string, onPress: () => void) =>
  showAlert({ title: strings('Alert.error'), message, buttons: [{ text: strings('Alert.ok'), onPress }] });

/** Shows an alert; until the rider has answered it, further failures stay quiet. */
function alertOnce(status: Failure['status'], message: string, onPress: () => void) {
  dispatch(setIsAlertOpen({ isOpen: true, alertErrorStatus: status }));
  alertError(message, onPress);
}

function alertReservationTimeSpent() {
  const buyTime = {
    text: strings('Map.buyTime'),
    onPress: () => dispatch(openReservationExtensionModal()),
  };
  const cancel = { text: strings('Map.cancel') };
  const canBuyTime = getState().auth.settings['reservation.extension'].active;
  showAlert({
    title: strings('Map.reservationErrorTitle'),
    message: strings('Map.reservationErrorDescription'),
    buttons: canBuyTime ? [buyTime, cancel] : [cancel],
  });
}
