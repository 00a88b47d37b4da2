import { getState } from '#/foundation/store';

/**
 * A session lasts from one sign-in or logout to the next. What begins now belongs to the present one; the
 * answer tells later whether that is over.
 */
export function bindToSession() {
  const { session } = getState().credentials;
  return () => getState().credentials.session !== session;
}
export type IsOver = ReturnType<typeof bindToSession>;
