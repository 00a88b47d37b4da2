import type { UnknownAction } from '@reduxjs/toolkit';
import { getDockingStations, getStationCategoryData } from '#/bookings/docking-stations';
import { getAppSettingsByKeySuccess } from '#/foundation/actions/auth';
import type { Rental, Vehicle } from '#/foundation/records';
import { settle } from '#tests/app';
import type { Sent } from '#tests/backend';
import { type Reply, startRider } from '#tests/backend';
import * as map from './actions';
import { initialMapState } from './state';

// Refusals are noted in the log.
beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

const rental = { id: 1, state: 'ACTIVE', vehicle: { id: 10, categoryId: 3 } as Vehicle } as Rental;
const navigation = { navigate: () => {} };
const region = { latitude: 48.2, longitude: 16.37, rad: 1 };
const route = { startLat: 48.2, startLng: 16.37, endLat: 48.21, endLng: 16.37 };
const position = { type: 'Point', coordinates: [16.37, 48.2] } as const;

const requests: [name: string, UnknownAction][] = [
  ['vehicles in view', map.getAllVehicles()],
  ['vehicles, forced', map.getAllVehicles({ forceFetch: true })],
  ['categories', map.getVehiclesCategories()],
  ['branches', map.getBranch()],
  ['promotion areas', map.getPromotionBranch()],
  ['reward stations', map.getRewardStationsByBranchId({ branchId: 2, vehicleId: 10, stations: [1] })],
  ['a hold', map.createReservation({ startRentalState: 'RESERVATION', vehicleId: 10 })],
  ['a start by code', map.createReservation({ startRentalState: 'ACTIVE', vehicleCode: 'A 1' })],
  ['giving up a hold', map.cancelReservation({ rentalId: 1 })],
  ['more time for a hold', map.extendReservationTime({ rentalId: 1, time: 15 })],
  ['the rides', map.getActiveRental()],
  ['parking', map.rentalOperation({ rentalId: 1, state: 'PARK' })],
  ['the end of a ride', map.rentalOperation({ rentalId: 1, state: 'END' })],
  ['locating', map.locateVehicle({ vehicleId: 10 })],
  ['additions', map.getRentalAdditions({ branchId: 2, vehicleCategoryId: 3 })],
  ['requirements', map.getRentalRequirements(2, 3)],
  ['the check before the end', map.getEndRentalRequirements({ rental, navigation })],
  ['one ride', map.endRentalHistory({ rentalId: 1 })],
  ['the active booking', map.getActivebookingVehicle()],
  ['a booking', map.bookingVehicle({ branchId: 2, navigation })],
  ['a changed booking', map.editBooking({ bookingId: 4, params: {}, navigation })],
  ['a check-in', map.getPickUpVehicle({ bookingId: 4 })],
  ['a pick-up', map.pickUpVehicle({ bookingId: 4 })],
  ['several pick-ups', map.multipleVehiclesPickUps([4, 5, 6])],
  ['a route', map.getDirection(route)],
  ['the position', map.setPosition()],
  ['the radar', map.getActiveRadar()],
  [
    'a new radar',
    map.postRadarData({ startTime: '', position: { ...position, coordinates: [16, 48] }, radius: 5 }),
  ],
  ['a changed radar', map.patchRadarData({ id: 8, radius: 5 })],
  ['a deleted radar', map.deleteRadar({ id: 8 })],
  ['docking stations', getDockingStations()],
  ['prices at a station', getStationCategoryData({ vehicleCategoryId: 3, vehicleId: 10 })],
];

const lists = [
  '/vehicles',
  '/vehicles/categories',
  '/branches',
  '/promotions',
  '/stations',
  '/radars',
  '/rentals',
  '/rentals/additions',
  '/rentals/requirements',
  '/physical-stations',
  '/on-demand-pricing-options',
];
const done = ({ method, path }: Sent) => {
  const isList = method === 'GET' && lists.includes(path.replace(/\?.*/, ''));
  return { body: isList ? [] : { ...rental, requirements: { fulfilled: true }, rental } };
};

const answers = {
  'is answered': done,
  'is refused': () => ({ status: 409, body: { errorCode: 'X1', userMessage: 'No.' } }),
  'is answered with nothing': () => ({ body: '' }),
  'gets lost': () => 'no answer' as const,
};

async function start(answer: (request: Sent) => Reply | Promise<Reply>) {
  const rider = await startRider(answer);
  rider.dispatch(getAppSettingsByKeySuccess([{ key: 'map', value: { routeKey: 'key' } }]));
  rider.dispatch(map.getActiveRentalSuccess([rental]));
  rider.dispatch(map.setRegionInfo(region));
  return rider;
}

describe.each(requests)('%s', (name, request) => {
  test('comes to an end whatever the backend does', async () => {
    const stillRunning: string[] = [];
    for (const [way, answer] of Object.entries(answers)) {
      const { dispatch, store, leave, called } = await start(answer);
      dispatch(request);
      await settle();
      const { map: rides, docking } = store.getState();
      if (JSON.stringify([rides, docking]).includes('"inProgress":true')) stillRunning.push(way);
      if (name !== 'the position') expect(called()).not.toEqual([]);
      leave();
    }
    expect(stillRunning).toEqual([]);
  });

  test('leaves nothing behind when the rider logs out before the answer', async () => {
    const waiting: (() => void)[] = [];
    const { dispatch, store, leave } = await start(async (call) => {
      await new Promise<void>((resolve) => waiting.push(resolve));
      return done(call);
    });
    dispatch(request);
    await settle();
    leave();
    const { map: rides, docking } = store.getState();
    expect(rides).toEqual(initialMapState());
    for (const answer of waiting) answer();
    await settle();
    expect(store.getState().map).toBe(rides);
    expect(store.getState().docking).toBe(docking);
  });
});
