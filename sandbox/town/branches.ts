import type { Branch, GeoMultiPolygon, LngLat } from '../../src/foundation/records';
import { type Call, notFound, numberOf, reply, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import { picture } from '../engine/pictures';
import type { Tenant } from '../tenants/tenant';
import { center, ground, isInside, kilometersBetween, point } from './ground';
import { everyDay, type Shift } from './hours';

/** The branch in whose area vehicles may be left anywhere. The app's built-in main branch has the id 2. */
export const MAIN_AREA = 2;
export const EAST_AREA = 3;

interface StationPlan {
  id: number;
  /** The town's place at which the station lies; without one it has no spot on the map. */
  place?: string;
  name?: string;
  timeZoneId?: string;
  opens?: Shift[];
  types?: Branch['types'];
}

const stationPlans: StationPlan[] = [
  { id: 11, place: 'Old Harbour' },
  { id: 12, place: 'Central Station', opens: [['05:00:00', '23:30:00']] },
  {
    id: 13,
    place: 'University North',
    opens: [
      ['07:00:00', '12:00:00'],
      ['13:00:00', '20:00:00'],
    ],
  },
  { id: 14, place: 'Market Square', types: ['STATION_BASED', 'FREE_FLOATING'] },
  { id: 15, place: 'Ferry Terminal', opens: [['05:00:00', '01:00:00']] },
  // The village keeps the time of the mainland.
  { id: 16, place: 'Easthaven Quay', timeZoneId: 'Europe/London' },
  { id: 17, name: 'Pop-up station' },
];

function station(
  { domain }: Tenant,
  { id, place, name = place ?? '', timeZoneId, opens, types }: StationPlan,
): Branch {
  const found = ground.stations.find((one) => one.name === place);
  const [street, postcode] = (found?.address ?? 'Moves every week, 1010').split(', ');
  return {
    id,
    name,
    types: types ?? ['STATION_BASED'],
    state: 'OPERATIONAL',
    position: found?.position ?? null,
    timeZoneId: timeZoneId ?? 'Europe/Vienna',
    contactInfo: {
      publicName: name,
      email: `stations@${domain}`,
      phone: '+431234567',
      address: { street, city: 'Fernwick', postcode: postcode?.split(' ')[0], country: 'Austria' },
      locationGuidelines: 'Look for the sign beside the entrance.',
    },
    openingInformation: { openingTimeEntries: everyDay(...(opens ?? [['00:00:00', '23:59:00']])) },
    appProperties: { 'stationImage.noFilterMatch': picture('map_pins/Station/closed') },
  };
}

const middleOf = ({ coordinates }: GeoMultiPolygon): LngLat => {
  const corners = coordinates[0]?.[0] ?? [];
  const average = (axis: 0 | 1) => corners.reduce((sum, corner) => sum + corner[axis], 0) / corners.length;
  return [average(0), average(1)];
};

const floating = (id: number, name: string, businessArea: GeoMultiPolygon): Branch => ({
  id,
  name,
  types: ['FREE_FLOATING', 'RENTAL'],
  state: 'OPERATIONAL',
  position: point(middleOf(businessArea)),
  timeZoneId: 'Europe/Vienna',
  businessArea,
  contactInfo: { publicName: name, address: { city: 'Fernwick', country: 'Austria' } },
  appProperties: {
    branchImage: picture('map_pins/Station/default'),
    stationImage: picture('map_pins/reward-station'),
    stationImageSize: 1,
  },
});

const { business, easthaven, restricted, prohibited } = ground.areas;

export const branchesOf = kept((tenant: Tenant): Branch[] =>
  [
    {
      ...floating(MAIN_AREA, tenant.name, business),
      mapOverlayWarning: restricted,
      mapOverlayProhibited: prohibited,
    },
    floating(EAST_AREA, `${tenant.name} Easthaven`, easthaven),
    ...stationPlans.map((plan) => station(tenant, plan)),
  ].map((branch) => ({ ...branch, currency: tenant.currency })),
);

export const findBranch = (tenant: Tenant, id: unknown) =>
  branchesOf(tenant).find((branch) => branch.id === Number(id)) ?? notFound('This station');

/** Where the phone says it is, in a header of the form "latitude;longitude". */
export function phoneOf(c: Call): LngLat | null {
  const [latitude, longitude] = (c.req.header('device-position') ?? '').split(';').map(numberOf);
  return latitude != null && longitude != null ? [longitude, latitude] : null;
}

const isFloating = ({ types }: Branch) => types?.[0] === 'FREE_FLOATING';

/**
 * The branches by their distance, business areas before stations: they decide about terms, prices and credit.
 */
function byNearness(tenant: Tenant, place: LngLat): Branch[] {
  const distance = (branch: Branch) => {
    if (isInside(place, branch.businessArea as GeoMultiPolygon)) return 0;
    return branch.position ? kilometersBetween(place, branch.position.coordinates) : Number.POSITIVE_INFINITY;
  };
  const all = branchesOf(tenant).toSorted((one, other) => distance(one) - distance(other));
  return [...all.filter(isFloating), ...all.filter((branch) => !isFloating(branch))];
}

const nameAndAddressOf = ({ name, contactInfo }: Branch) =>
  [name, contactInfo?.publicName, ...Object.values(contactInfo?.address ?? {})].join(' ');

export const branches: Subsystem = {
  front(routes) {
    routes.get('/branches/resolve', (c) => {
      const nearest = byNearness(c.var.tenant, phoneOf(c) ?? center);
      return reply(c, {
        branches: nearest,
        firstBranchHomeBillableBranch: !c.var.tenant.rules.roaming,
        mapPosition: nearest[0]?.position ?? null,
      });
    });

    routes.get('/branches', (c) => {
      const words = c.req.query('searchText')?.toLowerCase();
      const bookable = c.req.query('bookingAvailable') === 'true';
      const found = branchesOf(c.var.tenant).filter((branch) => {
        if (bookable && !branch.types?.includes('STATION_BASED')) return false;
        return !words || nameAndAddressOf(branch).toLowerCase().includes(words);
      });
      return reply(c, found);
    });

    routes.get('/branches/:id/intersectable', (c) => {
      const { id } = findBranch(c.var.tenant, c.req.param('id'));
      // A ride may end in either area, a booking at any station in town.
      const group = [MAIN_AREA, EAST_AREA].includes(id) ? [MAIN_AREA, EAST_AREA] : [11, 12, 13, 14];
      return reply(
        c,
        branchesOf(c.var.tenant).filter((branch) => group.includes(branch.id)),
      );
    });

    routes.get('/branches/:id', (c) => reply(c, findBranch(c.var.tenant, c.req.param('id'))));
  },
};
