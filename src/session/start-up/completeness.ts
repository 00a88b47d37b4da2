import { isFailure } from '#/foundation/failure';

let isIncomplete = false;

/** Something that the app should have by now got lost, so it comes back to it when the network does. */
export const isIncompleteSinceCheck = () => isIncomplete;

export const markIncomplete = () => {
  isIncomplete = true;
};

/** No answer, an empty one, or one of a backend in trouble: later it may well be another. */
export function noteLostAnswer(error: unknown) {
  if (isFailure(error) && (error.status === null || error.status < 400 || error.status >= 500))
    markIncomplete();
}

/** Whether the check that begins has to make up for something. */
export function beginCheck() {
  const wasIncomplete = isIncomplete;
  isIncomplete = false;
  return wasIncomplete;
}
