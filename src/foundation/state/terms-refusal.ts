import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { logoutUser } from '../actions/auth';
import type { RootState } from '../store';

declare module '#/foundation/store' {
  interface RootState {
    termsRefusal: TermsRefusalState;
  }
}

/** The backend refused a request until the rider accepts the terms of this place or vehicle. */
export interface TermsRefusal {
  errorCode: string;
  locator?: { branchId?: number; vehicleId?: number; vehicleCode?: string };
}
interface TermsRefusalState {
  pending: TermsRefusal | null;
}

const initial: TermsRefusalState = { pending: null };

const termsRefusalSlice = createSlice({
  name: 'termsRefusal',
  initialState: initial,
  reducers: {
    /** Remembers a refusal; the first one stays until it is handled. */
    termsRefused(state, { payload }: PayloadAction<TermsRefusal>) {
      state.pending ??= payload;
    },
    termsRefusalHandled(state) {
      state.pending = null;
    },
  },
  // A logout forgets the refusal: it isn't the next rider's.
  extraReducers: (builder) => builder.addCase(logoutUser, () => initial),
});

export const { termsRefused, termsRefusalHandled } = termsRefusalSlice.actions;
export const termsRefusalReducer = termsRefusalSlice.reducer;
export const selectPendingTermsRefusal = (state: RootState) => state.termsRefusal.pending;
