import { type ActionReducerMapBuilder, createAction, type Draft, type PayloadAction } from '@reduxjs/toolkit';
import { type Errors, type Failure, toFailure } from './failure';

/** How one request of a slice stands: running or not, its last failure, and its answer under its own name. */
export type RequestState<Name extends string, Answer> = { [member in Name]: Answer } & {
  errors: Errors;
  inProgress: boolean;
};

/** Always the same record, so that a repeated success changes nothing. */
const noErrors: Errors = Object.freeze({});

export const idle = <Name extends string, Answer>(name: Name, answer: Answer) =>
  ({ [name]: answer, errors: noErrors, inProgress: false }) as RequestState<Name, Answer>;

/** A request whose answer nobody needs. */
export const idleRequest: Readonly<RequestState<never, never>> = { errors: noErrors, inProgress: false };

/** The creator of a failure action: whatever was thrown becomes a `Failure` before anything stores it. */
export const failureAction = <Type extends string>(type: Type) =>
  createAction(type, (thrown?: unknown) => ({ payload: toFailure(thrown) }));

interface RequestActions {
  request: { type: string };
  success: { type: string };
  fail: { type: string };
}

type NameOfRequest<Catalogue> = {
  [name in keyof Catalogue & string]: `${name}Success` | `${name}Fail` extends keyof Catalogue ? name : never;
}[keyof Catalogue & string];

/** The three actions of a request, in a module that names them `pay`, `paySuccess` and `payFail`. */
export const requestsOf =
  <Catalogue extends object>(catalogue: Catalogue) =>
  (name: NameOfRequest<Catalogue>): RequestActions => {
    const creators = catalogue as Record<string, { type: string }>;
    const find = (ending: string) => creators[name + ending] as { type: string };
    return { request: find(''), success: find('Success'), fail: find('Fail') };
  };

interface Ways<State, Wish> {
  /** What a new request changes besides setting the progress mark. */
  begin?: (state: Draft<State>, payload: Wish) => void;
  /** The progress mark, where it has a name of its own. */
  mark?: `inProgress${string}`;
}

/**
 * The three cases that every request shares. `store` says what a success changes besides ending the
 * progress mark: the member that keeps the payload, or a function. Without it the answer isn't kept.
 */
export function trackRequest<State, Name extends string, Payload, Wish>(
  builder: ActionReducerMapBuilder<State>,
  actions: RequestActions,
  select: (state: Draft<State>) => { [member in Name]: unknown } & { errors?: unknown },
  store?: Name | ((state: Draft<State>, payload: Payload) => void),
  { begin, mark = 'inProgress' }: Ways<State, Wish> = {},
) {
  const request = (state: Draft<State>) => select(state) as Record<string, unknown>;
  builder
    .addCase(actions.request.type, (state, action) => {
      request(state)[mark] = true;
      begin?.(state, (action as PayloadAction<Wish>).payload);
    })
    .addCase(actions.success.type, (state, action) => {
      const { payload } = action as PayloadAction<Payload>;
      Object.assign(request(state), { [mark]: false, errors: noErrors });
      if (typeof store === 'function') store(state, payload);
      else if (store) request(state)[store] = payload;
    })
    .addCase(actions.fail.type, (state, action) => {
      Object.assign(request(state), { [mark]: false, errors: (action as PayloadAction<Failure>).payload });
    });
  return builder;
}
