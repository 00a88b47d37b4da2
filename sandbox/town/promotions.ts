import type { GeoMultiPolygon } from '../../src/foundation/records';
import { reply, type Subsystem } from '../engine/http';
import { EAST_AREA } from './branches';
import { ground } from './ground';

const { discount, restricted } = ground.areas;
const [firstRestricted = []] = restricted.coordinates;
const seafront: GeoMultiPolygon = { type: 'MultiPolygon', coordinates: [firstRestricted] };

/** Ending a ride here costs less, or more. */
export const promotionAreas = [
  {
    id: 1,
    type: 'GeoFencePromotion',
    geoFence: discount,
    discount: 0.2,
    value: 0,
    description: null,
    applicableRentalType: 'END_RENTAL',
  },
  {
    id: 2,
    type: 'GeoFenceSurcharge',
    geoFence: seafront,
    discount: 0,
    value: 2,
    description: 'Few people ride from here: bringing a vehicle back costs us extra.',
    applicableRentalType: 'START_OR_END_RENTAL',
  },
];

const rewards: [place: string, branchId: number, rentalRebate: number, numberOfRentals: number][] = [
  ['University South', 2, 2, 1],
  ['River Meadows', 2, 1, 3],
  ['Easthaven Quay', 3, 1, 1],
];

const rewardStations = rewards.map(([name, branchId, rentalRebate, numberOfRentals], index) => ({
  id: index + 1,
  branchId,
  position: ground.stations.find((place) => place.name === name)?.position,
  reward: { rentalRebate, numberOfRentals },
}));

export const promotions: Subsystem = {
  front(routes) {
    // The village has none.
    routes.get('/promotions', (c) =>
      reply(c, Number(c.req.query('branchId')) === EAST_AREA ? [] : promotionAreas),
    );
    routes.get('/stations', (c) => {
      const branchId = Number(c.req.query('branchId'));
      return reply(
        c,
        rewardStations.filter((station) => station.branchId === branchId),
      );
    });
  },
};
