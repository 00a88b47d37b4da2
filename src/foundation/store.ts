import type { ThunkDispatch, UnknownAction } from '@reduxjs/toolkit';
import { type TypedUseSelectorHook, useSelector, useStore } from 'react-redux';

/**
 * The whole application state. Each slice adds its own member beside itself:
 *
 *   declare module '#/foundation/store' {
 *     interface RootState { damage: DamageState }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the slices
export interface RootState {}

export type AppDispatch = ThunkDispatch<RootState, unknown, UnknownAction>;

export interface AppStore {
  dispatch: AppDispatch;
  getState(): RootState;
  subscribe(listener: () => void): () => void;
}

let connected: AppStore | null = null;

/** Connects the store once `src/app` has made it; tests hand in theirs. */
export const connectStore = (store: AppStore) => {
  connected = store;
};

const store = (): AppStore => {
  if (!connected) throw new Error('The store is not connected yet');
  return connected;
};

/** The store for code that is neither a screen nor a workflow, such as the network client. */
export const getState = (): RootState => store().getState();
export const dispatch: AppDispatch = ((action: UnknownAction) => store().dispatch(action)) as AppDispatch;

export const useAppSelector: TypedUseSelectorHook<RootState> = useSelector;
export const useAppDispatch = (): AppDispatch => useStore().dispatch as AppDispatch;
