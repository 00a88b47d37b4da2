import { openAlert, showAlert } from '#/platform/alert';
import { toFailure } from './failure';
import { strings } from './translations';

/** Tells the rider that something didn't work, unless the request itself has already said so. */
export function showErrorAlert(error?: unknown) {
  if (openAlert()) return;
  const { userMessage } = error ? toFailure(error).data : {};
  showAlert({ title: strings('Alert.error'), message: userMessage || strings('Alert.somethingWentWrong') });
}
