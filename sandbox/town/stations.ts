/*
 * Plays the docking stations: it works out from the vehicles and rides how many bikes, docks and
 * spots each has, and answers riders' questions with that. No count is stored, so a bike that
 * moves or a ride that reserves a spot changes the next answer by itself. What is stored for each
 * tenant are the racks, whose state and `strangers` the levers change. `countsOf` is the shared
 * basis for the riders' view, for the check before a reservation and for the text of the levers.
 */
import type { DockingStation, LngLat } from '../../src/foundation/records';
import type { CityPlace } from '../city';
import { notFound, numberOf, refuse, reply, replyPage, type Subsystem, type Told } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import { picture } from '../engine/pictures';
import { categoriesOf } from '../fleet/categories';
import { busyVehicles, DOCKABLE, DOCKING_STATIONS, findVehicle, vehiclesOf } from '../fleet/vehicles';
import { pricingOptionsOf } from '../money/prices';
import { isCurrent, ridesOf } from '../rides/rides';
import type { Tenant } from '../tenants/tenant';
import { EAST_AREA, MAIN_AREA } from './branches';
import { ground, kerbs, kilometersBetween } from './ground';
import { everyDay } from './hours';

interface Rack extends CityPlace {
  /** Number of docks; null where bikes only stand in the marked area beside the sign. */
  docks: number | null;
  /** Number of spots in the marked area, which riders can reserve; null where there is none. */
  spots: number | null;
  /** Whether the operator counts what stands in the marked area; some don't. */
  counts: boolean;
  branchId: number;
  /**
   * A closed station is still shown to riders with its state, whereas one that is `GONE` is left
   * out of the list and can't be found by its id.
   */
  state: 'OPEN' | 'TEMPORARILY_CLOSED' | 'CLOSED' | 'GONE';
  /** Spots taken by vehicles of others. */
  strangers: number;
}

/** The docking stations. The first nine are closed, full or otherwise odd on purpose. */
const racksOf = kept((_tenant: Tenant): Rack[] =>
  ground.stations.map((place, index) => ({
    ...place,
    id: DOCKING_STATIONS + place.id,
    docks: index % 6 === 2 || index === 6 ? null : 12,
    spots: index === 0 ? 3 : index === 6 ? 4 : index % 6 === 2 ? 20 : index % 3 === 1 ? null : 6,
    counts: index !== 8,
    branchId: index === 3 ? EAST_AREA : MAIN_AREA,
    state: index === 4 ? 'TEMPORARILY_CLOSED' : index === 5 ? 'CLOSED' : 'OPEN',
    strangers: index === 6 ? 4 : 0,
  })),
);

/**
 * What riders may see. The levers go through `racksOf` instead, so a station that was taken down
 * keeps its lever and can be opened again.
 */
const standing = (tenant: Tenant) => racksOf(tenant).filter(({ state }) => state !== 'GONE');

/** What is free at the station now, less the spots of riders who are on their way here. */
function countsOf(tenant: Tenant, { id, docks, spots, counts, strangers }: Rack) {
  const docked = vehiclesOf(tenant).filter(({ dockingStationId }) => dockingStationId === id);
  // Only current rides hold a spot, so the reservation lapses with the ride and needs no clearing
  // here.
  const reserved = ridesOf(tenant).filter(
    (ride) => isCurrent(ride) && ride.reservedReturnStationId === id,
  ).length;
  const freeDocks = Math.max(0, (docks ?? 0) - docked.length);
  // Bikes fill the docks first and the rest stand in the marked area. With 12 docks, 6 spots, 14
  // bikes, no strangers and 1 reservation, no dock is free, 2 bikes stand beside and 6 - 2 - 0 - 1
  // = 3 spots are left. Without docks all the bikes stand in the area.
  const beside = Math.max(0, docked.length - (docks ?? 0));
  const freeSpots = Math.max(0, (spots ?? 0) - beside - strangers - reserved);
  // Null says that nobody counts, which is not the same as 0: `checkSpot` refuses at 0 and lets
  // null pass.
  return { docked, reserved, freeDocks, freeSpots: counts ? freeSpots : null };
}

/**
 * Builds the riders' view of a rack. Remainders of the id vary the texts, opening times and
 * pictures, so that they stay the same from call to call: an id that divides by 4 has no picture,
 * one with a remainder of 3 has all three.
 */
function tell(tenant: Tenant, rack: Rack): Told<DockingStation> {
  const { id, name, address, position, docks, spots, state, branchId } = rack;
  const { docked, reserved, freeDocks, freeSpots } = countsOf(tenant, rack);
  // Busy bikes are not offered, yet they still take up their dock, which is why the free docks are
  // counted from `docked` and the offers from this list.
  const vehicles = docked.filter((vehicle) => !busyVehicles(tenant).has(vehicle.id));
  const categoryIds = new Set(vehicles.map(({ categoryId }) => categoryId));
  return {
    id,
    name,
    state,
    branchId,
    description:
      id % 5 === 1
        ? 'Push the vehicle in until the light turns green. No dock free? Leave it in the marked area beside the racks, at least a metre from the kerb, and end your ride there. Please keep the way to the tram stop and the ramp of the library free: people with prams and wheelchairs pass here all day long.'
        : 'Push the vehicle in until the light turns green.',
    info: {
      address,
      position,
      openingInformation: { openingTimeEntries: id % 7 ? everyDay(['06:00:00', '23:00:00']) : [] },
    },
    availability: {
      totalAvailableVehiclesCount: vehicles.length,
      totalAvailableParkingCount: freeSpots === null ? null : freeDocks + freeSpots,
      ...(docks === null ? {} : { slotsAvailability: { free: freeDocks } }),
      ...(spots === null
        ? {}
        : {
            parkingAreaAvailability: {
              capacity: spots,
              reservedParkingCount: reserved,
              ...(freeSpots === null ? {} : { availableParkingCount: freeSpots }),
            },
          }),
    },
    appIcons: { vehicle: 'bike', parking: 'parking' },
    connectedVehicleExternalIds: vehicles.map((vehicle) => String(vehicle.id)),
    availableVehicles: vehicles.map((vehicle) => ({ ...vehicle, soc: vehicle.stateOfCharge })),
    availableCategories: categoriesOf(tenant)
      .filter((category) => categoryIds.has(category.id))
      .map(({ id: categoryId, name: title, sharedProperties }) => {
        // The first bike of the category stands for the others, and its first pricing option is
        // shown as the price of the whole category.
        const sample = vehicles.find((vehicle) => vehicle.categoryId === categoryId);
        const defaultPricingOption = sample && pricingOptionsOf(tenant, sample)[0];
        return { id: categoryId, name: title, imageUrl: sharedProperties?.imageUrl, defaultPricingOption };
      }),
    images: ['station-square', 'station-harbour', 'station-park']
      .slice(0, id % 4)
      .map((view) => ({ url: picture(`places/${view}`) })),
  };
}

/**
 * The id may come as text from the path, hence the conversion. A station that was taken down is
 * not found, like one that never was.
 */
const findRack = (tenant: Tenant, id: unknown): Rack =>
  standing(tenant).find((one) => one.id === Number(id)) ?? notFound('This station');

/** Refuses the reservation of a spot, unless the station has a marked area, is open and has one left. */
export function checkSpot(tenant: Tenant, id: number) {
  const rack = findRack(tenant, id);
  // Tested before the free spots, so a station that is both closed and full answers PS102.
  // `refuse` has to throw, as nothing here returns after it.
  if (rack.state !== 'OPEN' || rack.spots === null) {
    refuse(409, 'PS102', "You can't reserve a spot at this station.");
  }
  if (countsOf(tenant, rack).freeSpots === 0) {
    refuse(409, 'PS101', 'This station is full. Please choose another one.');
  }
}

/**
 * The bikes that a lever may move: only those of the dockable category, and none that is busy, so
 * no rider loses a vehicle.
 */
const canMove = (tenant: Tenant) =>
  vehiclesOf(tenant).filter(({ id, categoryId }) => categoryId === DOCKABLE && !busyVehicles(tenant).has(id));

function lever(tenant: Tenant, rack: Rack): Lever {
  const { docked, reserved, freeDocks, freeSpots } = countsOf(tenant, rack);
  const bikes = docked.filter(({ id }) => !busyVehicles(tenant).has(id));
  // Gives back a function and changes nothing yet; the rack changes only when the move is pulled.
  const change = (changes: Partial<Rack>) => () => void Object.assign(rack, changes);
  const places = [
    `bikes: ${bikes.length}`,
    rack.docks === null ? '' : `${freeDocks} docks free`,
    rack.spots === null ? '' : `${freeSpots ?? 'any number of'} of ${rack.spots} spots free`,
    reserved ? `${reserved} reserved` : '',
  ];
  return {
    name: rack.name,
    now: [rack.state, ...places].filter(Boolean).join(' · '),
    moves: {
      'A bike arrives': () => {
        // Takes a bike from the street or from another station, whichever comes first in the
        // fleet. There is no limit here: at a full station the bike simply counts as standing
        // beside the docks.
        const bike = canMove(tenant).find(({ dockingStationId }) => dockingStationId !== rack.id);
        if (bike) Object.assign(bike, { dockingStationId: rack.id, position: rack.position });
      },
      'A bike leaves': () => {
        const [bike] = bikes;
        if (!bike) return;
        // The id picks the kerb, so the same bike goes to the same place each time: bike 4005 gets
        // the one with index 5.
        const spot = kerbs(2000)[bike.id % 2000];
        // Both fields change together, because the station counts by `dockingStationId` while the
        // bike's place is its `position`.
        Object.assign(bike, { dockingStationId: null, position: spot?.position });
      },
      ...(rack.spots === null
        ? {}
        : {
            'Others take all spots': change({ strangers: rack.spots }),
            'Others leave': change({ strangers: 0 }),
          }),
      Open: change({ state: 'OPEN' }),
      Close: change({ state: 'CLOSED' }),
      'Take it down': change({ state: 'GONE' }),
    },
  };
}

export const stations: Subsystem = {
  front(routes) {
    routes.get('/physical-stations', (c) => {
      const { searchText = '', lat, lng, page } = c.req.query();
      const all = standing(c.var.tenant).map((rack) => tell(c.var.tenant, rack));
      // Without a page the whole list goes out as it is, and the search text and the place have no
      // effect.
      if (page === undefined) return reply(c, all);
      const [latitude, longitude] = [numberOf(lat), numberOf(lng)];
      // Longitude comes first in a position. The test is against null and not for truth, because 0
      // is a valid coordinate.
      const here: LngLat | null = latitude !== null && longitude !== null ? [longitude, latitude] : null;
      const found = all
        .filter(({ name, info }) =>
          `${name} ${info?.address}`.toLowerCase().includes(searchText.toLowerCase()),
        )
        .map((station) => {
          const place = station.info?.position?.coordinates;
          return here && place
            ? { ...station, distanceFromLocation: kilometersBetween(here, place) }
            : station;
        });
      // Sorted before the pages are cut, so the first twenty are the nearest of all the stations
      // found.
      if (here)
        found.sort((one, other) => Number(one.distanceFromLocation) - Number(other.distanceFromLocation));
      return replyPage(c, found, 20);
    });

    routes.get('/physical-stations/:id', (c) =>
      reply(c, tell(c.var.tenant, findRack(c.var.tenant, c.req.param('id')))),
    );

    routes.get('/physical-stations/vehicles/:id', (c) => {
      const vehicle = findVehicle(c.var.tenant, Number(c.req.param('id')));
      return reply(c, { vehicleId: vehicle.id, homeStationId: vehicle.dockingStationId ?? null });
    });
  },
  levers: (tenant) => ({ 'Docking stations': racksOf(tenant).map((rack) => lever(tenant, rack)) }),
};
