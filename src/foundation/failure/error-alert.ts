import { openAlert, showAlert } from '#/platform/alert';
import { setIsAlertOpen } from '../actions/auth';
import { openReservationExtensionModal, setMultipleRentalProcess } from '../actions/map';
import {
  AUTH_HEADER_MISSING_ERROR,
  ERRORS_TO_IGNORE,
  IGNORED_ERROR_CODES,
  RATE_LIMITED_ERROR_CODE,
  STATUSES_TO_THROW_GENERAL_MESSAGE,
} from '../constants';
import { NavigationService, type RouteName } from '../navigation';
import { dispatch, getState } from '../store';
import { strings } from '../texts/translations';
import { type Failure, isFailure, toFailure } from './index';

const RESERVATION_TIME_SPENT = 'R240';
/** Screens on which riders can settle what an alert is about, by its error code. Its button leads there. */
export const WAY_OUT: Record<string, RouteName> = { U134: 'Invoices', U143: 'Payment' };

/** Tells the rider that something didn't work, unless the request itself has already said so. */
export function showErrorAlert(error?: unknown) {
  if (openAlert()) return;
  const { userMessage } = error ? toFailure(error).data : {};
  showAlert({ title: strings('Alert.error'), message: userMessage || strings('Alert.somethingWentWrong') });
}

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

/** Whether there is an answer that tells what is wrong. */
export const saysWhy = ({ status, data }: Failure) =>
  Boolean(data.errorCode || data.errorMessage || data.userMessage) ||
  shouldShowGeneralErrorMessage({ status, ...data });

/** Failures that the rider has read about already. */
const told = new WeakSet<Failure>();

/** Leaves a failure untold, whoever meets it: the rider whom it was about has signed out. */
export function withoutWords(failure: Failure) {
  told.add(failure);
  return failure;
}

/** Whether the rider has read already why something failed. */
export const wasExplained = (error: unknown) => isFailure(error) && told.has(error);

/**
 * Tells the rider why something failed, also when no answer came. It does so once, whoever calls it: the network
 * client for what the rider asked for, or the caller who asked silently, and knows more by now.
 */
export function explainFailure(error: unknown) {
  if (!isFailure(error) || told.has(error)) return;
  told.add(error);
  if (saysWhy(error)) return alertRefusal(error);
  const [title, message] =
    error.status === null
      ? [strings('Alert.slowInternetConnectionTitle'), strings('Alert.slowInternetConnectionMessage')]
      : [strings('Alert.error'), strings('Alert.somethingWentWrong')];
  // One word is enough for all that fails alike. Any other alert only comes first.
  if (openAlert()?.title !== title) showAlert({ title, message });
}

/** Shows what the operator says about a refusal. */
function alertRefusal({ status, data }: Failure) {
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
