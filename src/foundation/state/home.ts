/*
 * Keeps one position in the store, null until one is set. A new position replaces the old one
 * whole, and null clears it.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { RootState } from '../store';

/**
 * Adds `home` to the shared state type, without which the selector below wouldn't compile.
 */
declare module '#/foundation/store' {
  interface RootState {
    home: HomeState;
  }
}

export interface UserPosition {
  latitude: number;
  longitude: number;
}
interface HomeState {
  userPosition: UserPosition | null;
}

const homeSlice = createSlice({
  name: 'home',
  initialState: { userPosition: null } as HomeState,
  reducers: {
    setUserPosition(state, { payload }: PayloadAction<UserPosition | null>) {
      state.userPosition = payload;
    },
  },
});

export const { setUserPosition } = homeSlice.actions;
export const homeReducer = homeSlice.reducer;
export const selectUserPosition = (state: RootState) => state.home.userPosition ?? null;
