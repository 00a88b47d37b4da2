/*
 * Answers the front routes for promotions and reward stations from fixed lists; the areas go out
 * whole, the stations by branch.
 */
import { area, at, point } from './ground';
import { reply, type Subsystem } from './http';

/** Ending a ride here costs less, or more. */
export const promotionAreas = [
  {
    id: 1,
    type: 'GeoFencePromotion',
    geoFence: area(at(-3, -2.6), at(-1.9, -2.8), at(-1.8, -1.9), at(-2.8, -1.8)),
    discount: 0.2,
    value: 0,
    description: null,
    applicableRentalType: 'END_RENTAL',
  },
  {
    id: 2,
    type: 'GeoFenceSurcharge',
    geoFence: area(at(1.6, -2.4), at(2.6, -2.3), at(2.5, -1.5), at(1.5, -1.6)),
    discount: 0,
    value: 2,
    description: 'Few people ride from here: bringing a vehicle back costs us extra.',
    applicableRentalType: 'START_OR_END_RENTAL',
  },
];

/**
 * branchId decides who sees a station: branch 2 gets the first two, branch 3 the last.
 */
const rewardStations = [
  { id: 1, branchId: 2, position: point(at(-1.2, 1.8)), reward: { rentalRebate: 2, numberOfRentals: 1 } },
  { id: 2, branchId: 2, position: point(at(0.9, 1.5)), reward: { rentalRebate: 1, numberOfRentals: 3 } },
  { id: 3, branchId: 3, position: point(at(5, 0.5)), reward: { rentalRebate: 1, numberOfRentals: 1 } },
];

export const promotions: Subsystem = {
  front(routes) {
    routes.get('/promotions', (c) => reply(c, promotionAreas));
    routes.get('/stations', (c) => {
      // A missing branchId becomes NaN, which equals nothing, so the answer is an empty list and
      // not an error.
      const branchId = Number(c.req.query('branchId'));
      return reply(
        c,
        rewardStations.filter((station) => station.branchId === branchId),
      );
    });
  },
};
