/*
 * Builds the branches that a tenant shows in the app and answers the routes that list, search and
 * sort them. Two floating business areas and the stations from `stationPlans` become one list in
 * `branchesOf`, where each branch also gets the tenant's currency. The routes read from that list:
 * by id through `findBranch`, by words or type through a filter, or by distance through
 * `byNearness`. That last one takes its place from the phone's header and falls back to the town's
 * centre.
 */
import type { Branch, GeoMultiPolygon, LngLat } from '../src/foundation/records';
import { area, at, center, isInside, kilometersBetween, point } from './ground';
import { type Call, notFound, numberOf, reply, type Subsystem } from './http';
import { kept } from './kept';
import type { Tenant } from './tenant';

/** Where vehicles may be left anywhere. The app's built-in main branch has the id 2. */
export const MAIN_AREA = 2;
export const EAST_AREA = 3;

/**
 * Both polygons belong to the main branch alone: this one becomes its `mapOverlayProhibited`,
 * `riverside` its `mapOverlayWarning`.
 */
const oldTown = area(at(-2.4, 1.6), at(-1.6, 1.5), at(-1.5, 2.4), at(-2.3, 2.5));
const riverside = area(at(2.2, 1.2), at(3.4, 1.6), at(3.2, 2.6), at(2, 2.2));

/**
 * Gives 14 entries, an OPEN and a CLOSE for each weekday, so the same hours hold all week.
 */
const daily = (opens: string, closes: string) =>
  ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'].flatMap((day) => [
    { day, time: opens, state: 'OPEN', slotNumber: 1 },
    { day, time: closes, state: 'CLOSE', slotNumber: 1 },
  ]);

interface StationPlan {
  id: number;
  name: string;
  /**
   * With null the branch has no position, and `byNearness` puts it behind all stations that have
   * one.
   */
  place: LngLat | null;
  street?: string;
  timeZoneId?: string;
  opens?: [string, string];
  /**
   * The first type decides whether `isFloating` holds. Market Hall lists STATION_BASED first and
   * so sorts among the stations, although it is FREE_FLOATING too.
   */
  types?: Branch['types'];
}

const stationPlans: StationPlan[] = [
  { id: 11, name: 'Harbour', place: at(1.4, 0.9), street: 'Quay Street 4' },
  {
    id: 12,
    name: 'Central Station',
    place: at(-0.9, -1.1),
    street: 'Station Square 1',
    opens: ['05:00:00', '23:30:00'],
  },
  {
    id: 13,
    name: 'University',
    place: at(-1.6, 0.7),
    street: 'Library Walk 12',
    opens: ['07:00:00', '20:00:00'],
  },
  { id: 14, name: 'Market Hall', place: at(0.5, -0.6), types: ['STATION_BASED', 'FREE_FLOATING'] },
  { id: 15, name: 'Airport', place: at(9.5, -7.2), street: 'Terminal Road 2' },
  { id: 16, name: 'Lakeside', place: at(32, 14), street: 'Promenade 9', timeZoneId: 'Europe/London' },
  { id: 17, name: 'Pop-up station', place: null, street: 'Moves every week' },
];

const station = ({
  id,
  name,
  place,
  street,
  timeZoneId,
  opens = ['00:00:00', '23:59:00'],
  types,
}: StationPlan): Branch => ({
  id,
  name,
  types: types ?? ['STATION_BASED'],
  state: 'OPERATIONAL',
  position: place && point(place),
  timeZoneId: timeZoneId ?? 'Europe/Vienna',
  contactInfo: {
    publicName: name,
    email: 'stations@fernwick.example',
    phone: '+431234567',
    address: { street, city: 'Fernwick', postcode: '1010', country: 'Austria' },
    locationGuidelines: 'Look for the green sign beside the entrance.',
  },
  openingInformation: { openingTimeEntries: daily(...opens) },
  appProperties: {},
});

const floating = (id: number, name: string, middle: LngLat, businessArea: GeoMultiPolygon): Branch => ({
  id,
  name,
  types: ['FREE_FLOATING', 'RENTAL'],
  state: 'OPERATIONAL',
  position: point(middle),
  timeZoneId: 'Europe/Vienna',
  businessArea,
  contactInfo: { publicName: name, address: { city: 'Fernwick', country: 'Austria' } },
  appProperties: {},
});

export const branchesOf = kept((tenant: Tenant): Branch[] =>
  [
    {
      ...floating(
        MAIN_AREA,
        tenant.name,
        center,
        area(at(-4.5, -3.8), at(1, -4.6), at(4.6, -2.6), at(4.4, 2.8), at(0.5, 4.6), at(-4.2, 3.4)),
      ),
      mapOverlayWarning: riverside,
      mapOverlayProhibited: oldTown,
    },
    floating(
      EAST_AREA,
      `${tenant.name} East`,
      at(5, 0),
      area(at(3.6, -2), at(7.5, -2.4), at(7.8, 2.2), at(3.8, 2)),
    ),
    ...stationPlans.map(station),
  ].map((branch) => ({ ...branch, currency: tenant.currency })),
);

/**
 * Ids from a path are text, so "12" is turned into 12 first. Text that is no number becomes NaN,
 * which equals no id and ends in `notFound`.
 */
export const findBranch = (tenant: Tenant, id: unknown) =>
  branchesOf(tenant).find((branch) => branch.id === Number(id)) ?? notFound('This station');

/** Where the phone says it is: "latitude;longitude". */
export function phoneOf(c: Call): LngLat | null {
  // The header has the latitude first, while a LngLat has the longitude first: "48.2;16.4" becomes
  // [16.4, 48.2]. Without the header there is only one part, so the longitude is undefined and the
  // result null.
  const [latitude, longitude] = (c.req.header('device-position') ?? '').split(';').map(numberOf);
  return latitude != null && longitude != null ? [longitude, latitude] : null;
}

const isFloating = ({ types }: Branch) => types?.[0] === 'FREE_FLOATING';

/** Business areas come before stations: they decide about terms, prices and credit. */
function byNearness(tenant: Tenant, place: LngLat): Branch[] {
  const distance = (branch: Branch) => {
    // Anywhere inside a business area counts as distance 0, however far its middle is. The cast
    // hides that stations have no area, so `isInside` is also called with undefined.
    if (isInside(place, branch.businessArea as GeoMultiPolygon)) return 0;
    return branch.position ? kilometersBetween(place, branch.position.coordinates) : Number.POSITIVE_INFINITY;
  };
  // The sort is stable: where both areas contain the place, both have distance 0 and the main area
  // stays first, as in `branchesOf`. The filters below keep that order within each group.
  const all = branchesOf(tenant).toSorted((one, other) => distance(one) - distance(other));
  return [...all.filter(isFloating), ...all.filter((branch) => !isFloating(branch))];
}

export const branches: Subsystem = {
  front(routes) {
    // Has to be registered before `/branches/:id`, which would otherwise take "resolve" for an id.
    routes.get('/branches/resolve', (c) => {
      // Areas lead this list, so `mapPosition` below is the middle of an area and not the position
      // of the nearest station.
      const nearest = byNearness(c.var.tenant, phoneOf(c) ?? center);
      return reply(c, {
        branches: nearest,
        firstBranchHomeBillableBranch: true,
        mapPosition: nearest[0]?.position ?? null,
      });
    });

    routes.get('/branches', (c) => {
      const words = c.req.query('searchText')?.toLowerCase();
      const bookable = c.req.query('bookingAvailable') === 'true';
      const found = branchesOf(c.var.tenant).filter((branch) => {
        if (bookable && !branch.types?.includes('STATION_BASED')) return false;
        // Contact details count as well, so "quay" finds Harbour by its street. Missing or empty
        // search text keeps every branch that passed the check above.
        return !words || JSON.stringify([branch.name, branch.contactInfo]).toLowerCase().includes(words);
      });
      return reply(c, found);
    });

    routes.get('/branches/:id/intersectable', (c) => {
      const { id } = findBranch(c.var.tenant, c.req.param('id'));
      // The two areas overlap, and so do the stations of one town.
      const group = [MAIN_AREA, EAST_AREA].includes(id) ? [MAIN_AREA, EAST_AREA] : [11, 12, 13, 14];
      return reply(
        c,
        branchesOf(c.var.tenant).filter((branch) => group.includes(branch.id)),
      );
    });

    routes.get('/branches/:id', (c) => reply(c, findBranch(c.var.tenant, c.req.param('id'))));
  },
};
