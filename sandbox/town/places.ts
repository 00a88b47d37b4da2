import type { LngLat, OCPIStation, PointOfInterest } from '../../src/foundation/records';
import { type Call, notFound, numberOf, reply, type Subsystem } from '../engine/http';
import { picture } from '../engine/pictures';
import { center, ground, kilometersBetween } from './ground';

const everyDay = (opens: string, closes: string) => ({
  openingTimeEntries: ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'].flatMap(
    (day) => [
      { day, time: opens, state: 'OPEN' },
      { day, time: closes, state: 'CLOSE' },
    ],
  ),
});

const categories = [
  { id: 1, name: 'Cafés', images: {}, useCustomIcon: false, sizeFactor: 1, displayOnRental: true },
  { id: 2, name: 'Repair', images: {}, useCustomIcon: false, sizeFactor: 1, displayOnRental: false },
  { id: 3, name: 'Sights', images: {}, useCustomIcon: false, sizeFactor: 1, displayOnRental: false },
];

const descriptions: Record<number, string> = {
  1: 'Riders get their first coffee for half the price.',
  2: 'Flat tyre after midnight? Come in.',
  3: 'Worth a stop.',
};
const hours: Record<number, [opens: string, closes: string]> = {
  1: ['08:00:00', '18:00:00'],
  2: ['22:00:00', '02:00:00'],
  3: ['10:00:00', '17:00:00'],
};

const pointsOfInterest = ground.places.map(({ icon, ...place }): PointOfInterest => {
  const category = icon === 'cafe' ? 1 : icon === 'repair' ? 2 : 3;
  return {
    ...place,
    category: { id: category },
    images: {
      ...(category === 3 ? {} : { icon: { name: icon } }),
      detailsImage1: { url: picture('vehicles/bike') },
      detailsImage2: { url: picture('vehicles/moped') },
    },
    description: descriptions[category],
    phoneNumber: '+431234568',
    url: 'operator:/pages/faq',
    openingInformation: everyDay(...(hours[category] ?? ['00:00:00', '23:59:00'])),
  };
});

const connector = { typePretty: 'Type 2', power: 22, ocpiType: 'IEC_62196_T2' };
const statuses = ['AVAILABLE', 'CHARGING', 'AVAILABLE', 'OUTOFORDER'];

const chargers = ground.chargers.map(({ ports: count, ...place }, index): OCPIStation => {
  // One was taken down and one has a port that lost its plugs: the app has to bear both.
  const total = index === 7 ? 0 : count;
  const ports = Array.from({ length: total }, (_, number) => {
    const status = statuses[(number + index) % statuses.length];
    return { status, connectors: status === 'OUTOFORDER' ? [] : [connector] };
  });
  return {
    ...place,
    phoneNumber: '+431234569',
    openingInformation: everyDay('00:00:00', '23:59:00'),
    availablePortCount: ports.filter(({ status }) => status === 'AVAILABLE').length,
    totalPortCount: total,
    ports,
  };
});

/** `rad` is in metres here. */
function near<Place extends { position?: { coordinates: LngLat } }>(c: Call, all: Place[]): Place[] {
  const { lat, lng, rad, size } = c.req.query();
  const here: LngLat = [numberOf(lng) ?? center[0], numberOf(lat) ?? center[1]];
  const kilometers = (numberOf(rad) ?? Number.POSITIVE_INFINITY) / 1000;
  return all
    .filter(({ position }) => position && kilometersBetween(here, position.coordinates) <= kilometers)
    .slice(0, numberOf(size) ?? 100);
}

const byId = <Place extends { id: number | string }>(all: Place[], id: string): Place =>
  all.find((place) => String(place.id) === id) ?? notFound('This place');

/** Cafés, workshops and chargers around town. */
export const places: Subsystem = {
  core(routes) {
    routes.get('/smart-stations/categories', (c) => reply(c, categories));
    routes.get('/smart-stations/pois', (c) => reply(c, near(c, pointsOfInterest)));
    routes.get('/smart-stations/pois/:id', (c) => reply(c, byId(pointsOfInterest, c.req.param('id'))));
    routes.get('/smart-stations/stations', (c) =>
      reply(
        c,
        near(c, chargers).map(({ ports: _ports, ...station }) => station),
      ),
    );
    routes.get('/smart-stations/stations/:id', (c) => reply(c, byId(chargers, c.req.param('id'))));
  },
};
