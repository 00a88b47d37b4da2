import { getBookings } from '#/bookings/actions';
import { NavigationService } from '#/foundation/navigation';
import { delay } from '#/foundation/values';
import { openAlert } from '#/platform/alert';
import { marksIn, openSignedIn, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { currentRides } from '../../sandbox/rides/rides';
import {
  bookingVehicle,
  cancelReservation,
  createReservation,
  extendReservationTime,
  getActiveRental,
  rentalOperation,
} from './actions';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function open(rider = 'demo') {
  const app = await openSignedIn(undefined, rider);
  await app.start();
  await pass(5000);
  const { control } = app.operator;
  // The first ones are taken by other riders.
  const scooter = vehiclesOf(control.tenant()).findLast(({ categoryId }) => categoryId === 1);
  const rides = () => app.state().map.allRentals;
  return { ...app, control, vehicleId: scooter?.id, rides };
}
type App = Awaited<ReturnType<typeof open>>;
const hold = ({ vehicleId }: App) => createReservation({ startRentalState: 'RESERVATION', vehicleId });
const ride = ({ vehicleId }: App) => createReservation({ startRentalState: 'ACTIVE', vehicleId });

test.each([
  ['a hold', hold, 'RESERVATION'],
  ['a ride', ride, 'ACTIVE'],
])('two taps ask for %s once', async (_, wish, state) => {
  const app = await open();
  app.dispatch(wish(app));
  app.dispatch(wish(app));
  await pass(1000);
  expect(app.control.received('POST /rentals')).toHaveLength(1);
  expect(app.rides().map((rental) => rental.state)).toEqual([state]);
});

test.each([
  ['is made, and its answer gets lost', { lost: 'after' }, 1, null],
  ['never arrives', { lost: 'before' }, 0, 'Slow internet connection'],
  ['is refused', { status: 500 }, 0, 'Error'],
] as const)('a hold that was %s', async (_, fault, count, alert) => {
  const app = await open();
  app.control.fail({ method: 'POST', path: '/rentals', ...fault });
  app.dispatch(hold(app));
  await pass(2000);
  expect(app.rides()).toHaveLength(count);
  expect(openAlert()?.title ?? null).toBe(alert);
  expect(app.state().map.createReservation.inProgress).toBe(false);
  // The second wish comes at once, while the app still looks what became of the first.
  if (!count) app.dispatch(hold(app));
  await pass(2000);
  expect(app.rides()).toHaveLength(1);
  expect(app.state().map.createReservation.inProgress).toBe(false);
});

test('who gets no answer may try again within half a minute, and finds the ride that came late', async () => {
  const app = await open();
  let answer = () => {};
  app.intercept(({ method, url }) =>
    method === 'POST' && url.endsWith('/rentals')
      ? new Promise((resolve) => {
          answer = () => resolve(undefined);
        })
      : Promise.resolve(undefined),
  );
  app.dispatch(ride(app));
  await pass(30_000);
  expect(app.state().map.createReservation.inProgress).toBe(false);
  expect(openAlert()?.title).toBe('Slow internet connection');
  answer();
  await pass(40_000);
  expect(app.rides()).toMatchObject([{ state: 'ACTIVE' }]);
});

test('a ride that was ended before the answer to its start came has not failed', async () => {
  const app = await open();
  app.intercept(async (request) => {
    if (request.method !== 'POST' || !request.url.endsWith('/rentals')) return undefined;
    const answer = await app.operator.app.fetch(request);
    await new Promise((resolve) => setTimeout(resolve, 40_000));
    return answer;
  });
  app.dispatch(ride(app));
  await pass(1000);
  app.dispatch(getActiveRental());
  await pass(1000);
  const [{ id }] = app.rides();
  app.dispatch(rentalOperation({ rentalId: id, state: 'END' }));
  await pass(60_000);
  expect([app.rides(), openAlert()]).toEqual([[], null]);
});

test('who parks another vehicle while the list is slow still hears what the ended ride has cost', async () => {
  const push = jest.spyOn(NavigationService, 'push').mockImplementation();
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  const app = await open('riding');
  app.dispatch(ride(app));
  await pass(1000);
  const [first, second] = app.rides();
  app.control.fail({ method: 'GET', path: '/rentals', delay: 20_000, times: 5 });
  app.control.fail({ method: 'GET', path: `/rentals/${first.id}`, delay: 20_000 });
  app.dispatch(rentalOperation({ rentalId: first.id, state: 'END' }));
  await pass(10_000);
  app.dispatch(rentalOperation({ rentalId: second.id, state: 'PARK' }));
  await pass(60_000);
  expect(push.mock.calls).toMatchObject([['Summary', { rental: { id: first.id } }]]);
});

test('minutes that the bank refuses to pay are told, and the hold stays as it was', async () => {
  const app = await open('holding');
  const [held] = app.rides();
  app.control.setRules({ declinesCards: true });
  app.dispatch(extendReservationTime({ rentalId: held.id, time: 15 }));
  await pass(1000);
  expect(openAlert()?.message).toMatch('Your bank has refused the payment.');
  expect(app.rides()).toMatchObject([{ endTime: held.endTime }]);
  expect(marksIn(app.state().map)).toEqual([]);
});

test('minutes that were bought are not offered as failed, and a hold that was given back is gone', async () => {
  const app = await open('holding');
  const [held] = app.rides();
  app.control.fail({ path: '/rentals/*/buy-reservation', lost: 'after' });
  app.dispatch(extendReservationTime({ rentalId: held.id, time: 15 }));
  app.dispatch(extendReservationTime({ rentalId: held.id, time: 15 }));
  await pass(1000);
  const [longer] = app.rides();
  expect(Date.parse(`${longer.endTime}`) - Date.parse(`${held.endTime}`)).toBe(15 * 60_000);
  app.control.fail({ method: 'DELETE', path: `/rentals/${held.id}`, lost: 'after' });
  app.dispatch(cancelReservation({ rentalId: held.id }));
  await pass(1000);
  expect([app.rides(), openAlert()]).toEqual([[], null]);
});

test('who wants as many minutes once more later on gets them, though the first answer got lost', async () => {
  const app = await open('holding');
  const [held] = app.rides();
  const more = extendReservationTime({ rentalId: held.id, time: 15 });
  app.control.fail({ path: '/rentals/*/buy-reservation', lost: 'after' });
  app.control.fail({ method: 'GET', path: '/rentals', lost: 'before', times: 4 });
  app.dispatch(more);
  await pass(10_000);
  expect(openAlert()?.title).toBe('Slow internet connection');
  await pass(11 * 60_000);
  app.dispatch(more);
  await pass(1000);
  expect(currentRides(app.control.rider('holding@fernwick.example')!)[0]?.reservationCost).toBe(100);
});

test('who presses again while the operator still works on their wish pays once', async () => {
  const app = await open('holding');
  const [held] = app.rides();
  const isSlow = /buy-reservation|\/bookings$/;
  app.intercept(async ({ method, url }) => {
    if (method === 'POST' && isSlow.test(url)) await delay(45_000);
    return undefined;
  });
  const [from, to] = [3, 5].map((days) => new Date(Date.now() + days * 86_400_000).toISOString());
  const trip = { branchId: 12, vehicleCategoryId: 5, startTime: from, endTime: to };
  const wishes = [
    extendReservationTime({ rentalId: held.id, time: 15 }),
    bookingVehicle({ ...trip, navigation: { navigate() {} } }),
  ];
  const { bookings } = app.state().bookings.getBookings;
  for (const wish of [...wishes, ...wishes]) {
    app.dispatch(wish);
    await pass(16_000);
  }
  await pass(60_000);
  app.dispatch(getBookings());
  await pass(1000);
  expect(app.state().bookings.getBookings.bookings).toHaveLength(bookings.length + 1);
  expect(currentRides(app.control.rider('holding@fernwick.example')!)[0]?.reservationCost).toBe(50);
});
