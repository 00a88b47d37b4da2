import type { Dispatch } from '@reduxjs/toolkit';
import { setupListeners as connect } from '@reduxjs/toolkit/query';
import { subscribeAppState } from '#/platform/app-state';
import { subscribeNetworkState } from '#/platform/network-state';

/**
 * Tells the query services when the rider returns to the app and when the connection returns; the queries
 * that asked for it are then fetched again. Returns the end of both subscriptions.
 */
export const setupListeners = (dispatch: Dispatch) =>
  connect(dispatch, (_, { onFocus, onFocusLost, onOnline, onOffline }) => {
    const endAppState = subscribeAppState((state) => {
      dispatch(state === 'active' ? onFocus() : onFocusLost());
    });
    const endNetworkState = subscribeNetworkState(({ isConnected, isInternetReachable }) => {
      // A connection of which nothing is known yet counts as online.
      dispatch(isConnected && isInternetReachable !== false ? onOnline() : onOffline());
    });
    return () => {
      endAppState();
      endNetworkState();
    };
  });
