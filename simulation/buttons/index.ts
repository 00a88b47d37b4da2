import type { Phone } from '../phone';
import { account } from './account';
import type { Button } from './button';
import { company } from './company';
import { groups } from './groups';
import { money } from './money';
import { rides } from './rides';
import { trips } from './trips';

const buttons = { ...account, ...rides, ...money, ...trips, ...company, ...groups };
export type Wish = keyof typeof buttons;
export const wishes = Object.keys(buttons) as Wish[];
/** What the wishes of a story are about. */
export const subjects = [rides, money, trips, company, groups].map(
  (subject) => Object.keys(subject) as Wish[],
);

/**
 * Whether a restless rider may press this in place of a button that isn't there. Nobody leaves for want of
 * something better.
 */
const isDiversion = (name: Wish) => name !== 'sign out';

/** This wish, or another that can be fulfilled now: there is nearly always something to press. */
export function choose(phone: Phone, wish: Wish, pick: number) {
  const place = (wishes.indexOf(wish) + 1 + pick) % wishes.length;
  const others = [...wishes.slice(place), ...wishes.slice(0, place)].filter(isDiversion);
  for (const name of [wish, ...others]) {
    const found = (buttons[name] as Button)(phone, pick);
    if (found) return { name, actions: [found].flat() };
  }
  return undefined;
}
