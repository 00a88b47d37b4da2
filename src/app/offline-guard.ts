import { type Middleware, SHOULD_AUTOBATCH } from '@reduxjs/toolkit';
import { cachedQueryServices } from '#/backend/queries';
import { dispatch, type RootState } from '#/foundation/store';

/** The action by which a query service says that a request begins. */
interface RequestStart {
  type: string;
  meta: { arg: { type: string; endpointName: string; originalArgs?: unknown; queryCacheKey: string } };
}

const isRequestStart = (action: unknown): action is RequestStart => {
  const { type, meta } = action as { type?: unknown; meta?: Record<string, unknown> };
  return typeof type === 'string' && type.endsWith('/pending') && Boolean(meta?.[SHOULD_AUTOBATCH]);
};

/**
 * Without the internet no request of the query services is noted as started, so that a screen's cached answer
 * stays as it was instead of turning into a failure. A screen without an answer goes on loading, and gets it
 * when the internet returns.
 */
export const offlineGuard: Middleware<object, RootState> = ({ getState }) => {
  const missed = new Map<string, RequestStart>();
  return (next) => (action) => {
    const { isInternetReachable } = getState().netInfo;
    if (isInternetReachable === false && isRequestStart(action)) {
      const { type, queryCacheKey } = action.meta.arg;
      if (type === 'query') missed.set(action.type + queryCacheKey, action);
      return action;
    }
    const result = next(action);
    if (missed.size && getState().netInfo.isInternetReachable) {
      const due = [...missed.values()];
      missed.clear();
      due.forEach(startAgain);
    }
    return result;
  };
};

function startAgain({ type, meta }: RequestStart) {
  const { endpointName, originalArgs, queryCacheKey } = meta.arg;
  const service = cachedQueryServices.find(({ reducerPath }) => type.startsWith(`${reducerPath}/`));
  const isShown = service && dispatch(service.util.getMiddlewareState())?.getSubscriptionCount(queryCacheKey);
  if (!isShown) return;
  // biome-ignore lint/suspicious/noExplicitAny: the name and the arguments come from the same request
  const { initiate } = (service.endpoints as any)[endpointName];
  dispatch(initiate(originalArgs, { subscribe: false, forceRefetch: true }));
}
