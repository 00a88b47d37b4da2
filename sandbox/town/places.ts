import { DateTime } from 'luxon';
import type { PointOfInterest } from '../../src/foundation/records';
import type { CityPlace } from '../city';
import { reply, type Subsystem, type Told } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import { picture } from '../engine/pictures';
import type { Tenant } from '../tenants/tenant';
import { ground } from './ground';
import { everyDay, onDays, type TimeEntry, weekdays } from './hours';
import { byId, near } from './nearness';

interface Kind {
  id: number;
  name: string;
  /**
   * Part of the names of its texts: the operator's texts name and describe the place under "Poi.<key>.…", in
   * the rider's language.
   */
  key: string;
  hours: TimeEntry[];
  photos: string[];
}

const cafes: Kind = {
  id: 1,
  name: 'Cafés',
  key: 'cafe',
  hours: everyDay(['08:00:00', '12:00:00'], ['13:00:00', '18:00:00']),
  photos: ['cafe', 'cafe-terrace'],
};
const repair: Kind = {
  id: 2,
  name: 'Repair',
  key: 'repair',
  hours: everyDay(['22:00:00', '02:00:00']),
  photos: ['workshop'],
};
const sights: Kind = {
  id: 3,
  name: 'Sights',
  key: 'sight',
  hours: onDays(weekdays.slice(1), ['10:00:00', '17:00:00']),
  photos: ['castle', 'station-harbour', 'station-park'],
};
const kinds = [cafes, repair, sights];

const categories = kinds.map(({ id, name, key, photos: [photo] }) => ({
  id,
  name,
  images: { detailsImage: { url: picture(`places/${photo}`) } },
  defaultTranslationKeys: { name: `Poi.${key}.name`, description: `Poi.${key}.description` },
  useCustomIcon: false,
  sizeFactor: 1,
  displayOnRental: id === cafes.id,
}));

interface Place extends CityPlace {
  icon: string;
  kind: Kind;
  hours: 'usual' | 'always' | 'not today';
  isOnMap: boolean;
}

const neverClosed = new Set(['hospital', 'ferry', 'lighthouse']);

const placesOf = kept((_tenant: Tenant): Place[] =>
  ground.places.map((place) => ({
    ...place,
    kind: place.icon === 'cafe' ? cafes : place.icon === 'repair' ? repair : sights,
    hours: neverClosed.has(place.icon) ? 'always' : 'usual',
    isOnMap: true,
  })),
);

function hoursOf(tenant: Tenant, { hours, kind }: Place): TimeEntry[] {
  if (hours === 'always') return everyDay();
  if (hours === 'usual') return kind.hours;
  // The place is closed today: the hours leave out this weekday, and none of them run past midnight.
  const today = DateTime.fromMillis(tenant.clock.now(), { zone: 'Europe/Vienna' }).weekday - 1;
  return onDays(
    weekdays.filter((_, day) => day !== today),
    ['10:00:00', '17:00:00'],
  );
}

const tell = (tenant: Tenant, place: Place): Told<PointOfInterest> => {
  const { id, name, address, position, icon, kind } = place;
  const photos = kind.photos.map((photo, index) => [
    `detailsImage${index + 1}`,
    { url: picture(`places/${photo}`) },
  ]);
  return {
    id,
    name,
    address,
    position,
    category: { id: kind.id },
    categoryName: kind.name,
    // Some places have no photo of their own: their category's stands in.
    images: {
      ...(kind === sights ? {} : { icon: { name: icon } }),
      ...(id % 5 ? Object.fromEntries(photos) : {}),
    },
    translationKeys: {
      name: null,
      description: `Poi.place${id}.description`,
      urlLabel: `Poi.${kind.key}.link`,
    },
    phoneNumber: kind === sights && id % 2 ? null : '+431234568',
    // The link of the first café leads back into the app, to what is on offer there.
    url:
      kind === repair ? null : id === 14 ? `${tenant.appLink}packages` : `https://places.${tenant.domain}/`,
    openingInformation: { openingTimeEntries: hoursOf(tenant, place) },
  };
};

const lever = (place: Place): Lever => ({
  name: place.name,
  now: `${place.kind.name} · ${place.isOnMap ? '' : 'not on the map · '}hours: ${place.hours}`,
  moves: {
    'Closed today': () => void Object.assign(place, { hours: 'not today' }),
    'Always open': () => void Object.assign(place, { hours: 'always' }),
    'Usual hours': () => void Object.assign(place, { hours: 'usual' }),
    [place.isOnMap ? 'Off the map' : 'On the map']: () =>
      void Object.assign(place, { isOnMap: !place.isOnMap }),
  },
});

/** Cafés, workshops and sights that the operator shows to its riders. */
export const places: Subsystem = {
  core(routes) {
    routes.get('/smart-stations/categories', (c) => reply(c, categories));
    routes.get('/smart-stations/pois', (c) => {
      const shown = placesOf(c.var.tenant).filter(
        ({ isOnMap }) => isOnMap || c.req.query('enabled') !== 'true',
      );
      return reply(
        c,
        near(c, shown).map((place) => tell(c.var.tenant, place)),
      );
    });
    routes.get('/smart-stations/pois/:id', (c) =>
      reply(c, tell(c.var.tenant, byId(placesOf(c.var.tenant), c.req.param('id')))),
    );
  },
  levers: (tenant) => ({ Places: placesOf(tenant).map(lever) }),
};
