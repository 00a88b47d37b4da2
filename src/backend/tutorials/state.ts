import { createAction, createReducer } from '@reduxjs/toolkit';
import type { RootState } from '#/foundation/store';

declare module '#/foundation/store' {
  interface RootState {
    tutorials: TutorialsState;
  }
}

interface TutorialsState {
  /** Ids of the start's tutorials that this run has shown. They stay shown after a logout. */
  completedTutorials: number[];
}
const initialState = (): TutorialsState => ({ completedTutorials: [] });

/** Shows them once more; a logout doesn't. @public */
export const resetTutorialsState = createAction('[TUTORIALS] reset state');
export const addCompletedTutorial = createAction<number>('[TUTORIALS] add completed tutorial');

export const tutorialsReducer = createReducer(initialState, (builder) => {
  builder.addCase(resetTutorialsState, initialState).addCase(addCompletedTutorial, (state, { payload }) => {
    state.completedTutorials.push(payload);
  });
});

export const getTutorialsState = ({ tutorials }: RootState) => tutorials;
export const selectCompletedTutorials = (state: RootState) => getTutorialsState(state).completedTutorials;
export const hasCompletedTutorial = (id: number) => (state: RootState) =>
  selectCompletedTutorials(state).includes(id);
