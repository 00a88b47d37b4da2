/*
 * Answers the core routes for points of interest and chargers from lists that are built once, when
 * the module loads, and shared by all tenants. Lists go through near, which filters by distance
 * and limits the count, and single places through byId. The handlers only read the lists.
 */
import type { LngLat, OCPIStation, PointOfInterest } from '../src/foundation/records';
import { at, center, kilometersBetween, point } from './ground';
import { type Call, notFound, numberOf, reply, type Subsystem } from './http';

/**
 * Gives 14 entries, an OPEN and a CLOSE for each day. With 22:00 to 02:00 each CLOSE comes before
 * the same day's OPEN, so it ends the night that began the day before.
 */
const everyDay = (opens: string, closes: string) => ({
  openingTimeEntries: ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'].flatMap(
    (day) => [
      { day, time: opens, state: 'OPEN' },
      { day, time: closes, state: 'CLOSE' },
    ],
  ),
});

/**
 * Points of interest refer to these by id.
 */
const categories = [
  { id: 1, name: 'Cafés', images: {}, useCustomIcon: false, sizeFactor: 1, displayOnRental: true },
  { id: 2, name: 'Repair', images: {}, useCustomIcon: false, sizeFactor: 1, displayOnRental: false },
];

const pointsOfInterest: PointOfInterest[] = [
  {
    id: 1,
    name: 'Café Wheelhouse',
    position: point(at(0.7, 0.4)),
    category: { id: 1 },
    images: {},
    address: 'Mill Lane 3, Fernwick',
    description: 'Riders get their first coffee for half the price.',
    phoneNumber: '+431234568',
    url: 'operator:/pages/faq',
    openingInformation: everyDay('08:00:00', '18:00:00'),
  },
  {
    id: 2,
    name: 'Night Workshop',
    position: point(at(-1.1, -0.8)),
    category: { id: 2 },
    images: {},
    address: 'Forge Lane 21, Fernwick',
    description: 'Flat tyre after midnight? Come in.',
    openingInformation: everyDay('22:00:00', '02:00:00'),
  },
];

const connector = { typePretty: 'Type 2', power: 22, ocpiType: 'IEC_62196_T2' };
/**
 * Called without connectors, as for the port that is out of order, it gives an empty list.
 */
const port = (status: string, ...connectors: (typeof connector)[]) => ({ status, connectors });

/**
 * The counts are derived from the ports, so they can't disagree: Market Hall has 1 available of 3,
 * Old Depot 0 of 0.
 */
const chargers = [
  { id: 1, name: 'Harbour Garage', place: at(1.3, 0.8), ports: [port('AVAILABLE', connector)] },
  {
    id: 2,
    name: 'Market Hall Car Park',
    place: at(0.4, -0.7),
    ports: [port('AVAILABLE', connector), port('CHARGING', connector), port('OUTOFORDER')],
  },
  { id: 3, name: 'Old Depot', place: at(-2, 1.4), ports: [] },
].map(
  ({ place, ports, ...rest }): OCPIStation => ({
    ...rest,
    position: point(place),
    address: `${rest.name}, Fernwick`,
    phoneNumber: '+431234569',
    openingInformation: everyDay('00:00:00', '23:59:00'),
    availablePortCount: ports.filter(({ status }) => status === 'AVAILABLE').length,
    totalPortCount: ports.length,
    ports,
  }),
);

/** `rad` is in metres here. */
function near<Place extends { position?: { coordinates: LngLat } }>(c: Call, all: Place[]): Place[] {
  const { lat, lng, rad, size } = c.req.query();
  // Latitude and longitude fall back to the town's centre separately.
  const here: LngLat = [numberOf(lng) ?? center[0], numberOf(lat) ?? center[1]];
  // A rad of 1500 becomes 1.5 kilometres; without one, distance rules nothing out.
  const kilometers = (numberOf(rad) ?? Number.POSITIVE_INFINITY) / 1000;
  return all
    .filter(({ position }) => position && kilometersBetween(here, position.coordinates) <= kilometers)
    .slice(0, numberOf(size) ?? 100);
}

/**
 * Ids are compared as text because the one from the address is a string.
 */
const byId = <Place extends { id: number | string }>(all: Place[], id: string): Place =>
  all.find((place) => String(place.id) === id) ?? notFound('This place');

/** Cafés, workshops and chargers around town. */
export const places: Subsystem = {
  core(routes) {
    routes.get('/smart-stations/categories', (c) => reply(c, categories));
    routes.get('/smart-stations/pois', (c) => reply(c, near(c, pointsOfInterest)));
    routes.get('/smart-stations/pois/:id', (c) => reply(c, byId(pointsOfInterest, c.req.param('id'))));
    // The list leaves out the ports and keeps their counts; the route for a single station sends
    // the ports too.
    routes.get('/smart-stations/stations', (c) =>
      reply(
        c,
        near(c, chargers).map(({ ports: _ports, ...station }) => station),
      ),
    );
    routes.get('/smart-stations/stations/:id', (c) => reply(c, byId(chargers, c.req.param('id'))));
  },
};
