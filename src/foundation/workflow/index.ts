import type { Action, UnknownAction } from '@reduxjs/toolkit';
import { actionChannel, call, fork, put, take, takeEvery, takeLatest, takeLeading } from 'typed-redux-saga';
import { type FlowReport, setError } from '../actions/error';
import { captureException } from '../crash-reports';
import type { Creator } from '../state/slice';

/**
 * latest: a newer action cancels the run before it.
 * every: runs stand side by side.
 * first: actions are ignored while a run is going on.
 * queue: each run waits for the one before. It must not cancel itself, or the watcher ends with it.
 */
export type WatchMode = 'latest' | 'every' | 'first' | 'queue';

type Handler<Watched extends Action> = (action: Watched) => Generator;
/**
 * What starts a handler when it isn't a single action: several types, or a test. The handler says itself what
 * it expects.
 */
type Pattern = string | readonly string[] | ((action: Action) => boolean);
// biome-ignore lint/suspicious/noExplicitAny: a pattern doesn't tell which actions match
type PatternHandler = Handler<any>;

/** Starts the handler for each action, one after the other. */
const takeQueued = (pattern: string, handler$: PatternHandler) =>
  fork(function* () {
    const waiting = yield* actionChannel(pattern);
    while (true) yield* call(handler$, yield* take(waiting));
  });

const modes = { latest: takeLatest, every: takeEvery, first: takeLeading, queue: takeQueued };

/**
 * Starts the handler for each matching action. Whatever escapes it is reported and ends that run alone:
 * the watcher and every other workflow go on.
 */
export function watch<Created extends Action>(
  mode: WatchMode,
  creator: Creator<Created>,
  handler$: Handler<NoInfer<Created>>,
): Generator;
export function watch(mode: WatchMode, pattern: Pattern, handler$: PatternHandler): Generator;
export function* watch(mode: WatchMode, pattern: Pattern | Creator<Action>, handler$: PatternHandler) {
  const guarded$ = function* (action: Action) {
    try {
      yield* call(handler$, action);
    } catch (error) {
      captureException(error, null, { title: 'WorkflowError', fingerprint: ['workflow', handler$.name] });
    }
  };
  const matched = typeof pattern === 'function' && 'type' in pattern ? pattern.type : pattern;
  // biome-ignore lint/suspicious/noExplicitAny: the helpers share one shape that their types don't
  yield* (modes[mode] as any)(matched, guarded$);
}

/** Starts roots side by side; one that breaks is reported and leaves the others running. */
export function* startRoots(roots: Record<string, () => Generator>) {
  for (const [name, root$] of Object.entries(roots)) {
    yield* fork(function* () {
      try {
        yield* call(root$);
      } catch (error) {
        captureException(error, null, { title: 'WorkflowError', fingerprint: ['workflow-root', name] });
      }
    });
  }
}

/** Wraps a workflow so that its every failure ends in this action, and its request never stays open. */
export const failingWith = <Input extends unknown[], Result>(
  fail: (error: unknown) => UnknownAction,
  // biome-ignore lint/suspicious/noExplicitAny: the yielded effects are the runner's affair
  workflow$: (...input: Input) => Generator<any, Result, any>,
  report?: FlowReport,
) =>
  function* (...input: Input) {
    try {
      return yield* call(workflow$, ...input);
    } catch (error) {
      yield* put(setError({ error, action: fail, report }));
      return undefined;
    }
  };
