import { deepStrictEqual } from 'node:assert';
import type { Operator } from '../sandbox/operator';

/** What reached the operator, such as "GET /settings", oldest first. */
export const callsTo = ({ state }: Operator) => state.requests.map(({ method, path }) => `${method} ${path}`);

/**
 * From the first call named here on, each one named came exactly so often, and in this order. Those in one list
 * leave together and may arrive in any.
 */
export function expectOrder(operator: Operator, ...expected: (string | string[])[]) {
  const named = expected.flat();
  const all = callsTo(operator);
  const calls = all.slice(all.indexOf(named[0] ?? '')).filter((call) => named.includes(call));
  const groups = expected.map((group) => [group].flat().sort());
  const came = groups.map((group) => calls.splice(0, group.length).sort());
  deepStrictEqual([...came, calls], [...groups, []]);
}
