import type { DockingStation, LngLat } from '../../src/foundation/records';
import type { CityPlace } from '../city';
import { notFound, numberOf, reply, replyPage, type Subsystem } from '../engine/http';
import { picture } from '../engine/pictures';
import { categoriesOf } from '../fleet/categories';
import { busyVehicles, DOCKING_STATIONS, findVehicle, vehiclesOf } from '../fleet/vehicles';
import { pricingOptionsOf } from '../money/prices';
import { ridesOf } from '../rides/rides';
import type { Tenant } from '../tenants/tenant';
import { ground, kilometersBetween } from './ground';

const days = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

interface Rack extends CityPlace {
  /** Null where bikes may also stand beside the rack. */
  slots: number | null;
  state: string;
  branchId: number;
}

/** The first five are closed, full or otherwise odd on purpose. */
const racks = ground.stations.map(
  (place, index): Rack => ({
    ...place,
    id: DOCKING_STATIONS + place.id,
    slots: index % 6 === 2 ? null : 12,
    state: index === 4 ? 'TEMPORARILY_CLOSED' : index === 5 ? 'CLOSED' : 'OPEN',
    branchId: index === 3 ? 3 : 2,
  }),
);

const hours = days.flatMap((day) => [
  { day, time: '06:00:00', state: 'OPEN', slotNumber: 1 },
  { day, time: '23:00:00', state: 'CLOSE', slotNumber: 1 },
]);

/** What stands there now, and what riders on their way have reserved. */
function tell(tenant: Tenant, { id, name, address, position, slots, state, branchId }: Rack): DockingStation {
  const docked = vehiclesOf(tenant).filter(({ dockingStationId }) => dockingStationId === id);
  const vehicles = docked.filter((vehicle) => !busyVehicles(tenant).has(vehicle.id));
  const reserved = ridesOf(tenant).filter(
    (ride) => ride.state === 'ACTIVE' && ride.reservedReturnStationId === id,
  );
  const free = slots === null ? null : Math.max(0, slots - docked.length - reserved.length);
  const categoryIds = new Set(vehicles.map(({ categoryId }) => categoryId));
  return {
    id,
    name,
    state,
    branchId,
    description: 'Push the vehicle in until the light turns green.',
    info: { address, position, openingInformation: { openingTimeEntries: id % 7 ? hours : [] } },
    availability: {
      totalAvailableVehiclesCount: vehicles.length,
      totalAvailableParkingCount: free,
      slotsAvailability: { free: free ?? 0 },
      ...(slots === null
        ? {
            parkingAreaAvailability: {
              capacity: 20,
              reservedParkingCount: reserved.length,
              // Some operators don't count.
              ...(id % 4 ? { availableParkingCount: 20 - reserved.length } : {}),
            },
          }
        : {}),
    },
    appIcons: { vehicle: 'bike', parking: 'parking' },
    connectedVehicleExternalIds: vehicles.map((vehicle) => String(vehicle.id)),
    availableVehicles: vehicles.map(({ id: vehicleId, categoryId, stateOfCharge, remainingKilometers }) => ({
      id: vehicleId,
      categoryId,
      soc: stateOfCharge,
      remainingKilometers,
    })),
    availableCategories: categoriesOf(tenant)
      .filter((category) => categoryIds.has(category.id))
      .map(({ id: categoryId, name: title, sharedProperties }) => {
        const sample = vehicles.find((vehicle) => vehicle.categoryId === categoryId);
        const defaultPricingOption = sample && pricingOptionsOf(tenant, sample)[0];
        return { id: categoryId, name: title, imageUrl: sharedProperties?.imageUrl, defaultPricingOption };
      }),
    images: ['bike', 'cargo', 'moped'].slice(0, id % 4).map((view) => ({ url: picture(`vehicles/${view}`) })),
  };
}

const dockingStationsOf = (tenant: Tenant) => racks.map((rack) => tell(tenant, rack));

export function findDockingStation(tenant: Tenant, id: unknown): DockingStation {
  const rack = racks.find((one) => one.id === Number(id));
  return rack ? tell(tenant, rack) : notFound('This station');
}

export const stations: Subsystem = {
  front(routes) {
    routes.get('/physical-stations', (c) => {
      const { searchText = '', lat, lng, page } = c.req.query();
      const all = dockingStationsOf(c.var.tenant);
      if (page === undefined) return reply(c, all);
      const [latitude, longitude] = [numberOf(lat), numberOf(lng)];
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
      if (here)
        found.sort((one, other) => Number(one.distanceFromLocation) - Number(other.distanceFromLocation));
      return replyPage(c, found, 20);
    });

    routes.get('/physical-stations/vehicles/:id', (c) => {
      const vehicle = findVehicle(c.var.tenant, Number(c.req.param('id')));
      return reply(c, { vehicleId: vehicle.id, homeStationId: vehicle.dockingStationId ?? null });
    });

    routes.get('/physical-stations/:id', (c) =>
      reply(c, findDockingStation(c.var.tenant, c.req.param('id'))),
    );
  },
};
