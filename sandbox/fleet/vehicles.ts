/*
 * Makes a tenant's fleet when first asked for, then answers searches and lookups from that one
 * array. The array is changed in place, never replaced, because `kept` goes on handing out the
 * same one. Other files compare vehicles by identity and keep damages by the object, so pass on
 * the fleet's own objects and copy only for an answer. Which vehicles are taken stands in a
 * separate set of ids: a search leaves those out, while a lookup by id or code still finds them.
 */
import type { GeoMultiPolygon, GeoPoint, Vehicle } from '../../src/foundation/records';
import { type Call, notFound, numberOf, reply, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Tenant } from '../tenants/tenant';
import { branchesOf, EAST_AREA, MAIN_AREA } from '../town/branches';
import { dice, ground, isInside, kerbs, kilometersBetween, streetAt } from '../town/ground';
import { drawCategory } from './categories';

const KM_PER_MILE = 1.609344;

/**
 * Names by category id; the vehicle's number picks one of them in turn.
 */
const models: Record<number, string[]> = {
  1: ['Wren', 'Swift'],
  2: ['Heron', 'Kestrel'],
  3: ['Osprey'],
  4: ['Finch', 'Linnet'],
  5: ['Robin', 'Thrush'],
  6: ['Pelican'],
  7: ['Plover'],
  8: ['Stork'],
  9: ['Martin'],
};

/**
 * Everything follows from the number and the position. Number 7, if drawn as a kick-scooter, gets
 * id 10007, code "1007" and the name "Swift 1007", since 7 % 2 is 1.
 */
function makeVehicle(tenant: Tenant, number: number, position: GeoPoint): Vehicle {
  // The draws come in a fixed order, category first and charge second; another draw before or
  // between them would change the vehicles.
  const random = dice(number * 7919);
  const categoryId = drawCategory(random);
  const village = branchesOf(tenant).find(({ id }) => id === EAST_AREA);
  const model = models[categoryId] ?? ['Wren'];
  const code = String(1000 + number);
  // A draw of 0 gives 5 percent and one just below 1 gives 100.
  const stateOfCharge = 5 + Math.floor(random() * 96);
  const vehicle: Vehicle = {
    id: 10_000 + number,
    code,
    name: `${model[number % model.length]} ${code}`,
    licensePlate: `F ${code} R`,
    categoryId,
    branchId: isInside(position.coordinates, village?.businessArea as GeoMultiPolygon)
      ? EAST_AREA
      : MAIN_AREA,
    position,
    stateOfCharge,
    remainingKilometers: Math.round(stateOfCharge * 0.6),
    benefits: [],
  };
  if (number % 23 === 0) vehicle.benefits = ['DISCOUNTED'];
  // Comes after the discount and replaces it: number 713, which divides by both 23 and 31, is only
  // rewarded.
  if (number % 31 === 0) Object.assign(vehicle, { benefits: ['REWARDED'], rewardStationIds: [1, 2] });
  if (number % 17 === 0) vehicle.parkingReport = { note: 'Behind the kiosk, next to the blue bench.' };
  // The app has to bear a vehicle whose category it doesn't know.
  if (number === 99) vehicle.categoryId = 99;
  return vehicle;
}

/**
 * `count` is the size of the whole fleet, not how many to add. From 40 to 50 it asks for 50 kerbs,
 * skips the first 40 and makes numbers 41 to 50, so numbers go on without a gap.
 */
const makeVehicles = (tenant: Tenant, from: number, count: number) =>
  kerbs(count)
    .slice(from, count)
    .map(({ position }, index) => makeVehicle(tenant, from + index + 1, position));

/** Puts city bikes at the racks: nine at the first, ten at the second, one here and there. */
function dock(fleet: Vehicle[]): Vehicle[] {
  // `DOCKABLE` is declared further down, which works because the fleet is made only on request,
  // after the file has loaded.
  const bikes = fleet.filter(({ categoryId }) => categoryId === DOCKABLE);
  // One entry for each bike to be placed, so a station stands in the list as often as it gets
  // bikes. From the third station on, `index % 2` gives 0, 1, 0, 1.
  const racks = ground.stations.flatMap((station, index) =>
    Array.from({ length: [9, 10][index] ?? index % 2 }, () => station),
  );
  // With fewer bikes than entries, the later racks stay empty; bikes left over stay at their
  // kerbs.
  racks.forEach(({ id, position }, index) => {
    const bike = bikes[index];
    if (bike) Object.assign(bike, { position, dockingStationId: DOCKING_STATIONS + id });
  });
  return fleet;
}

/** The only category that fits the racks. */
export const DOCKABLE = 4;
/** The first id of a docking station; they are numbered in the order of the town's racks. */
export const DOCKING_STATIONS = 700;

/** The fleet; `setVehicleCount` changes its size while the operator runs. */
export const vehiclesOf = kept((tenant: Tenant): Vehicle[] =>
  dock(makeVehicles(tenant, 0, tenant.vehicleCount)),
);

/**
 * Added bikes stay at their kerbs, since only the first fleet is docked. Shrinking drops the
 * highest numbers, and growing again makes new objects for them. `count` must be a whole number of
 * at least 0, or setting the length throws.
 */
export function setVehicleCount(tenant: Tenant, count: number) {
  const fleet = vehiclesOf(tenant);
  if (count > fleet.length) fleet.push(...makeVehicles(tenant, fleet.length, count));
  else fleet.length = count;
  tenant.vehicleCount = count;
}

/** Ids of the vehicles that are held or rented; whoever lends vehicles keeps this up to date. */
export const busyVehicles = kept((_tenant: Tenant) => new Set<number>());

/**
 * An id that isn't a number arrives as NaN, equals no id and so ends in `notFound`.
 */
export const findVehicle = (tenant: Tenant, id: number): Vehicle =>
  vehiclesOf(tenant).find((vehicle) => vehicle.id === id) ?? notFound('This vehicle');

export const findVehicleByCode = (tenant: Tenant, code: string): Vehicle =>
  vehiclesOf(tenant).find((vehicle) => vehicle.code === code) ?? notFound('This vehicle');

/** The vehicle with all that its sheet shows, beyond what the map needs of each. */
export const detailsOf = (tenant: Tenant, vehicle: Vehicle): Vehicle => ({
  ...vehicle,
  currency: tenant.currency,
  address: streetAt(vehicle.position.coordinates),
  pricing: vehicle.benefits?.includes('DISCOUNTED')
    ? { discount: { discountPercentage: 0.2, discountValue: 0 } }
    : {},
});

/**
 * Applies only the filters that the query names. The radius comes in miles and distances in
 * kilometres: 2 miles reach about 3.2 km.
 */
function around(c: Call): Vehicle[] {
  const { lat, lng, rad, minStateOfCharge, maxStateOfCharge, excludeStationedVehicles } = c.req.query();
  const [latitude, longitude, miles] = [numberOf(lat), numberOf(lng), numberOf(rad)];
  const categoryIds = c.req.queries('categoryId')?.map(Number);
  const least = numberOf(minStateOfCharge) ?? 0;
  const most = numberOf(maxStateOfCharge) ?? 100;
  const busy = busyVehicles(c.var.tenant);
  return vehiclesOf(c.var.tenant).filter((vehicle) => {
    const { id, categoryId, position, stateOfCharge = 100 } = vehicle;
    // A vehicle without a known charge counts as full.
    if (busy.has(id) || stateOfCharge < least || stateOfCharge > most) return false;
    if (categoryIds && !categoryIds.includes(categoryId)) return false;
    if (excludeStationedVehicles === 'true' && vehicle.dockingStationId) return false;
    // Without a complete circle the place doesn't matter.
    if (latitude === null || longitude === null || miles === null) return true;
    // Coordinates put longitude first, unlike the usual way of saying them.
    return kilometersBetween([longitude, latitude], position.coordinates) <= miles * KM_PER_MILE;
  });
}

export const vehicles: Subsystem = {
  front(routes) {
    routes.get('/vehicles', (c) => reply(c, around(c)));

    routes.get('/vehicles/code/:code', (c) => {
      const vehicle = findVehicleByCode(c.var.tenant, c.req.param('code'));
      return reply(c, detailsOf(c.var.tenant, vehicle));
    });

    // This pattern also fits "/vehicles/categories", so that route has to be registered earlier,
    // the order that `inOrder` gives.
    routes.get('/vehicles/:id', (c) => {
      const vehicle = findVehicle(c.var.tenant, Number(c.req.param('id')));
      return reply(c, detailsOf(c.var.tenant, vehicle));
    });
  },
};
