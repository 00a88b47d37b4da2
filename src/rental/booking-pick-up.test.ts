import { NavigationService } from '#/foundation/navigation';
import { settle } from '#tests/app';
import { type Reply, startRider } from '#tests/backend';
import {
  getActiveRentalSuccess,
  getPickUpVehicle,
  getVehiclesCategoriesSuccess,
  multipleVehiclesPickUps,
  pickUpVehicle,
} from './actions';

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

test('booked vehicles are picked up one after another, also past one that is refused', async () => {
  const answers: Record<string, (reply: Reply) => void> = {};
  const { dispatch, map, called, actions, leave } = await startRider(({ method, path }) =>
    method === 'POST'
      ? new Promise((resolve) => {
          answers[path] = resolve;
        })
      : { body: [] },
  );
  const answer = async (path: string, reply: Reply) => {
    answers[path]!(reply);
    await settle();
  };
  const pickUps = () => called().filter((call) => call.startsWith('POST'));
  const isBusy = () => [map().multipleRentalProcess.inProgress, map().pickUp.inProgress];
  const booking = { body: { id: 1, state: 'SUCCESSFUL', vehicle: { id: 10, categoryId: 3 } } };

  dispatch(multipleVehiclesPickUps([1, 2, 3]));
  await settle();
  expect(isBusy()).toEqual([true, true]);
  await answer('/bookings/1', booking);
  // An impatient second tap starts no second round.
  dispatch(multipleVehiclesPickUps([1, 2, 3]));
  await answer('/bookings/2', { status: 409, body: { errorCode: 'B1' } });
  expect(isBusy()).toEqual([true, true]);
  await answer('/bookings/3', booking);
  expect(pickUps()).toEqual(['POST /bookings/1', 'POST /bookings/2', 'POST /bookings/3']);
  expect(isBusy()).toEqual([false, false]);
  expect(actions.filter(({ type }) => type === '[MAP] pick up vehicle fail')).toHaveLength(1);
  leave();
});

test('a vehicle that is checked in says nothing about where and when the next booking ends', async () => {
  const body = { id: 9, state: 'DELIVERED', endBranchId: 11, endTime: '2026-05-04T11:00:00Z' };
  const { dispatch, map, leave } = await startRider(({ path }) => ({
    body: path.endsWith('/check-in') ? body : [],
  }));
  dispatch(getPickUpVehicle({ bookingId: 9 }));
  await settle();
  expect(map().bookingState).toBe('DELIVERED');
  expect(map().bookingData).toMatchObject({ endTime: '' });
  expect(map().bookingData.endBranchId).toBeUndefined();
  leave();
});

test('a booking that is over makes way for what the rider has now', async () => {
  const ride = { id: 5, state: 'ACTIVE', vehicle: { id: 10 } };
  let active: object | string = { id: 9, state: 'APPROVED' };
  const { dispatch, map, leave } = await startRider(({ path }) =>
    path === '/bookings?active' ? { body: active } : { body: [ride] },
  );
  dispatch(getActiveRentalSuccess([]));
  dispatch({ type: '[MAP] get active booking vehicle' });
  await settle();
  expect([map().rental.id, map().stateBooking]).toEqual([9, 'APPROVED']);
  active = '';
  dispatch({ type: '[MAP] get active booking vehicle' });
  await settle();
  expect([map().rental.id, map().stateBooking, map().activeBooking.booking]).toEqual([5, '', null]);
  leave();
});

test('a ride that the answer to a pick-up leaves out is found in the list, with the look at its damages', async () => {
  const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();
  const vehicle = { id: 10, categoryId: 6 };
  const { dispatch, leave } = await startRider(({ method, path }) => {
    if (method === 'POST') return { body: { id: 9, state: 'DELIVERED', vehicle, rental: null } };
    return { body: path.startsWith('/rentals') ? [{ id: 1, state: 'ACTIVE', bookingId: 9, vehicle }] : [] };
  });
  const appProperties = { requireDamageReportAtRentalStart: true };
  dispatch(getVehiclesCategoriesSuccess([{ id: 6, name: 'Van', appProperties }]));
  dispatch(pickUpVehicle({ bookingId: 9 }));
  await settle();
  expect(navigate).toHaveBeenCalledWith('DamageReport', expect.objectContaining({ rentalId: 1 }));
  leave();
});
