import {
  type Action,
  type ActionReducerMapBuilder,
  createAction,
  type Draft,
  isDraft,
  original,
  type PayloadAction,
} from '@reduxjs/toolkit';
import { type Errors, type Failure, toFailure } from '../failure';
import { deepEqual } from '../values';

/** How one request of a slice stands: running or not, its last failure, and its answer under its own name. */
export type RequestState<Name extends string, Answer> = { [member in Name]: Answer } & {
  errors: Errors;
  inProgress: boolean;
};

/** The record for "no errors" is always the same, so that a repeated success changes nothing. */
const noErrors: Errors = Object.freeze({});

export const idle = <Name extends string, Answer>(name: Name, answer: Answer) =>
  ({ [name]: answer, errors: noErrors, inProgress: false }) as RequestState<Name, Answer>;

/** State of a request whose answer nobody needs, before it begins. */
export const idleRequest: Readonly<RequestState<never, never>> = { errors: noErrors, inProgress: false };

/** The creator of a failure action: whatever was thrown becomes a `Failure` before anything stores it. */
export const failureAction = <Type extends string>(type: Type) =>
  createAction(type, (thrown?: unknown) => ({ payload: toFailure(thrown) }));

/** A creator as `createAction` makes it. */
// biome-ignore lint/suspicious/noExplicitAny: creators differ in what they are given
export type Creator<Created extends Action> = ((...input: any[]) => Created) & { type: string };

/** The three actions of a request: it begins, it is answered, it fails. */
export type RequestActions<Wish, Answer> = readonly [
  request: Creator<PayloadAction<Wish>>,
  success: Creator<PayloadAction<Answer>>,
  fail: Creator<PayloadAction<Failure>>,
];

/** The members of a request's state that can keep its answer. */
export type PlaceFor<Answer, Request> = {
  [member in keyof Request & string]: [Answer] extends [Request[member]] ? member : never;
}[keyof Request & string];

/**
 * Stores an answer, unless it is equal to what was there already, as with most polls: an unchanged record
 * keeps screens from drawing anew.
 */
export function renew<Kept extends object, Name extends keyof Kept>(
  kept: Kept,
  name: Name,
  answer: Kept[Name],
) {
  const before = (isDraft(kept) ? original(kept as object) : kept) as Kept;
  // A backend in trouble may send a record in place of a list, and whoever draws the list would fail.
  if (Array.isArray(before[name]) && !Array.isArray(answer)) return;
  if (!deepEqual(before[name], answer)) kept[name] = answer;
}

interface Ways<State, Wish> {
  /** What a new request changes besides setting the progress mark. */
  begin?: (state: Draft<State>, payload: Wish) => void;
  /** The progress mark, where it has a name of its own. */
  mark?: `inProgress${string}`;
}

/**
 * Adds the three cases that every request shares. `store` says what a success changes besides ending the
 * progress mark: the member that keeps the payload, or a function. Without it the answer isn't kept.
 */
export function trackRequest<State, Wish, Answer, Request, const Name extends string>(
  builder: ActionReducerMapBuilder<State>,
  [begun, answered, failed]: RequestActions<Wish, Answer>,
  select: (state: Draft<State>) => Request,
  store?: (Name & PlaceFor<Answer, Request>) | ((state: Draft<State>, payload: Answer) => void),
  { begin, mark = 'inProgress' }: Ways<State, Wish> = {},
) {
  const request = (state: Draft<State>) => select(state) as Record<string, unknown>;
  builder
    .addCase(begun, (state, { payload }) => {
      request(state)[mark] = true;
      begin?.(state, payload);
    })
    .addCase(answered, (state, { payload }) => {
      Object.assign(request(state), { [mark]: false, errors: noErrors });
      if (typeof store === 'function') store(state, payload);
      else if (store) renew(request(state), store, payload);
    })
    .addCase(failed, (state, { payload }) => {
      Object.assign(request(state), { [mark]: false, errors: payload });
    });
  return builder;
}
