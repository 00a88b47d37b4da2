import { RentalService } from '#/backend/queries';
import { getBookingsSuccess, type ListedBooking } from '#/bookings/actions';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { settle } from '#tests/app';
import { type Reply, startRider } from '#tests/backend';
import {
  checkRewardStations,
  createReservationSuccess,
  getActiveRental,
  getActiveRentalSuccess,
  getIntersectableBranchesSuccess,
  setNavigateToStart,
} from './actions';

test('an answer that was overtaken by a newer one doesn’t bring an ended ride back', async () => {
  const push = jest.spyOn(NavigationService, 'push').mockImplementation();
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  const ride = { id: 1, state: 'ACTIVE', vehicle: { id: 10 } } as Rental;
  const answers: ((reply: Reply) => void)[] = [];
  const { dispatch, map, leave } = await startRider(({ path }) =>
    path.startsWith('/rentals?')
      ? new Promise((resolve) => answers.push(resolve))
      : { body: { ...ride, state: 'ENDED' } },
  );
  dispatch(getActiveRentalSuccess([ride]));
  dispatch(checkRewardStations());
  dispatch(getActiveRental());
  await settle();
  const [older, newer] = answers;
  newer!({ body: [] });
  await settle();
  older!({ body: [ride] });
  await settle();
  expect([map().allRentals, map().getActiveRental.inProgress]).toEqual([[], false]);
  expect(push).toHaveBeenCalledTimes(1);
  leave();
});

test('a ride that a list lacks although it runs gets no summary', async () => {
  const push = jest.spyOn(NavigationService, 'push').mockClear().mockImplementation();
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  const ride = { id: 5, state: 'ACTIVE', vehicle: { id: 50 } } as Rental;
  const lists = [[], [ride]];
  const { dispatch, map, leave } = await startRider(({ path }) => ({
    body: path.startsWith('/rentals?') ? lists.shift() : ride,
  }));
  dispatch(getActiveRentalSuccess([ride]));
  for (const _ of [...lists]) {
    dispatch(getActiveRental());
    await settle();
  }
  expect([map().allRentals, push.mock.calls]).toEqual([[ride], []]);
  leave();
});

test('a summary that can never be had is asked for for a while, and then no more', async () => {
  const ride = { id: 6, state: 'ACTIVE', vehicle: { id: 60 } } as Rental;
  let asked = 0;
  const { dispatch, leave } = await startRider(({ path }) => {
    if (path.startsWith('/rentals?')) return { body: [] };
    if (path.startsWith('/rentals/6')) asked++;
    return { status: 404 };
  });
  dispatch(getActiveRentalSuccess([ride]));
  const tries: number[] = [];
  for (let list = 0; list < 20; list++) {
    dispatch(getActiveRental());
    await settle();
    tries.push(asked);
  }
  expect([tries[9], tries[19]]).toEqual([10, 12]);
  leave();
});

test('a list that was asked for before the rider held a vehicle is asked for again', async () => {
  const hold = { id: 2, state: 'RESERVATION', vehicle: { id: 20 } } as Rental;
  const answers: ((reply: Reply) => void)[] = [];
  const { dispatch, map, leave } = await startRider(({ path }) =>
    path.startsWith('/rentals?') ? new Promise((resolve) => answers.push(resolve)) : { body: hold },
  );
  dispatch(getActiveRental());
  await settle();
  dispatch(createReservationSuccess(hold));
  await settle();
  answers[0]!({ body: [] });
  await settle();
  expect(map().rental).toEqual(hold);
  answers[1]!({ body: [hold] });
  await settle();
  expect([map().allRentals, map().getActiveRental.inProgress]).toEqual([[hold], false]);
  leave();
});

test('a ride is shown before any other call is answered, also to the sheets, and stays the same while nothing changes', async () => {
  const ride = { id: 3, state: 'ACTIVE', branchId: 7, vehicle: { id: 30 } };
  const { dispatch, map, store, leave } = await startRider(({ path }) =>
    path.startsWith('/rentals?') ? { body: [ride] } : new Promise(() => {}),
  );
  const listed = () => [
    map().allRentals[0],
    RentalService.endpoints.getActiveRentals.select()(store.getState()).data?.[0],
  ];
  dispatch(getActiveRental());
  await settle();
  const [first, shown] = listed();
  expect([first, shown]).toEqual([ride, ride]);
  dispatch(getActiveRental());
  await settle();
  expect(listed()[0]).toBe(first);
  expect(listed()[1]).toBe(shown);
  expect(map().getActiveRental.inProgress).toBe(false);
  leave();
});

test('when a booked ride has ended elsewhere, the map forgets its booking, its branches and its way back', async () => {
  const ride = { id: 4, state: 'ACTIVE', bookingId: 9, vehicle: { id: 40 } } as Rental;
  const { dispatch, map, store, leave } = await startRider(({ path }) =>
    /^\/(rentals|bookings\/)\?/.test(path) ? { body: [] } : { body: ride },
  );
  dispatch(getBookingsSuccess([{ id: 9, state: 'DELIVERED' } as ListedBooking]));
  dispatch(getActiveRentalSuccess([ride]));
  dispatch(setNavigateToStart(true));
  dispatch(getIntersectableBranchesSuccess({ intersectableBranches: [{ id: 7 } as never], branchId: 7 }));
  dispatch(getActiveRental());
  await settle();
  expect(map()).toMatchObject({
    navigateToStart: false,
    intersectableBranches: [],
    selectedVehicleBranchId: null,
  });
  expect(store.getState().bookings.getBookings.bookings).toEqual([]);
  leave();
});
