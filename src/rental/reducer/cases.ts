import type { ActionReducerMapBuilder, PayloadAction } from '@reduxjs/toolkit';
import type { MapState } from '../state';

export type Builder = ActionReducerMapBuilder<MapState>;

/** The case of an action whose payload becomes a member of the state. */
export const keep =
  <Name extends keyof MapState>(name: Name) =>
  (state: MapState, { payload }: PayloadAction<MapState[Name]>) => {
    state[name] = payload;
  };
export const turn =
  <Name extends keyof MapState>(name: Name, value: MapState[Name]) =>
  (state: MapState) => {
    state[name] = value;
  };
