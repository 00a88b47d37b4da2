/*
 * Holds the areas that change a ride's price and the stations that reward a returned vehicle, both
 * as records kept for each tenant. The routes in `front` read these records and the levers change
 * the same objects in place, so a pulled lever shows in the next answer. For an area the clock
 * decides whether it applies, unless a lever has set `byHand`. `rewardAt` takes a place and a list
 * of station ids, and finds the station that rewards a return there.
 */
import { DateTime } from 'luxon';
import type { GeoMultiPolygon, GeoPoint, LngLat } from '../../src/foundation/records';
import { reply, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import type { Tenant } from '../tenants/tenant';
import { EAST_AREA, MAIN_AREA } from './branches';
import { ground, kilometersBetween, point } from './ground';

const { discount, restricted } = ground.areas;
/**
 * Cuts one polygon out of a multipolygon. `slice` keeps the outer array, so the result has the
 * nesting that the type asks for, and an index past the end gives an area without polygons instead
 * of an error.
 */
const part = ({ coordinates }: GeoMultiPolygon, index: number): GeoMultiPolygon => ({
  type: 'MultiPolygon',
  coordinates: coordinates.slice(index, index + 1),
});

interface PromotionArea {
  id: number;
  name: string;
  /**
   * Hours of the day between which the promotion applies, on the town's clock; without them it always does.
   */
  from?: number;
  /**
   * Exclusive: with 20, the promotion still applies at 19:59 and no longer at 20:00.
   */
  until?: number;
  /** Set when the promotion was begun or ended by hand, whatever the clock says. */
  byHand?: 'on' | 'off';
  area: {
    type: string;
    geoFence: GeoMultiPolygon;
    /**
     * A fraction of the price: 0.5 goes with the text that promises half.
     */
    discount: number;
    value: number;
    description: string | null;
    applicableRentalType: string;
  };
}

/** Areas in which ending a ride costs less, or more. */
const areasOf = kept((_tenant: Tenant): PromotionArea[] => [
  {
    id: 1,
    name: 'University and Eastmere',
    area: {
      type: 'GeoFencePromotion',
      geoFence: discount,
      discount: 0.2,
      value: 0,
      description: null,
      applicableRentalType: 'END_RENTAL',
    },
  },
  {
    id: 2,
    name: 'Seafront',
    area: {
      type: 'GeoFenceSurcharge',
      geoFence: part(restricted, 0),
      discount: 0,
      value: 2,
      description: 'Few people ride from here: bringing a vehicle back costs us extra.',
      applicableRentalType: 'START_OR_END_RENTAL',
    },
  },
  {
    id: 3,
    name: 'Harbour in the evening',
    from: 17,
    until: 20,
    area: {
      type: 'GeoFencePromotion',
      geoFence: part(restricted, 1),
      discount: 0.5,
      value: 0,
      description: 'From 17:00 to 20:00 your ride to the harbour costs half.',
      applicableRentalType: 'END_RENTAL',
    },
  },
]);

/**
 * A state set by hand wins over the hours. Without hours the defaults of 0 and 24 take in each
 * hour from 0 to 23. `from` must be below `until`, because a span over midnight such as 22 to 2
 * would match no hour.
 */
function applies(tenant: Tenant, { from = 0, until = 24, byHand }: PromotionArea): boolean {
  if (byHand) return byHand === 'on';
  // The hour is read in the town's zone, not in that of the machine: 16:00 UTC on a day in June is
  // 18 here, which lies between 17 and 20.
  const { hour } = DateTime.fromMillis(tenant.clock.now(), { zone: 'Europe/Vienna' });
  return hour >= from && hour < until;
}

/** The promotions that apply now. */
export const promotionsOf = (tenant: Tenant) =>
  areasOf(tenant)
    .filter((one) => applies(tenant, one))
    .map(({ id, area }) => ({ id, ...area }));

interface RewardStation {
  id: number;
  name: string;
  branchId: number;
  /**
   * Undefined when no docking station on the ground bears the name; `rewardAt` then passes over
   * this station.
   */
  position: GeoPoint | undefined;
  reward: { rentalRebate: number; numberOfRentals: number };
  isOn: boolean;
}

/**
 * Each name must be spelt exactly as in `ground.stations`, since the position is looked up by it.
 * The ids are the places in this list, counted from 1, so a new row belongs at the end if the
 * others are to keep theirs.
 */
const rewards: [place: string, branchId: number, rentalRebate: number, numberOfRentals: number][] = [
  ['University South', MAIN_AREA, 2, 1],
  ['River Meadows', MAIN_AREA, 1, 3],
  ['Easthaven Quay', EAST_AREA, 1, 1],
];

/** A place a minute's walk from the docking station, whose sign on the map would cover this one's. */
const beside = (position?: GeoPoint) =>
  position && point([position.coordinates[0] + 0.001, position.coordinates[1]]);

const rewardStationsOf = kept((_tenant: Tenant): RewardStation[] =>
  rewards.map(([name, branchId, rentalRebate, numberOfRentals], index) => ({
    id: index + 1,
    name,
    branchId,
    position: beside(ground.stations.find((place) => place.name === name)?.position),
    reward: { rentalRebate, numberOfRentals },
    isOn: true,
  })),
);

/**
 * In kilometres, so 100 metres, measured from the shifted position that `beside` gives. At a
 * latitude of 48 degrees, 0.001 degrees of longitude are about 74 metres, so a vehicle left right
 * at the docking station still counts.
 */
const AT_THE_STATION = 0.1;

/** The station that rewards a rider for bringing one of the marked vehicles to this place. */
export const rewardAt = (tenant: Tenant, place: LngLat, stationIds: unknown) =>
  rewardStationsOf(tenant).find(
    ({ id, position, isOn }) =>
      isOn &&
      position &&
      Array.isArray(stationIds) &&
      stationIds.includes(id) &&
      kilometersBetween(position.coordinates, place) < AT_THE_STATION,
  );

/**
 * The text of `now` is worked out when the lever is built, while the moves write to the kept
 * record. 'Usual times' clears `byHand`, which hands the decision back to the clock.
 */
const areaLever = (tenant: Tenant, one: PromotionArea): Lever => ({
  name: one.name,
  now: `${applies(tenant, one) ? 'applies' : 'does not apply'}${one.from ? ` · from ${one.from} to ${one.until}` : ''}`,
  moves: {
    'Begin now': () => void Object.assign(one, { byHand: 'on' }),
    'End now': () => void Object.assign(one, { byHand: 'off' }),
    'Usual times': () => void Object.assign(one, { byHand: undefined }),
  },
});

/**
 * Switching a station off takes it out of both `/stations` and `rewardAt`, so it is neither shown
 * nor gives a reward.
 */
const rewardLever = (station: RewardStation): Lever => ({
  name: station.name,
  now: station.isOn ? `gives ${station.reward.rentalRebate} off` : 'has enough vehicles',
  moves: {
    'Wants vehicles': () => void Object.assign(station, { isOn: true }),
    'Has enough': () => void Object.assign(station, { isOn: false }),
  },
});

export const promotions: Subsystem = {
  front(routes) {
    // The village has no promotions.
    routes.get('/promotions', (c) =>
      reply(c, Number(c.req.query('branchId')) === EAST_AREA ? [] : promotionsOf(c.var.tenant)),
    );
    routes.get('/stations', (c) => {
      // Without a `branchId` this is NaN, which equals no branch, so the list is empty.
      const branchId = Number(c.req.query('branchId'));
      return reply(
        c,
        rewardStationsOf(c.var.tenant)
          .filter((station) => station.isOn && station.branchId === branchId)
          .map(({ isOn: _isOn, ...station }) => station),
      );
    });
  },
  levers: (tenant) => ({
    'Promotion areas': areasOf(tenant).map((one) => areaLever(tenant, one)),
    'Reward stations': rewardStationsOf(tenant).map(rewardLever),
  }),
};
