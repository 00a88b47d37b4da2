import type { UnknownAction } from '@reduxjs/toolkit';
import { useCallback } from 'react';
import { type AppDispatch, useAppDispatch } from '../store';
import { listenerMiddleware } from './listeners';

type Creator = ((...payload: never[]) => UnknownAction) & { type: string };

interface AwaitedAction<Request extends Creator, Success extends Creator> {
  action: Request;
  success: Success;
  fail: Creator;
  /** Milliseconds to wait for an answer. */
  timeout?: number;
}
type Answer<Success extends Creator> =
  ReturnType<Success> extends { payload: infer Payload } ? Payload : undefined;

const TIMEOUT = 30_000;

/**
 * Sends a request into the workflows and waits for the first answer of its kind, whoever asked for it.
 * Rejects with the failure, or with "timed out".
 */
export function awaitAction<Request extends Creator, Success extends Creator>(
  dispatch: AppDispatch,
  { action, success, fail, timeout = TIMEOUT }: AwaitedAction<Request, Success>,
  payload: Parameters<Request>,
) {
  return new Promise<Answer<Success>>((resolve, reject) => {
    const timer = setTimeout(() => {
      stopListening();
      reject(new Error('timed out'));
    }, timeout);

    // Listening begins before the request goes out: some answers come while it is still being dispatched.
    const stopListening = listenerMiddleware.startListening({
      predicate: ({ type }) => type === success.type || type === fail.type,
      effect: (answer, listener) => {
        listener.unsubscribe();
        clearTimeout(timer);
        const { payload } = answer as UnknownAction & { payload?: unknown };
        if (answer.type === fail.type) reject(payload);
        else resolve(payload as Answer<Success>);
      },
    });

    dispatch(action(...(payload as never[])));
  });
}

/** `awaitAction` as a function that stays the same while the four inputs do. */
export function usePromisifyAction<Request extends Creator, Success extends Creator>({
  action,
  success,
  fail,
  timeout,
}: AwaitedAction<Request, Success>) {
  const dispatch = useAppDispatch();
  return useCallback(
    (...payload: Parameters<Request>) => awaitAction(dispatch, { action, success, fail, timeout }, payload),
    [dispatch, action, success, fail, timeout],
  );
}
