/*
 * Keeps a list of damages for each vehicle, filled with a few examples when first asked for.
 * Reports are added to that list and approval changes its entries in place, so the routes by
 * vehicle and by rental show the same state. The list hangs on the `Vehicle` object itself: a copy
 * of the vehicle, such as `detailsOf` makes, would get a fresh list.
 */
import type { Vehicle } from '../../src/foundation/records';
import { checkFiles, linkTo } from '../engine/files';
import { bodyOf, reply, riderOf, type Subsystem, tenantOf } from '../engine/http';
import { kept } from '../engine/kept';
import { picture } from '../engine/pictures';
import { findRide } from '../rides/rides';
import { findVehicle } from './vehicles';

interface Report {
  part?: string;
  description?: string;
  files?: { id: string }[];
}

interface Damage extends Report {
  id: number;
  state: 'REPORTED' | 'APPROVED';
  /** Pictures of a damage that wasn't reported by the app. */
  pictures?: string[];
}

/**
 * Must agree with the van's id among the plans in `categories.ts`.
 */
const VAN = 6;

/** The damages of a vehicle. A report shows up for other riders once the workshop has approved it. */
export const damagesOf = kept((vehicle: Vehicle): Damage[] => {
  // Ids join the vehicle and a number: number 0 of vehicle 10005 is 1000500.
  const damage = (number: number, part: string, description: string, views: string[] = []): Damage => ({
    id: vehicle.id * 100 + number,
    part,
    description,
    state: 'APPROVED',
    pictures: views.map((view) => picture(`vehicles/${view}`)),
  });
  // The van has several damages from the beginning.
  if (vehicle.categoryId === VAN) {
    // Two of them lie on the same part, so a part can't serve as a key.
    return [
      damage(0, 'wheelFront', 'Scratched rim', ['van', 'car']),
      damage(1, 'wheelFront', 'The tyre is worn'),
      damage(2, 'coverBack', 'Dent', ['van']),
    ];
  }
  // Other vehicles whose id divides by five, such as 10005, start with one scratch.
  return vehicle.id % 5 === 0 ? [damage(0, 'wheelBack', 'Scratch')] : [];
});

/**
 * Joins uploaded files and ready pictures into the one list `files`. Uploads keep their stored id,
 * while pictures are numbered from 0 by their place. Either may be missing and then adds nothing.
 */
const tell = ({ files = [], pictures = [], ...damage }: Damage) => ({
  ...damage,
  files: [
    ...files.map(({ id }) => ({ id, downloadLink: linkTo(id), mediaType: 'image/jpeg' })),
    ...pictures.map((downloadLink, id) => ({ id, downloadLink, mediaType: 'image/png' })),
  ],
});

export const damages: Subsystem = {
  front(routes) {
    routes.get('/vehicles/:id/damages', (c) =>
      reply(c, damagesOf(findVehicle(c.var.tenant, Number(c.req.param('id')))).map(tell)),
    );

    routes.get('/rentals/:id/damages', (c) =>
      reply(c, damagesOf(findRide(riderOf(c), c.req.param('id')).vehicle).map(tell)),
    );

    routes.post('/vehicles/:id/damages', async (c) => {
      riderOf(c);
      const vehicle = findVehicle(c.var.tenant, Number(c.req.param('id')));
      const { part, description, files = [] } = await bodyOf<Report>(c);
      // Comes before the list is touched, so a report that fails here leaves nothing behind.
      checkFiles(
        c,
        files.map(({ id }) => id),
      );
      const known = damagesOf(vehicle);
      // The number is one more than the length: with one damage known, vehicle 10005 gets 1000502.
      // Nothing is ever taken out of the list, so the numbers keep rising and don't repeat.
      const damage: Damage = {
        id: vehicle.id * 100 + known.length + 1,
        part,
        description,
        files,
        state: 'REPORTED',
      };
      known.push(damage);
      return reply(c, tell(damage));
    });
  },
  control(routes) {
    routes.post('/tenants/:tenant/vehicles/:id/damages/approve', (c) => {
      const tenant = tenantOf(c);
      const known = damagesOf(findVehicle(tenant, Number(c.req.param('id'))));
      // Approves the whole list at once; entries approved earlier stay as they are.
      for (const damage of known) damage.state = 'APPROVED';
      return reply(c, known);
    });
  },
};
