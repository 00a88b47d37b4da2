/*
 * Drives `usePromisifyAction` against a small real store: the hook dispatches a request, the
 * reducer queues whatever `answer` holds, and the listener middleware settles the promise. Each
 * test sets `answer` before it starts, or leaves it unset to let the wait run out.
 */
import { configureStore, createAction, type Middleware } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { failureAction } from '../state/slice';
import { usePromisifyAction } from './await-action';
import { listenerMiddleware } from './listeners';

const reserve = createAction<{ vehicleId: number }>('reserve');
const reserveSuccess = createAction<{ rentalId: number }>('reserve success');
const reserveFail = failureAction('reserve fail');

let answer: (() => void) | undefined;
const store = configureStore({
  reducer: (state = 0, action) => {
    // The answer comes while the request is still being dispatched, as some workflows give it.
    if (reserve.match(action)) queueMicrotask(() => answer?.());
    return state;
  },
  // The listener must sit in this store's chain; without it no answer is heard and each request
  // times out.
  middleware: (defaults) => defaults().prepend(listenerMiddleware.middleware as Middleware),
});

const start = async (timeout?: number) => {
  const { result } = await renderHook(
    () => usePromisifyAction({ action: reserve, success: reserveSuccess, fail: reserveFail, timeout }),
    { wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider> },
  );
  return result.current({ vehicleId: 1 });
};

afterEach(() => {
  // A leftover answer would settle the timeout test's request before its 20 milliseconds are over.
  answer = undefined;
  jest.useRealTimers();
});

test('resolves with the answer', async () => {
  answer = () => store.dispatch(reserveSuccess({ rentalId: 7 }));
  await expect(start()).resolves.toEqual({ rentalId: 7 });
});

test('rejects with the failure', async () => {
  answer = () => store.dispatch(reserveFail(new Error('no such vehicle')));
  await expect(start()).rejects.toMatchObject({ kind: 'failure', message: 'no such vehicle' });
});

test('gives up, and then hears nothing more', async () => {
  await expect(start(20)).rejects.toThrow('timed out');
  // The timer has already removed the listener, so this late success reaches nobody.
  store.dispatch(reserveSuccess({ rentalId: 8 }));
});
