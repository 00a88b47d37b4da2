import { createAction } from '@reduxjs/toolkit';
import { REHYDRATE } from 'redux-persist';
import type { RootState } from '../store';
import { withoutNulls } from '../without-nulls';

/** Hands over what was stored of each slice, or nothing; comes once at each start. */
export const stateRestored = createAction<{ [slice in keyof RootState]?: unknown } | undefined>(REHYDRATE);

type Kind = 'record' | 'list' | 'text' | 'value';
function kindOf(value: unknown): Kind {
  if (Array.isArray(value)) return 'list';
  if (isRecord(value)) return 'record';
  return typeof value === 'string' ? 'text' : 'value';
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * A slice as it was stored, with the members that mean "right now" back at their beginning and the
 * members of a newer app version added. A volatile name counts at every depth; a dotted one counts for
 * that path and each path ending in it. Stored lists are taken whole: they are the rider's data, not a form. An older
 * version may have stored what no longer passes as an answer: null doesn't count, unless the list begins with it, and
 * where the app expects a record, a list or a text and something else was stored, it begins anew.
 */
export function resetToInitial<State extends object>(
  stored: unknown,
  initial: State,
  volatileNames: readonly string[],
  path = '',
): State {
  if (!isRecord(stored)) return initial;
  const beginning = initial as Record<string, unknown>;
  const restored: Record<string, unknown> = { ...beginning };
  for (const [name, value] of Object.entries(stored)) {
    const place = path ? `${path}.${name}` : name;
    const start = beginning[name];
    if (volatileNames.some((volatile) => place === volatile || place.endsWith(`.${volatile}`))) {
      restored[name] = start;
    } else if (kindOf(start) !== 'value' && kindOf(value) !== kindOf(start)) {
      restored[name] = start;
    } else if (isRecord(value) && isRecord(start)) {
      restored[name] = resetToInitial(value, start, volatileNames, place);
    } else {
      const mayHoldNull = Array.isArray(start) && start.includes(null);
      restored[name] = mayHoldNull ? value : withoutNulls(value);
    }
  }
  return restored as State;
}
