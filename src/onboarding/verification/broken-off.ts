import { alertUnexplained, showErrorAlert } from '#/foundation/error-alert';
import { isFailure } from '#/foundation/failure';

/** Without a word, a check that broke off would look like one that was sent in. */
export function explainBrokenOff(error: unknown) {
  console.warn('Error during verification', error);
  if (isFailure(error)) alertUnexplained(error);
  else showErrorAlert();
}
