/**
 * What a lower room needs of a higher one. The lower room declares the function here, beside its use:
 *
 *   declare module '#/foundation/workflow/reach' {
 *     interface Reach { loadActiveRental$: () => Generator }
 *   }
 *   yield* reach('loadActiveRental$')();
 *
 * and the roof connects it at start. Nothing is connected twice, except by tests.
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
