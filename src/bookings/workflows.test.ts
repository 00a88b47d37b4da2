import {
  cancelBooking,
  clearCanceledBookings,
  clearRentalHistory,
  getBookings,
  getCanceledBookings,
  getRentalHistory,
} from '#/bookings/actions';
import { now } from '#/foundation/dates/clock';
import type { LngLat } from '#/foundation/records';
import { openAlert } from '#/platform/alert';
import {
  bookingVehicle,
  getActivebookingVehicle,
  getActiveRental,
  pickUpVehicle,
  setBookingFilters,
  setRegionInfo,
} from '#/rental/actions';
import { marksIn, openApp, pass, uninstallApp } from '#tests/app';
import { bookingsBy } from '../../sandbox/bookings/bookings';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start(rider = 'demo') {
  const app = await openApp();
  await app.start();
  await app.signIn(rider);
  const bookings = () => app.state().bookings;
  return {
    ...app,
    control: app.operator.control,
    bookings,
    upcoming: () => bookings().getBookings.bookings,
    canceled: () => bookings().getCanceledBookings.canceledBookings,
    async ask(...actions: Parameters<typeof app.dispatch>[0][]) {
      for (const action of actions) app.dispatch(action);
      await pass();
    },
  };
}

test('the next booking comes first and as a whole, with what its additions are', async () => {
  const { ask, upcoming, bookings, control } = await start();
  await ask(getBookings());
  const [next, ...later] = upcoming().map(({ additions, ...booking }) => booking);
  const sent = [...later, { ...next, additions: ['GONE', 'INSURANCE'] }];
  control.fail({ path: '/bookings/', body: sent });
  await ask(getBookings());
  expect(upcoming().map(({ id }) => id)).toEqual([next, ...later].map((booking) => booking?.id));
  expect(upcoming()[0]?.additions).toMatchObject([{ name: 'Full protection' }]);
  expect(bookings().detailedActiveBooking.booking?.id).toBe(next?.id);
});

test('two taps in the older dialog book once', async () => {
  const { ask, control } = await start();
  const inHours = (hours: number) => new Date(now() + hours * 3_600_000).toISOString();
  const wish = { branchId: 12, vehicleCategoryId: 5, startTime: inHours(2), endTime: inHours(4) };
  const book = bookingVehicle({ ...wish, navigation: { navigate() {} } });
  await ask(book, book);
  expect(control.received('POST /bookings')).toHaveLength(1);
});

test('a canceled booking is gone from the map and from the list, and stands among the canceled ones', async () => {
  const { ask, upcoming, canceled, state } = await start('booked');
  await ask(getActivebookingVehicle(), getBookings());
  const bookingId = state().map.rental.id!;
  expect(upcoming().map(({ id }) => id)).toContain(bookingId);
  const resetCanceledBookingsPage = jest.fn();
  await ask(cancelBooking({ bookingId, resetCanceledBookingsPage }));
  expect([state().map.rental, state().map.stateBooking]).toEqual([{}, '']);
  expect(upcoming().map(({ id }) => id)).not.toContain(bookingId);
  expect(canceled()[0]?.id).toBe(bookingId);
  expect(resetCanceledBookingsPage).toHaveBeenCalled();
});

test('a booking that was due is no longer announced once another phone has canceled it', async () => {
  const { ask, upcoming, control } = await start('booked');
  await ask(getActivebookingVehicle(), getBookings());
  const [due] = bookingsBy(control.rider('booked@fernwick.example')!);
  expect(upcoming().map(({ id }) => id)).toContain(due?.id);
  Object.assign(due ?? {}, { state: 'CANCELED' });
  await ask(getActivebookingVehicle());
  expect(upcoming().map(({ id }) => id)).not.toContain(due?.id);
});

test('where a booked ride had to end says nothing of the next ride, also when another phone has ended it', async () => {
  const { ask, bookings, control } = await start('booked');
  const rider = control.rider('booked@fernwick.example')!;
  const bookingId = bookingsBy(rider)[0]!.id;
  await ask(getActivebookingVehicle());
  await ask(pickUpVehicle({ bookingId }));
  expect(bookings().activeRentalBooking.booking?.id).toBe(bookingId);
  control.endRides(rider);
  await ask(getActiveRental());
  expect(bookings().activeRentalBooking.booking).toBeNull();
});

test('a cancellation whose answer got lost has worked', async () => {
  const { ask, upcoming, canceled, bookings, control } = await start();
  await ask(getBookings());
  const bookingId = upcoming()[0]!.id;
  control.fail({ method: 'DELETE', path: '/bookings/*', lost: 'gateway' });
  await ask(cancelBooking({ bookingId }));
  expect([canceled()[0]?.id, openAlert()]).toEqual([bookingId, null]);
  expect(bookings().cancelBooking.errors).toBeUndefined();
});

test('the next page is found also when a whole page of trips was added meanwhile', async () => {
  const { ask, bookings, canceled, control } = await start();
  await ask(getCanceledBookings({ page: 0 }));
  const listed = canceled().length;
  control.fail({ path: '/bookings/', body: canceled().map((booking) => ({ ...booking, additions: [] })) });
  await ask(getCanceledBookings({ page: 1 }));
  expect(control.received('GET /bookings/').at(-1)?.query.page).toBe('2');
  expect([canceled().length >= listed, marksIn(bookings())]).toEqual([true, []]);
});

test('an operator who answers each page behind the last one with that is not asked for ever', async () => {
  const { ask, bookings, canceled, control } = await start();
  await ask(getCanceledBookings({ page: 0 }));
  const listed = canceled().length;
  const last = canceled().map((booking) => ({ ...booking, additions: [] }));
  control.fail({ path: '/bookings/', body: last, times: 50 });
  await ask(getCanceledBookings({ page: 1 }));
  expect([canceled().length, marksIn(bookings())]).toEqual([listed, []]);
});

test('a ride that ends while the rider looks through the past ones is there once, and so is each other', async () => {
  const { ask, bookings, control } = await start();
  await ask(getRentalHistory({ page: 0 }));
  const [latest, ...others] = bookings().getRentals.rentals;
  await ask(clearRentalHistory());
  control.fail({ path: '/rentals', body: others });
  await ask(getRentalHistory({ page: 0 }));
  control.fail({ path: '/rentals', body: others.slice(-1).concat({ ...others[0]!, id: 1, endTime: null }) });
  await ask(getRentalHistory({ page: 1 }));
  expect(bookings().getRentals.rentals.map(({ id }) => id)).toEqual([
    ...[latest, ...others].map((ride) => ride?.id),
    1,
  ]);
});

test('pages that arrive after the rider has closed their list are dropped', async () => {
  const { ask, bookings, canceled, control } = await start();
  await ask(getRentalHistory({ page: 0 }), getCanceledBookings({ page: 0 }));
  expect([bookings().getRentals.rentals.length, canceled().length]).toEqual([4, 10]);
  control.fail({ path: '/rentals', delay: 1000 });
  control.fail({ path: '/bookings/', delay: 1000 });
  await ask(getRentalHistory({ page: 1 }), getCanceledBookings({ page: 1 }));
  await ask(clearRentalHistory(), clearCanceledBookings());
  await pass(2000);
  expect([bookings().getRentals.rentals, canceled(), marksIn(bookings())]).toEqual([[], [], []]);
});

test('stations that can lend a vehicle are looked for around the map, for a time to come', async () => {
  const { ask, bookings, control, state } = await start();
  const [lng, lat] = state().map.branch.find(({ id }) => id === 12)!.position!.coordinates;
  const corner = (degrees: number): LngLat => [lng + degrees, lat + degrees];
  const inHours = (hours: number) => new Date(now() + hours * 3_600_000).toISOString();
  const search = (from: number, map = {}) => {
    const calendar = { startTime: inHours(from), endTime: inHours(from + 3) };
    return setBookingFilters({ filters: { map, calendar, additionalFilters: [] } });
  };
  const found = () => bookings().availableStations.stations.map(({ branch }) => branch.id);

  const here = { ne: corner(0.002), sw: corner(-0.002) };
  await ask(setRegionInfo({ viewport: here }), search(24));
  expect(found()).toEqual([12]);
  await ask(search(-1));
  expect([found(), state().map.bookingFilters.calendar, marksIn(bookings())]).toEqual([[], {}, []]);

  // The map shows the place already, and so won't ask by itself.
  await ask(search(24, { place_name: 'Here' }));
  await pass(5000);
  expect(found()).toEqual([12]);

  // The rider moves the map on during a search.
  control.fail({ path: '/bookings/available-stations', delay: 1000 });
  const away = setRegionInfo({ viewport: { ne: corner(1.002), sw: corner(0.998) } });
  await ask(away, search(24), setRegionInfo({ viewport: here }));
  await pass(5000);
  expect(found()).toEqual([12]);
  expect(control.received('/bookings/available-stations')).toHaveLength(4);
});
