import { type Middleware, SHOULD_AUTOBATCH } from '@reduxjs/toolkit';
import type { RootState } from '#/foundation/store';

interface Marked {
  type?: unknown;
  meta?: Record<string, unknown>;
}

const startsQuery = ({ type, meta }: Marked) =>
  typeof type === 'string' && type.endsWith('/pending') && Boolean(meta?.[SHOULD_AUTOBATCH]);

/**
 * Without the internet no query is noted as started, so that a screen's cached answer stays as it was
 * instead of turning into a failure. Not known yet counts as offline.
 */
export const offlineGuard: Middleware<object, RootState> =
  ({ getState }) =>
  (next) =>
  (action) => {
    const isReachable = getState().netInfo.isInternetReachable === true;
    return isReachable || !startsQuery(action as Marked) ? next(action) : action;
  };
