/*
 * Gives each rider a list of rentals and serves those in the requested states.
 */
import type { Rental } from '../src/foundation/records';
import { reply, riderOf, type Subsystem } from './http';
import { kept } from './kept';
import type { Rider } from './riders';

export const rentalsOf = kept((_rider: Rider): Rental[] => []);

export const rentals: Subsystem = {
  front(routes) {
    routes.get('/rentals', (c) => {
      // Several states may be asked for; with none, nothing matches.
      const states = c.req.queries('state') ?? [];
      return reply(
        c,
        rentalsOf(riderOf(c)).filter(({ state }) => states.includes(state)),
      );
    });
  },
};
