import type { ActionReducerMapBuilder, PayloadAction } from '@reduxjs/toolkit';
import { requestsOf } from '#/foundation/slice';
import * as map from '../actions';
import type { MapState } from '../state';

export type Builder = ActionReducerMapBuilder<MapState>;

export const request = requestsOf(map);

/** The case of an action that says what a member becomes. */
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
