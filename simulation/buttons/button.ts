import type { Wanted } from '../bundle';
import type { Phone } from '../phone';

/**
 * What a screen would do at a tap now; nothing where the button isn't there, or is busy. `pick` chooses among
 * several rides, vehicles and the like.
 */
export type Button = (phone: Phone, pick: number) => Wanted | Wanted[] | undefined | false;

export const oneOf = <Item>(items: readonly Item[] | undefined, pick: number) =>
  items?.[pick % (items.length || 1)];

/** A vehicle on the map that isn't the rider's already. */
export function freeVehicle({ state }: Phone, pick: number) {
  const { getAllVehicles, allRentals } = state().map;
  const isMine = (id: number) => allRentals.some(({ vehicle }) => vehicle?.id === id);
  return oneOf(
    getAllVehicles.vehicles.filter(({ id }) => !isMine(id)),
    pick,
  );
}

/** The button, only where somebody is signed in. */
export const forRiders =
  (button: Button): Button =>
  (phone, pick) =>
    phone.isInside() && button(phone, pick);
