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
