/*
 * Watches the surroundings of a place for a rider and sends a push message when a free vehicle
 * turns up that was not there before. The watches of a tenant lie in one shared book, which the
 * routes, the levers and `look` all work on. Creating or changing a radar calls `look` at once to
 * note what already stands there, and later looks, run through `settle`, compare against that. A
 * radar leaves the book when it finds something, runs out, is deleted or is replaced by the
 * rider's next one.
 */
import type { GeoPoint, Radar, Vehicle } from '../../src/foundation/records';
import { DAY, iso } from '../engine/clock';
import { bodyOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import { busyVehicles, vehiclesOf } from '../fleet/vehicles';
import { send } from '../riders/codes';
import type { Rider } from '../riders/riders';
import type { Tenant } from '../tenants/tenant';
import { kilometersBetween, streetAt } from './ground';

interface Wish {
  startTime: string;
  position: GeoPoint;
  radius: number;
}

interface Watch {
  rider: Rider;
  radar: Radar;
  /** Vehicles that were there at the last look; null before the first. Only new ones are worth a message. */
  known: Set<number> | null;
}

/** The radars of all riders, one for each. */
const bookOf = kept((_tenant: Tenant): { watches: Watch[]; nextId: number } => ({ watches: [], nextId: 1 }));

/**
 * Riders are compared as objects, not by id, so the caller must pass the same object that the
 * watch was made with.
 */
const watchOf = (rider: Rider) => bookOf(rider.tenant).watches.find((watch) => watch.rider === rider);

/**
 * Puts a new array into the book instead of cutting the old one. `look` calls this while it walks
 * through the old array, and a cut there would make it skip the next watch.
 */
function remove(watch: Watch) {
  const book = bookOf(watch.rider.tenant);
  book.watches = book.watches.filter((one) => one !== watch);
}

/**
 * Busy vehicles don't count, so one that becomes free inside the circle appears as new. The
 * distance comes in kilometres and the radius is in metres: 0.3 km is 300 m and still lies within
 * a radius of 300.
 */
const within = (tenant: Tenant, { position, radius }: Radar): Vehicle[] =>
  vehiclesOf(tenant).filter(
    (vehicle) =>
      !busyVehicles(tenant).has(vehicle.id) &&
      kilometersBetween(position.coordinates, vehicle.position.coordinates) * 1000 <= radius,
  );

/**
 * Looks for vehicles near each radar. A radar begins at its start time, lasts a day, and ends with the first
 * vehicle that it finds.
 */
function look(tenant: Tenant) {
  const now = tenant.clock.now();
  for (const watch of bookOf(tenant).watches) {
    const { rider, radar, known } = watch;
    // The end is tested before anything else, so a radar that has run out goes without a message,
    // even if a vehicle has just arrived.
    if (Date.parse(radar.endTime ?? '') <= now) remove(watch);
    else if (Date.parse(radar.startTime) <= now) {
      const there = within(tenant, radar);
      // On the first look `known` is null and nothing can be found. Later, with 1 and 2 known and
      // 2 and 3 there, vehicle 3 is the find.
      const found = known && there.find(({ id }) => !known.has(id));
      // Must follow the comparison, or no vehicle would ever be new. The set is replaced, not
      // added to, so a vehicle that left and comes back counts as new.
      watch.known = new Set(there.map(({ id }) => id));
      if (!found) continue;
      remove(watch);
      send(tenant, {
        kind: 'push',
        to: rider.customer.email || rider.customer.phone || '',
        subject: 'Your radar has found a vehicle',
        text: `${found.name} is waiting for you: ${streetAt(found.position.coordinates)}.`,
      });
    }
  }
}

/**
 * A start at noon UTC on 1 June gives an end at noon UTC on 2 June. A text that is no date parses
 * to NaN and is refused.
 */
const endOf = (startTime: string) => {
  const start = Date.parse(startTime);
  return Number.isNaN(start) ? refuse(400, 'RR100.2', 'Please choose a time.') : iso(start + DAY);
};

/**
 * Both limits are allowed. A missing radius fails the comparison too and is refused like one that
 * is too large.
 */
const checkRadius = (radius: number) =>
  radius >= 1 && radius <= 1000
    ? radius
    : refuse(400, 'RR100.2', 'Please choose a radius of up to one kilometre.');

const gone = (code: string) => refuse(404, code, 'This radar has already ended.');

const lever = (watch: Watch): Lever => ({
  name: watch.rider.customer.email || watch.rider.customer.phone || String(watch.rider.id),
  now: `looks around ${watch.radar.address}, ${watch.radar.radius} m`,
  moves: {
    'A vehicle appears': () => {
      const { tenant } = watch.rider;
      const there = new Set(within(tenant, watch.radar));
      // The vehicle must come from outside the circle, since one inside may be known already.
      // Docked ones stay where they are, so that no station loses a bike.
      const vehicle = vehiclesOf(tenant).find(
        (one) => !there.has(one) && !busyVehicles(tenant).has(one.id) && !one.dockingStationId,
      );
      // This only moves the vehicle to the middle of the circle; the message follows with the next
      // look.
      if (vehicle) vehicle.position = watch.radar.position;
    },
  },
});

export const radars: Subsystem = {
  settle: look,
  front(routes) {
    routes.get('/radars', (c) => {
      const watch = watchOf(riderOf(c));
      return reply(c, watch ? [watch.radar] : []);
    });

    routes.post('/radars', async (c) => {
      const rider = riderOf(c);
      const { startTime, position, radius } = await bodyOf<Wish>(c);
      const endTime = endOf(startTime);
      const address = streetAt(position.coordinates);
      const book = bookOf(c.var.tenant);
      const radar: Radar = {
        id: book.nextId,
        startTime,
        endTime,
        position,
        radius: checkRadius(radius),
        address,
        status: 'ACTIVE',
      };
      // Reached only after the time and the radius have been checked, so a refused wish uses up no
      // id and leaves the rider's former radar in place.
      book.nextId++;
      const others = book.watches.filter((watch) => watch.rider !== rider);
      book.watches = [...others, { rider, radar, known: null }];
      look(c.var.tenant);
      return reply(c, radar);
    });

    routes.patch('/radars/:id', async (c) => {
      const watch = watchOf(riderOf(c));
      // The watch is found by its rider, so the id of somebody else's radar gets the same answer
      // as one that has ended.
      if (watch?.radar.id !== Number(c.req.param('id'))) return gone('RR100.3');
      const { radar } = watch;
      const { startTime = radar.startTime, radius = radar.radius } = await bodyOf<Partial<Wish>>(c);
      // Both checks run before `assign` writes anything, so a refused change leaves the radar as
      // it was.
      Object.assign(radar, { startTime, endTime: endOf(startTime), radius: checkRadius(radius) });
      // Forgets the last look. With a larger radius, vehicles that have long stood farther out
      // would otherwise pass for new ones.
      watch.known = null;
      look(c.var.tenant);
      return reply(c, radar);
    });

    routes.delete('/radars/:id', (c) => {
      const watch = watchOf(riderOf(c));
      if (watch?.radar.id !== Number(c.req.param('id'))) return gone('RR100.4');
      remove(watch);
      return reply(c, watch.radar);
    });
  },
  levers: (tenant) => ({ Radars: bookOf(tenant).watches.map(lever) }),
};
