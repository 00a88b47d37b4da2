import { isFailure } from '#/foundation/failure';

let isIncomplete = false;

/** Whether the last start lacks something that got lost. The app fetches it once the network is back. */
export const isIncompleteSinceCheck = () => isIncomplete;

export const markIncomplete = () => {
  isIncomplete = true;
};

/**
 * Notes that an answer is missing: there was none, an empty one, or one of a backend in trouble, which may
 * well be another later.
 */
export function noteLostAnswer(error: unknown) {
  if (isFailure(error) && (error.status === null || error.status < 400 || error.status >= 500))
    markIncomplete();
}

/** Begins a new start, and tells whether it has to fetch what the last one lacked. */
export function beginCheck() {
  const wasIncomplete = isIncomplete;
  isIncomplete = false;
  return wasIncomplete;
}
