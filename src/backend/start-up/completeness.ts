import type { Action } from '@reduxjs/toolkit';
import { take } from 'typed-redux-saga';
import { setError } from '#/foundation/actions/error';
import { isFailure } from '#/foundation/failure';

let isIncomplete = false;

/** The last start or return could not bring everything, so the app comes back to it when the network does. */
export const isStartUpIncomplete = () => isIncomplete;
export const markStartUpIncomplete = () => {
  isIncomplete = true;
};

const isLostAnswer = (action: Action) =>
  setError.match(action) && isFailure(action.payload.error) && action.payload.error.status === null;

/** Runs beside a check. */
export function* noteLostAnswers$() {
  isIncomplete = false;
  yield* take(isLostAnswer);
  markStartUpIncomplete();
}
