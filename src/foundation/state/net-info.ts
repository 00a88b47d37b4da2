/*
 * Keeps the latest known network state by merging each report into what earlier ones said.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';
import type { NetworkState } from '#/platform/network-state/types';

declare module '#/foundation/store' {
  interface RootState {
    netInfo: NetInfoState;
  }
}

type NetInfoState = Pick<NetworkState, 'type' | 'isInternetReachable'> & Partial<NetworkState>;

export const setNetInfo = createAction<Partial<NetworkState>>('[AUTH] set netinfo');

/** Whether the internet can be reached is null until the first report. */
const initial: NetInfoState = { type: 'none', isInternetReachable: null };

export const netInfoReducer = createReducer(initial, (builder) => {
  // A report may be partial: absent members keep their value, but one given as undefined
  // overwrites it.
  builder.addCase(setNetInfo, (state, { payload }) => ({ ...state, ...payload }));
});
