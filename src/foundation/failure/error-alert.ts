import { openAlert, showAlert } from '#/platform/alert';
import { strings } from '../texts/translations';
import { isFailure, toFailure } from './index';

/** Tells the rider that something didn't work, unless the request itself has already said so. */
export function showErrorAlert(error?: unknown) {
  if (openAlert()) return;
  const { userMessage } = error ? toFailure(error).data : {};
  showAlert({ title: strings('Alert.error'), message: userMessage || strings('Alert.somethingWentWrong') });
}

/**
 * Explains a failure to a rider who waits. The network client passes on what the operator says; where no
 * answer came, or one that nobody understands, the rider would be left without a word.
 */
export function alertUnexplained(error: unknown) {
  const { status, data } = toFailure(error);
  if (!isFailure(error) || data.errorCode || data.errorMessage || data.userMessage) return;
  if (status !== null) showErrorAlert(error);
  else if (!openAlert()) {
    showAlert({
      title: strings('Alert.slowInternetConnectionTitle'),
      message: strings('Alert.slowInternetConnectionMessage'),
    });
  }
}
