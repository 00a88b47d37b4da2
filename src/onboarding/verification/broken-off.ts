import { isFailure } from '#/foundation/failure';
import { explainFailure, showErrorAlert } from '#/foundation/failure/error-alert';

/** Tells the rider that a check broke off. Without a word, it would look like one that was sent in. */
export function explainBrokenOff(error: unknown) {
  console.warn('Error during verification', error);
  if (isFailure(error)) explainFailure(error);
  else showErrorAlert();
}
