import { toFailure } from '#/foundation/failure';
import { withoutWords } from '#/foundation/failure/error-alert';
import { getState } from '#/foundation/store';

/**
 * Ties work to the present session, which lasts from one sign-in or logout to the next. The returned function
 * tells whether that session is over.
 */
export function bindToSession() {
  const { session } = getState().credentials;
  return () => getState().credentials.session !== session;
}
export type IsOver = ReturnType<typeof bindToSession>;

/**
 * Ends work whose session is over. It stands after each wait: whatever follows would be done in the name of the next
 * rider, who hears nothing of it.
 */
export function endWithSession(isOver: IsOver) {
  if (isOver()) throw withoutWords(toFailure('The rider has signed out'));
}
