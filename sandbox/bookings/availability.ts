import type { Branch, LngLat } from '../../src/foundation/records';
import { DAY, iso, MINUTE } from '../engine/clock';
import { bodyOf, type Call, notFound, numberOf, reply, type Subsystem } from '../engine/http';
import { categoriesOf } from '../fleet/categories';
import type { Tenant } from '../tenants/tenant';
import { findBranch } from '../town/branches';
import { kilometersBetween } from '../town/ground';
import { additionsOf, priceOfAdditions } from './additions';
import { bookableStations, bookingPrice, fleetOf, takenAt, takesBack } from './bookings';
import { freeStretches, isFree, joined, type Stretch, timeAt, wallClock } from './calendar';

interface Search {
  stationId?: number;
  timeSlots?: { startTime: string; endTime: string }[];
  dateFilterType?: 'SPECIFIC' | 'FLEXIBLE';
  endStationId?: number;
  excludeBookingId?: number;
  vehicleCategoryId?: number;
  latMin?: number;
  latMax?: number;
  lngMin?: number;
  lngMax?: number;
}

interface Box {
  latMin?: unknown;
  latMax?: unknown;
  lngMin?: unknown;
  lngMax?: unknown;
}

function isInBox({ position }: Branch, { latMin, latMax, lngMin, lngMax }: Box): boolean {
  if (latMin === undefined && lngMin === undefined) return true;
  if (!position) return false;
  const [longitude, latitude] = position.coordinates;
  const between = (value: number, least: unknown, most: unknown) =>
    value >= Number(least) && value <= Number(most);
  return between(latitude, latMin, latMax) && between(longitude, lngMin, lngMax);
}

/** Cuts off the part of a stretch that lies in the past. */
const fromNow = (tenant: Tenant, { start, end }: Stretch): Stretch => ({
  start: Math.max(start, Math.ceil(tenant.clock.now() / MINUTE) * MINUTE),
  end,
});

const tellSlot = ({ start, end }: Stretch) => ({ startTime: iso(start), endTime: iso(end) });

function slotsOf(tenant: Tenant, station: Branch, categoryId: number, asked: Stretch, search: Search) {
  const taken = takenAt(tenant, station.id, categoryId, search.excludeBookingId);
  const count = fleetOf(station.id)[categoryId] ?? 0;
  const within = fromNow(tenant, asked);
  if (search.dateFilterType === 'SPECIFIC') {
    return asked.end > within.start && isFree(taken, count, asked) ? [asked] : [];
  }
  return within.end > within.start ? freeStretches(taken, count, within) : [];
}

function offersAt(tenant: Tenant, station: Branch, search: Search) {
  const [slot] = search.timeSlots ?? [];
  const now = tenant.clock.now();
  const asked = slot
    ? { start: timeAt(station, slot.startTime), end: timeAt(station, slot.endTime) }
    : { start: now, end: now + 14 * DAY };
  const offered = categoriesOf(tenant).filter(
    ({ id }) =>
      fleetOf(station.id)[id] &&
      (!search.vehicleCategoryId || search.vehicleCategoryId === id) &&
      (!search.endStationId || search.endStationId === station.id || takesBack(search.endStationId, id)),
  );
  return {
    branch: station,
    availableCategories: offered.map((category) => ({
      ...category,
      ...(search.dateFilterType === 'SPECIFIC' ? bookingPrice(tenant, category.id, asked) : {}),
      availableTimeSlots: slotsOf(tenant, station, category.id, asked, search).map(tellSlot),
    })),
  };
}

/** The time that the older booking dialog asks for, or the next fortnight. */
function windowOf(c: Call, station: Branch): Stretch {
  const { startTime, endTime } = c.req.query();
  const now = c.var.tenant.clock.now();
  return {
    start: startTime ? timeAt(station, startTime) : now,
    end: endTime ? timeAt(station, endTime) : now + 14 * DAY,
  };
}

/** The station that is asked for, or the nearest to a place that the rider has set on the map. */
function stationFor(c: Call): Branch {
  const { branchId, lng, lat } = c.req.query();
  if (branchId || !lng || !lat) return findBranch(c.var.tenant, branchId);
  const place: LngLat = [Number(lng), Number(lat)];
  const distance = ({ position }: Branch) =>
    position ? kilometersBetween(place, position.coordinates) : Number.POSITIVE_INFINITY;
  const [nearest] = bookableStations(c.var.tenant).toSorted((one, other) => distance(one) - distance(other));
  return nearest ?? notFound('This station');
}

function categoriesAt(c: Call, station: Branch, alternative: boolean) {
  const wanted = windowOf(c, station);
  const except = numberOf(c.req.query('excludeBookingId')) ?? undefined;
  const { branchId, endBranchId } = c.req.query();
  // A trip that ends where it begins does so at each station that is offered.
  const end = endBranchId && endBranchId !== branchId ? Number(endBranchId) : station.id;
  return categoriesOf(c.var.tenant).flatMap(({ id }) => {
    const count = fleetOf(station.id)[id];
    if (!count || (end !== station.id && !takesBack(end, id))) return [];
    const notAvailable = !isFree(takenAt(c.var.tenant, station.id, id, except), count, wanted);
    const price = bookingPrice(c.var.tenant, id, wanted);
    return [{ categoryId: id, branchId: station.id, alternative, notAvailable, ...price }];
  });
}

/** Attributes of vehicles by category, with the ids that "/vehicle-attributes" gives them. */
const attributes: Record<number, number[]> = { 5: [11, 22], 6: [12, 21] };

/**
 * Whether vehicles of the category have the attributes asked for. Their ids come joined by commas, under how
 * many of them a vehicle must have.
 */
function hasAttributes(c: Call, categoryId: number): boolean {
  const has = (id: string) => (attributes[categoryId] ?? []).includes(Number(id));
  const asked = (kind: string) => c.req.query(`vehicleAttributes[${kind}]`)?.split(',');
  const oneOf = [asked('ANY'), asked('ONE')].every((ids) => !ids || ids.some(has));
  return oneOf && (asked('ALL') ?? []).every(has);
}

/** The days that were asked for, by the station's own calendar, with the hours in which something is free. */
function daysOf(c: Call, station: Branch) {
  const { startDate, endDate, excludeBookingId } = c.req.query();
  const { tenant } = c.var;
  const now = tenant.clock.now();
  const first = wallClock(station, startDate ? timeAt(station, startDate) : now).startOf('day');
  const last = wallClock(station, endDate ? timeAt(station, endDate) : now + 14 * DAY);
  const days = [];
  for (let day = first; day <= last; day = day.plus({ days: 1 })) {
    const within = fromNow(tenant, { start: day.toMillis(), end: day.endOf('day').toMillis() + 1 });
    const free = Object.entries(fleetOf(station.id)).flatMap(([categoryId, count]) => {
      const taken = takenAt(tenant, station.id, Number(categoryId), numberOf(excludeBookingId) ?? undefined);
      return within.end > within.start ? freeStretches(taken, count, within) : [];
    });
    const windows = joined(free);
    const isWhole = windows.some(({ start, end }) => start <= within.start && end >= within.end);
    const clock = (time: number) =>
      time >= day.endOf('day').toMillis() ? '23:59' : wallClock(station, time).toFormat('HH:mm');
    days.push({
      date: day.toISODate(),
      availableState: !windows.length ? 'UNAVAILABLE' : isWhole ? 'AVAILABLE' : 'PARTIALLY_AVAILABLE',
      availableSlots: windows.map(({ start, end }) => ({ startTime: clock(start), endTime: clock(end) })),
    });
  }
  return days;
}

export const availability: Subsystem = {
  front(routes) {
    routes.post('/bookings/available-stations', async (c) => {
      const search = await bodyOf<Search>(c);
      const stations = search.stationId
        ? [findBranch(c.var.tenant, search.stationId)]
        : bookableStations(c.var.tenant).filter((station) => isInBox(station, search));
      return reply(
        c,
        stations.map((station) => offersAt(c.var.tenant, station, search)),
      );
    });

    routes.get('/bookings/available-stations', (c) => {
      const stations = bookableStations(c.var.tenant).filter((station) => isInBox(station, c.req.query()));
      return reply(
        c,
        stations.map((branch) => ({
          branch,
          availableCategories: categoriesAt(c, branch, false).filter(
            ({ categoryId, notAvailable }) => !notAvailable && hasAttributes(c, categoryId),
          ),
        })),
      );
    });

    // The vehicle can come back until somebody else has booked it.
    routes.post('/bookings/available-dropoff-time-slots', async (c) => {
      const form = await bodyOf<Search & { startStationId: number; bookingStartTime: string }>(c);
      const station = findBranch(c.var.tenant, form.startStationId);
      const { endStationId = station.id, excludeBookingId } = form;
      const begin = timeAt(station, form.bookingStartTime);
      const [slot] = form.timeSlots ?? [];
      const asked = slot
        ? { start: timeAt(station, slot.startTime), end: timeAt(station, slot.endTime) }
        : { start: begin, end: begin + 14 * DAY };
      const reached = Object.entries(fleetOf(station.id)).flatMap(([id, count]) => {
        const categoryId = Number(id);
        if (endStationId !== station.id && !takesBack(endStationId, categoryId)) return [];
        const taken = takenAt(c.var.tenant, station.id, categoryId, excludeBookingId);
        return freeStretches(taken, count, { start: begin, end: asked.end })
          .filter(({ start }) => start === begin)
          .map(({ end }) => ({ start: Math.max(begin, asked.start), end }));
      });
      return reply(c, joined(reached.filter(({ start, end }) => end > start)).map(tellSlot));
    });

    routes.get('/bookings/dropoff-stations', (c) => {
      const offered = Object.keys(fleetOf(Number(c.req.query('startStationId'))));
      const answer = bookableStations(c.var.tenant).map((station) => ({
        station,
        availableForDropoff: offered.some((id) => takesBack(station.id, Number(id))),
      }));
      return reply(c, answer);
    });

    routes.get('/bookings/cities', (c) => {
      const counts = new Map<string, number>();
      for (const { contactInfo } of bookableStations(c.var.tenant)) {
        const { city } = (contactInfo as { address: { city: string } }).address;
        counts.set(city, (counts.get(city) ?? 0) + 1);
      }
      return reply(
        c,
        [...counts].map(([city, stationCount]) => ({ city, stationCount })),
      );
    });

    routes.get('/bookings/bookable-categories', (c) => {
      const station = findBranch(c.var.tenant, c.req.query('branchId'));
      return reply(c, categoriesAt(c, station, false));
    });

    // Categories that this station lacks are offered at the others.
    routes.get('/bookings/available-categories', (c) => {
      const station = stationFor(c);
      const here = categoriesAt(c, station, false);
      const known = new Set(here.map(({ categoryId }) => categoryId));
      const others = bookableStations(c.var.tenant)
        .filter(({ id }) => id !== station.id)
        .flatMap((other) => categoriesAt(c, other, true))
        .filter(
          ({ categoryId, notAvailable }) => !notAvailable && !known.has(categoryId) && known.add(categoryId),
        );
      return reply(c, [...here, ...others]);
    });

    routes.get('/bookings/availability', (c) =>
      reply(c, daysOf(c, findBranch(c.var.tenant, c.req.query('branchId')))),
    );

    routes.get('/booking-price-calculator', (c) => {
      const station = findBranch(c.var.tenant, c.req.query('branchId'));
      const codes = (c.req.queries('additions') ?? []).flatMap((text) => text.split(',')).filter(Boolean);
      const categoryId = Number(c.req.query('vehicleCategoryId'));
      const price = bookingPrice(
        c.var.tenant,
        categoryId,
        windowOf(c, station),
        priceOfAdditions(c.var.tenant, codes),
      );
      return reply(c, { ...price, additions: additionsOf(c.var.tenant, codes) });
    });

    routes.get('/vehicle-attributes', (c) =>
      reply(c, [
        {
          id: 1,
          name: 'Gearbox',
          order: 1,
          selectionType: 'CHECKBOX',
          filterType: 'ONE',
          attributes: [
            { id: 11, name: 'Automatic' },
            { id: 12, name: 'Manual' },
          ],
        },
        {
          id: 2,
          name: 'Extras',
          order: 2,
          selectionType: 'SWITCH',
          filterType: 'ALL',
          attributes: [
            { id: 21, name: 'Tow bar' },
            { id: 22, name: 'Roof rack' },
          ],
        },
      ]),
    );
  },
};
