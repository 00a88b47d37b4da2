import type { Rental } from '#/foundation/records';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import { getRentalHistory } from './actions';

const MAY = Date.UTC(2026, 4);
const HOUR = 3_600_000;
/** Rides with these ids, the latest first, as the backend lists them. */
const ridesUpTo = (last: number) =>
  Array.from({ length: last }, (_, index) => {
    const id = last - index;
    return { id, endTime: new Date(MAY + id * HOUR).toISOString() } as Rental;
  });

test.each([0, 1, 5, 7])('each past ride is listed once, also when %d end meanwhile', async (count) => {
  let rides = ridesUpTo(23);
  const { dispatch, store, leave } = await startRider(({ path }) => {
    const [place, query] = path.split('?');
    const first = Number(new URLSearchParams(query).get('page')) * 5;
    return place === '/rentals' ? { body: rides.slice(first, first + 5) } : undefined;
  });
  const load = async (page: number) => {
    dispatch(getRentalHistory({ page }));
    for (let answer = 0; answer < 8; answer++) await settle();
  };
  for (const page of [0, 1]) await load(page);
  rides = ridesUpTo(23 + count);
  for (const page of [2, 3, 4, 5, 6]) await load(page);
  expect(store.getState().bookings.getRentals.rentals.map(({ id }) => id)).toEqual(rides.map(({ id }) => id));
  leave();
});
