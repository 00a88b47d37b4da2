import { deepStrictEqual } from 'node:assert';
import type { Operator } from '../sandbox/operator';
import { until } from './journey';

/** What reached the operator, such as "GET /settings", oldest first. */
export const callsTo = ({ state }: Operator) => state.requests.map(({ method, path }) => `${method} ${path}`);

/**
 * Checks that from the first call named here on, each one named came exactly so often, and in this order. Those in
 * one list leave together and may arrive in any.
 */
export function expectOrder(operator: Operator, ...expected: (string | string[])[]) {
  const named = expected.flat();
  const all = callsTo(operator);
  const calls = all.slice(all.indexOf(named[0] ?? '')).filter((call) => named.includes(call));
  const groups = expected.map((group) => [group].flat().sort());
  const came = groups.map((group) => calls.splice(0, group.length).sort());
  deepStrictEqual([...came, calls], [...groups, []]);
}

/**
 * Waits until, after the call `start`, everything in `first` is asked for before anything in `then`. The map asks
 * for much of it again while it is open, so only the first times count.
 */
export async function untilInOrder(operator: Operator, start: string, first: string[], then: string[]) {
  const wanted = [...first, ...then];
  const came = () => {
    const all = callsTo(operator);
    const calls = all.includes(start) ? all.slice(all.lastIndexOf(start)) : [];
    return [...new Set(calls)].filter((call) => wanted.includes(call));
  };
  await until(`${wanted.join(', ')} come`, () => came().length === wanted.length);
  deepStrictEqual(came().slice(0, first.length).sort(), first.toSorted());
}
