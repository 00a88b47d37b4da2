/*
 * Makes up docking stations from the town's places and serves them to the app as a list, as
 * searchable pages or one by one. The stations are built per tenant through `kept`, and the routes
 * only read them.
 */
import type { DockingStation, LngLat } from '../src/foundation/records';
import type { CityPlace } from './city';
import { dice, ground, kilometersBetween } from './ground';
import { notFound, numberOf, reply, replyPage, type Subsystem } from './http';
import { kept } from './kept';
import type { Tenant } from './tenant';

const days = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

/**
 * The index in the town's list decides the special cases, so reordering that list moves them to
 * other stations.
 */
function makeStation({ id, name, address, position }: CityPlace, index: number): DockingStation {
  const random = dice(4000 + index);
  // Nine and ten vehicles side by side, unlimited parking, one closed and one of another area are
  // all there on purpose.
  const vehicles = index === 0 ? 9 : index === 1 ? 10 : Math.floor(random() * 7);
  // Null stands for unlimited parking and falls on indexes 2, 8, 14 and so on; the free slots are
  // then told as 0. Elsewhere it is 0 to 7.
  const parking = index % 6 === 2 ? null : Math.floor(random() * 8);
  return {
    id: 700 + id,
    name,
    state: index === 4 ? 'TEMPORARILY_CLOSED' : index === 5 ? 'CLOSED' : 'OPEN',
    branchId: index === 3 ? 3 : 2,
    description: 'Push the vehicle in until the light turns green.',
    info: {
      address,
      position,
      openingInformation: {
        openingTimeEntries:
          index % 7 === 6
            ? []
            : days.flatMap((day) => [
                { day, time: '06:00:00', state: 'OPEN', slotNumber: 1 },
                { day, time: '23:00:00', state: 'CLOSE', slotNumber: 1 },
              ]),
      },
    },
    availability: {
      totalAvailableVehiclesCount: vehicles,
      totalAvailableParkingCount: parking,
      slotsAvailability: { free: parking ?? 0 },
      ...(index % 4 === 0
        ? { parkingAreaAvailability: { capacity: 10, availableParkingCount: 3, reservedParkingCount: 2 } }
        : {}),
    },
    appIcons: { vehicle: 'bike', parking: 'parking' },
    connectedVehicleExternalIds: [],
    images: [],
  };
}

export const dockingStationsOf = kept((_tenant: Tenant) => ground.stations.map(makeStation));

export const findDockingStation = (tenant: Tenant, id: unknown) =>
  dockingStationsOf(tenant).find((station) => station.id === Number(id)) ?? notFound('This station');

export const stations: Subsystem = {
  front(routes) {
    routes.get('/physical-stations', (c) => {
      const { searchText = '', lat, lng, page } = c.req.query();
      const all = dockingStationsOf(c.var.tenant);
      // Without a page the caller gets the whole list, and search text and position are ignored.
      if (page === undefined) return reply(c, all);
      const [latitude, longitude] = [numberOf(lat), numberOf(lng)];
      // Both numbers are needed, and they swap places: the query has latitude first, `LngLat`
      // longitude first.
      const here: LngLat | null = latitude !== null && longitude !== null ? [longitude, latitude] : null;
      // Filtering makes a new list and the distance goes into copies, so the sort below leaves the
      // kept stations in their order.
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
      // The first station is home to whichever vehicle is asked for; the id is only handed back.
      const [home] = dockingStationsOf(c.var.tenant);
      return reply(c, { vehicleId: Number(c.req.param('id')), homeStationId: home?.id });
    });

    routes.get('/physical-stations/:id', (c) =>
      reply(c, findDockingStation(c.var.tenant, c.req.param('id'))),
    );
  },
};
