import { type ActionReducerMapBuilder, createAction, type Draft, type PayloadAction } from '@reduxjs/toolkit';
import { type Errors, type Failure, toFailure } from './failure';

/** How one request of a slice stands: running or not, its last failure, and its answer under its own name. */
export type RequestState<Name extends string, Answer> = { [member in Name]: Answer } & {
  errors: Errors;
  inProgress: boolean;
};

export const idle = <Name extends string, Answer>(name: Name, answer: Answer) =>
  ({ [name]: answer, errors: {}, inProgress: false }) as RequestState<Name, Answer>;

/** The creator of a failure action: whatever was thrown becomes a `Failure` before anything stores it. */
export const failureAction = <Type extends string>(type: Type) =>
  createAction(type, (thrown?: unknown) => ({ payload: toFailure(thrown) }));

interface RequestActions {
  request: { type: string };
  success: { type: string };
  fail: { type: string };
}

/**
 * The three cases that every request shares. `store` says what a success changes besides ending the
 * progress mark; without it the payload is kept under `name`.
 */
export function trackRequest<State, Name extends string, Answer, Payload = Answer>(
  builder: ActionReducerMapBuilder<State>,
  actions: RequestActions,
  select: (state: Draft<State>) => RequestState<Name, Answer>,
  store: Name | ((state: Draft<State>, payload: Payload) => void),
) {
  builder
    .addCase(actions.request.type, (state) => {
      select(state).inProgress = true;
    })
    .addCase(actions.success.type, (state, action) => {
      const { payload } = action as PayloadAction<Payload>;
      const request = select(state);
      request.inProgress = false;
      request.errors = {};
      if (typeof store === 'function') store(state, payload);
      else (request as Record<Name, unknown>)[store] = payload;
    })
    .addCase(actions.fail.type, (state, action) => {
      const request = select(state);
      request.inProgress = false;
      request.errors = (action as PayloadAction<Failure>).payload;
    });
  return builder;
}
