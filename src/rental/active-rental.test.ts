import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { settle } from '#tests/app';
import { type Reply, startRider } from '#tests/backend';
import {
  checkRewardStations,
  createReservationSuccess,
  getActiveRental,
  getActiveRentalSuccess,
} from './actions';

test('an answer that was overtaken by a newer one doesn’t bring an ended ride back', async () => {
  const push = jest.spyOn(NavigationService, 'push').mockImplementation();
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  const ride = { id: 1, state: 'ACTIVE', vehicle: { id: 10 } } as Rental;
  const answers: ((reply: Reply) => void)[] = [];
  const { dispatch, map, leave } = await startRider(({ path }) =>
    path.startsWith('/rentals?') ? new Promise((resolve) => answers.push(resolve)) : { body: ride },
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
