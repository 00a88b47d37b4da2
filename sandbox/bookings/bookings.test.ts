/*
 * Plays a rider who searches, books, changes and cancels at two stations, and uses levers to act
 * for other riders and the station's staff. Each test calls atStation first, which signs in and
 * ties the helpers to one station. Times are made from the operator's clock in the station's zone,
 * then sent as wall-clock text for searches or as UTC for bookings. Refusals are recognised by the
 * errorCode in the answer.
 */
import { DateTime } from 'luxon';
import { signedIn } from '../trial';

const CENTRAL = 12;
const QUAY = 16;
const CAR = 5;

/** A time by the station's own clock, so many days from now. */
const wall = (now: number, days: number, hour: number, zone = 'Europe/Vienna') =>
  DateTime.fromMillis(now, { zone }).startOf('day').plus({ days }).set({ hour });
/**
 * Carries no offset, so the server has to read it in the station's zone; utc below names an exact
 * instant instead.
 */
const text = (time: DateTime) => time.toFormat("yyyy-MM-dd'T'HH:mm:ss");
const utc = (time: DateTime) => time.toUTC().toISO({ suppressMilliseconds: true }) as string;

/**
 * Without a zone, wall falls back to Vienna. A station elsewhere must pass its own, or the hours
 * are off.
 */
async function atStation(stationId: number, zone?: string) {
  const operator = await signedIn();
  const at = (days: number, hour: number) => wall(operator.clock.now(), days, hour, zone);
  const window = (start: DateTime, end: DateTime) => [{ startTime: text(start), endTime: text(end) }];
  return {
    ...operator,
    at,
    async free(start: DateTime, end: DateTime, more = {}) {
      const search = { stationId, timeSlots: window(start, end), dateFilterType: 'SPECIFIC', ...more };
      // The car category must be listed even when nothing is free, because find would otherwise
      // give undefined and the next line would throw.
      const [{ availableCategories }] = await operator.ask('POST', '/bookings/available-stations', search);
      return availableCategories.find(({ id }: { id: number }) => id === CAR).availableTimeSlots;
    },
    returns: (start: DateTime, from: DateTime, to: DateTime) =>
      operator.ask('POST', '/bookings/available-dropoff-time-slots', {
        startStationId: stationId,
        endStationId: stationId,
        bookingStartTime: text(start),
        timeSlots: window(from, to),
        dateFilterType: 'FLEXIBLE',
      }),
    // The extra fields are spread last, so a test can replace a default such as branchId.
    book: (start: DateTime, end: DateTime, more = {}) =>
      operator.ask('POST', '/bookings', {
        startTime: utc(start),
        endTime: utc(end),
        branchId: String(stationId),
        vehicleCategoryId: CAR,
        additions: [],
        rentalType: 'PERSONAL',
        userGroupCode: null,
        ...more,
      }),
  };
}

test('what was free when the rider looked is refused once others took it, and can be asked for', async () => {
  const { at, free, book, ask, control } = await atStation(CENTRAL);
  const [start, end] = [at(6, 10), at(6, 12)];
  expect(await free(start, end)).toHaveLength(1);
  control.pull('Bookable stations', 'Central Station', 'Others book everything');
  expect(await free(start, end)).toEqual([]);
  expect((await book(start, end)).errorCode).toBe('B409');

  // A request skips the check for free vehicles, so it succeeds for the very times that were just
  // refused.
  const { id, state } = await book(start, end, { bookingRequest: true });
  expect(state).toBe('PENDING');
  control.pull('Booking requests', `demo@fernwick.example ${id}`, 'Approve');
  expect((await ask('GET', `/bookings/${id}`)).state).toBe('APPROVED');
});

test("a station's wall clock says when, wherever the rider is", async () => {
  const { at, free } = await atStation(QUAY, 'Europe/London');
  const [start, end] = [at(6, 10), at(6, 12)];
  // London is an hour behind Vienna, so 10:00 read in the wrong zone would miss by an hour.
  const [slot] = await free(start, end);
  expect([Date.parse(slot.startTime), Date.parse(slot.endTime)]).toEqual([start.toMillis(), end.toMillis()]);
});

test('a vehicle comes back, and a booking grows, until the next one begins', async () => {
  const { at, book, returns, ask } = await atStation(QUAY, 'Europe/London');
  const next = [at(6, 18), at(6, 20)] as const;
  const { id } = await book(at(6, 10), at(6, 12));
  // The quay lends two cars, so these two bookings leave none from 18:00 to 20:00. The first
  // booking is over by then and doesn't count.
  for (let vehicle = 0; vehicle < 2; vehicle++) await book(...next);
  const [slot, ...more] = await returns(at(6, 14), at(6, 0), at(7, 0));
  expect(more).toEqual([]);
  expect([Date.parse(slot.startTime), Date.parse(slot.endTime)]).toEqual([
    at(6, 14).toMillis(),
    next[0].toMillis(),
  ]);

  const { extendable, extendableUpToTime } = await ask('GET', `/bookings/${id}/extendable`);
  expect([extendable, Date.parse(extendableUpToTime)]).toEqual([true, next[0].toMillis()]);
  const longer = (end: DateTime) => ask('PATCH', `/bookings/${id}`, { endTime: utc(end) });
  // 19:00 reaches into the next bookings. Ending exactly at 18:00 is accepted below, because
  // stretches that merely touch don't collide.
  expect((await longer(at(6, 19))).errorCode).toBe('B409');
  expect(Date.parse((await longer(next[0])).endTime)).toBe(next[0].toMillis());
  expect((await ask('GET', `/bookings/${id}/extendable`)).extendable).toBe(false);
});

test('a full station takes no vehicle back, and some take no requests', async () => {
  const { at, book } = await atStation(CENTRAL);
  expect((await book(at(6, 10), at(6, 12), { endBranchId: 15 })).errorCode).toBe('B415');
  // Station 13 does lend category 2, so the refusal comes from its taking no requests.
  const request = { branchId: '13', vehicleCategoryId: 2, bookingRequest: true };
  expect((await book(at(6, 10), at(6, 12), request)).errorCode).toBe('B416');
});

test('a vehicle that was brought waits for its rider, and for nobody once they have cancelled', async () => {
  const { clock, book, ask, control } = await atStation(CENTRAL);
  const begin = DateTime.fromMillis(clock.now()).plus({ minutes: 5 }).startOf('minute');
  const { id } = await book(begin, begin.plus({ hours: 2 }));
  // A booking is confirmed once more than five seconds have passed, and the lever for bringing the
  // vehicle is offered for confirmed bookings only.
  clock.advance(10_000);
  control.pull('Booked vehicles', `demo@fernwick.example ${id}`, 'Bring the vehicle');
  const { state, vehicle } = await ask('GET', `/bookings/${id}`);
  expect([state, vehicle.categoryId]).toEqual(['DELIVERED', CAR]);
  const reserve = () => ask('POST', '/rentals', { vehicleId: vehicle.id, startRentalState: 'RESERVATION' });
  // Even the rider who booked it can't reserve the waiting vehicle as an ordinary rental.
  expect((await reserve()).errorCode).toBe('R201');
  await ask('DELETE', `/bookings/${id}`);
  expect((await reserve()).errorCode).toBeUndefined();
});
