import { addListener, createListenerMiddleware } from '@reduxjs/toolkit';
import { captureException } from '../crash-reports';
import type { AppDispatch, RootState } from '../store';

/** Runs effects after the reducers have taken an action in. */
export const listenerMiddleware = createListenerMiddleware<RootState, AppDispatch>({
  onError: (error, { raisedBy }) =>
    captureException(error, raisedBy, { title: 'ListenerError', fingerprint: ['listener', raisedBy] }),
});

/** Registers a listener where only `dispatch` is at hand; that dispatch returns the function that ends it. */
export const addAppListener = addListener.withTypes<RootState, AppDispatch>();
