/**
 * Functions that a lower room needs of a higher one. The lower room declares them beside their use:
 *
 *   declare module '#/foundation/workflow/reach' {
 *     interface Reach { loadActiveRental$: () => Generator }
 *   }
 *   yield* reach('loadActiveRental$')();
 *
 * and `src/app` connects them at the start. Nothing is connected twice, except by tests.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the rooms that reach up
export interface Reach {}

const connected: Partial<Reach> = {};

export const connectReach = (functions: Partial<Reach>) => {
  Object.assign(connected, functions);
};

export function reach<Name extends keyof Reach>(name: Name): Reach[Name] {
  const found = connected[name];
  if (!found) throw new Error(`Nothing is connected for "${String(name)}"`);
  return found as Reach[Name];
}
