/*
 * Checks that one wanted trip ends as one booking, even when answers get lost, come late or are
 * errors, and that the draft is turned into the right arguments and additions. Most tests open the
 * app against a simulated operator, break chosen calls and confirm the same draft again. They then
 * compare the returned ids with the number of POST calls or the length of the bookings list. Time
 * is faked, so a promise that waits for a timer settles only while the clock is moved on with
 * pass. The tables at the end call the pure functions directly.
 */
import { cancelBooking, getBookings } from '#/bookings/actions';
import { delay } from '#/foundation/values';
import { openApp, pass, uninstallApp } from '#tests/app';
import type { BookingRequestDraft, CategoryOption } from '../draft';
import type { VehicleAddition } from '../vehicle-service';
import { chooseOffered } from './additions';
import { toCreationArgs } from './creation-args';
import { isTaken, sendBooking } from './send';

const car = { id: 5, name: 'Car', pricing: {} } as CategoryOption;
/**
 * The trip that the tests share: two hours, private, without a reason. Sending it unchanged a
 * second time is what "the same trip" means below.
 */
const draft: BookingRequestDraft = {
  branchId: 12,
  startStation: { id: 12, name: 'Central Station', timeZoneId: 'Europe/Vienna' },
  vehicleCategory: car,
  rentalType: 'PERSONAL',
  startTime: new Date('2026-06-01T08:00:00.000Z'),
  endTime: new Date('2026-06-01T10:00:00.000Z'),
};

beforeEach(async () => {
  // The clock starts twelve days before the trip, so the booking lies in the future. setImmediate
  // stays real, so work queued with it runs without moving the clock.
  jest.useFakeTimers({ doNotFake: ['setImmediate'], now: Date.parse('2026-05-20T10:00:00Z') });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start() {
  const app = await openApp();
  await app.start();
  await app.signIn();
  // Loads the bookings once, so that a test can read the length of the list before it books.
  app.dispatch(getBookings());
  await pass();
  const { control } = app.operator;
  return {
    ...app,
    control,
    /** The new booking's id, or "failed". */
    async confirm(wanted = draft) {
      // Both outcomes are handled at once, before the clock moves. A rejection during pass would
      // otherwise have no handler yet.
      const answer = sendBooking(wanted, false).then(
        ({ id }) => id,
        () => 'failed' as const,
      );
      // Gives the sending one minute of fake time, including its further attempts. Awaiting the
      // answer first would hang, because nothing would move the clock.
      await pass(60_000);
      return answer;
    },
    // Counts across the whole test, not per confirmation.
    calls: () => control.received('POST /bookings').length,
  };
}

test('a booking whose answer got lost is found, not made again', async () => {
  const { confirm, control, calls } = await start();
  // "after" loses the answer once the operator has booked; "before" loses the call on its way
  // there.
  control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
  const first = await confirm();
  expect(first).toEqual(expect.any(Number));
  // The same trip booked once more is a second vehicle, not the first one again.
  expect(await confirm()).not.toBe(first);
  // One POST for each of the two trips; finding the first booking took no further one.
  expect(calls()).toBe(2);
});

test('as long as nobody knows what became of it, nothing is sent again', async () => {
  const { confirm, control, calls } = await start();
  control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
  // Four failing look-ups keep the first two confirmations from learning anything. The third gets
  // an id while the count of POST calls stays at 1.
  control.fail({ method: 'GET', path: '/bookings/', lost: 'before', times: 4 });
  expect([await confirm(), await confirm()]).toEqual(['failed', 'failed']);
  expect(await confirm()).toEqual(expect.any(Number));
  expect(calls()).toBe(1);
});

// The number is how many bookings the list has gained at the end. Cancelling gives 1, as the lost
// booking goes and a new one comes; moving gives 2, as the moved booking stays beside the new one.
test.each([
  ['cancels', 1],
  ['moves', 2],
])('who %s a booking whose answer got lost, and wants the trip after all, has it', async (how, more) => {
  const { confirm, control, dispatch, state } = await start();
  const list = async () => {
    dispatch(getBookings());
    await pass();
    return state().bookings.getBookings.bookings.map(({ id }) => id);
  };
  const before = await list();
  control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
  control.fail({ method: 'GET', path: '/bookings/', lost: 'before', times: 3 });
  expect(await confirm()).toBe('failed');
  // The rider was only told of a failure, so the lost booking is recognised as the one id that
  // wasn't on the list before.
  const bookingId = (await list()).find((id) => !before.includes(id))!;
  if (how === 'cancels') dispatch(cancelBooking({ bookingId }));
  else await confirm({ ...draft, bookingId, endTime: new Date('2026-06-01T11:00:00.000Z') });
  // The cancellation isn't awaited, so it gets time to finish before the trip is confirmed again.
  await pass(5000);
  expect(await confirm()).toEqual(expect.any(Number));
  expect(await list()).toHaveLength(before.length + more);
});

test('a booking whose answer got lost is still found when another was made since', async () => {
  const { confirm, control, calls } = await start();
  control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
  control.fail({ method: 'GET', path: '/bookings/', lost: 'before', times: 3 });
  expect(await confirm()).toBe('failed');
  // Ends an hour later than the lost booking, which makes it a different trip. It needs a POST of
  // its own, and the first draft afterwards must lead to the lost booking and not to this one.
  const other = await confirm({ ...draft, endTime: new Date('2026-06-01T11:00:00.000Z') });
  const found = await confirm();
  expect([typeof other, typeof found, other === found]).toEqual(['number', 'number', false]);
  expect(calls()).toBe(2);
});

test('who comes back after a lost answer, and has left out the reason, has one vehicle', async () => {
  const { confirm, control, calls } = await start();
  control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
  control.fail({ method: 'GET', path: '/bookings/', lost: 'before', times: 3 });
  expect(await confirm({ ...draft, reason: 'Moving house' })).toBe('failed');
  // The reason is gone from the draft, yet no second POST goes out: a changed reason doesn't make
  // it another trip.
  expect(await confirm()).toEqual(expect.any(Number));
  expect(calls()).toBe(1);
});

test('a server that stumbles after it has booked isn’t asked for a second vehicle', async () => {
  const { confirm, control, intercept, operator, calls } = await start();
  // Undefined lets a request go on as usual; a returned response takes the place of the operator's
  // answer.
  intercept(async (request) => {
    if (request.method !== 'POST' || !request.url.endsWith('/bookings')) return undefined;
    // The operator really books before the 500 is returned. The interceptor stays in place, so a
    // second POST would be booked and counted as well.
    await operator.app.fetch(new Request(request.url, request));
    return Response.json({ errorCode: 'X500', userMessage: 'Something broke.' }, { status: 500 });
  });
  control.fail({ method: 'GET', path: '/bookings/', lost: 'before', times: 3 });
  expect(await confirm()).toBe('failed');
  expect(await confirm()).toEqual(expect.any(Number));
  expect(calls()).toBe(1);
});

test('a booking that was on its way when the phone ended the app is found, not made again', async () => {
  const { intercept, operator, calls } = await start();
  intercept(async (request) => {
    if (request.method !== 'POST' || !request.url.endsWith('/bookings')) return undefined;
    await operator.app.fetch(new Request(request.url, request));
    // Never settles, like a call whose app has ended before the answer came.
    return new Promise(() => {});
  });
  sendBooking(draft, false).catch(() => {});
  await pass(3000);
  // Opened with the same operator, which still holds the booking. What the first app knew about
  // the call has to be picked up again by the second one.
  const reopened = await openApp(operator);
  await reopened.start();
  await pass(5000);
  const booking = sendBooking(draft, false);
  await pass(10_000);
  expect((await booking).id).toEqual(expect.any(Number));
  expect(calls()).toBe(1);
});

test('who confirms again while the operator still works on the booking has one vehicle', async () => {
  const { confirm, intercept, dispatch, state } = await start();
  const count = () => state().bookings.getBookings.bookings.length;
  const before = count();
  intercept(async ({ method, url }) => {
    // 130 seconds outlast both confirmations, which take 60 each, so both fail before the operator
    // has seen the booking. The 120 seconds afterwards bring the clock to 240. A second POST sent
    // after 60 seconds would have arrived at 190 and would show up in the list.
    if (method === 'POST' && url.endsWith('/bookings')) await delay(130_000);
    return undefined;
  });
  expect([await confirm(), await confirm()]).toEqual(['failed', 'failed']);
  await pass(120_000);
  dispatch(getBookings());
  await pass();
  expect(count()).toBe(before + 1);
});

test('who is refused while the operator still works on the booking has one vehicle, too', async () => {
  const { confirm, intercept, operator } = await start();
  const sent: Request[] = [];
  intercept(async (request) => {
    if (request.method !== 'POST' || !request.url.endsWith('/bookings')) return undefined;
    // Keeps a copy, so that the first call can still be delivered after it has failed for the app.
    sent.push(new Request(request.url, request));
    if (sent.length === 1) throw new TypeError('Network request failed');
    return Response.json({ errorCode: 'B409', userMessage: 'One moment, please.' }, { status: 409 });
  });
  expect([await confirm(), await confirm()]).toEqual(['failed', 'failed']);
  // The first call reaches the operator only now, after the second was refused with 409. The
  // refusal thus says nothing about the first call, and the third confirmation has to find its
  // booking without another POST.
  await operator.app.fetch(sent[0]!);
  expect(await confirm()).toEqual(expect.any(Number));
  expect(sent).toHaveLength(2);
});

test('a call that never arrived is sent again', async () => {
  const { confirm, control } = await start();
  // The operator never got this call, so there is no booking to find and the second confirmation
  // has to send it again.
  control.fail({ method: 'POST', path: '/bookings', lost: 'before' });
  expect(await confirm()).toBe('failed');
  expect(await confirm()).toEqual(expect.any(Number));
});

test('a vehicle that somebody else has taken is known as taken', async () => {
  const { confirm, control } = await start();
  const ask = async () => {
    const answer = isTaken(draft);
    await pass();
    return answer;
  };
  expect(await ask()).toBe(false);
  control.pull('Bookable stations', 'Central Station', 'Others book everything');
  // The same question was answered with false a moment ago. It turns true because isTaken forces a
  // new fetch instead of using the kept answer.
  expect([await confirm(), await ask()]).toEqual(['failed', true]);
});

// Each row has a title, the fields laid over the shared draft, and the part of the arguments that
// must come out. A blank reason is left out of a new booking, but an emptied one is sent as empty
// text for an existing booking, where it has to replace the old reason.
test.each<[string, Partial<BookingRequestDraft>, object]>([
  [
    'a new one',
    { reason: ' ', userGroupCode: 'ACME' },
    { userGroupCode: null, endBranchId: 12, reason: undefined },
  ],
  ['for a company', { rentalType: 'BUSINESS', userGroupCode: 'ACME' }, { userGroupCode: 'ACME' }],
  ['returned where the old booking said', { endBranchId: 16, bookingId: 7 }, { endBranchId: 16 }],
  ['an emptied reason', { reason: '', bookingId: 7 }, { reason: '' }],
  [
    'before the additions are known',
    { pendingAdditionCodes: ['INSURANCE'], bookingId: 7 },
    { additions: ['INSURANCE'] },
  ],
])('what the operator is told: %s', (_, fields, expected) => {
  const args = toCreationArgs({ ...draft, ...fields });
  // toMatchObject wants a key to exist even when undefined is expected, so the reason is put in
  // first and overwritten if the arguments have one.
  expect({ reason: undefined, ...args }).toMatchObject(expected);
  expect(args.startTime).toBe('2026-06-01T08:00:00Z');
});

const addition = (id: number, code: string, entitled = false) => ({ id, code, entitled }) as VehicleAddition;
const [seat, insurance, rack] = [
  addition(1, 'SEAT', true),
  addition(2, 'INSURANCE'),
  addition(3, 'RACK'),
] as const;
/**
 * Booked with INSURANCE and INTERNAL. The second is on no list of offers, so it can only be
 * carried along by its code.
 */
const edited = {
  ...draft,
  editMode: 'edit',
  originalPricingArgs: { vehicleCategoryId: 5, additions: ['INSURANCE', 'INTERNAL'] },
} as BookingRequestDraft;

// Each row has a title, the draft before, the codes chosen from the offer in their order, and the
// codes that stay pending. In the fourth row RACK was never booked and goes, INTERNAL was booked
// and stays pending, and SEAT joins because the rider is entitled to it.
test.each<[string, BookingRequestDraft, string[], string[] | undefined]>([
  ['a new booking has what the rider owns', draft, ['SEAT'], undefined],
  [
    'an edited one keeps its own, also what is on no list',
    { ...edited, pendingAdditionCodes: ['INSURANCE', 'INTERNAL'] },
    ['SEAT', 'INSURANCE'],
    ['INTERNAL'],
  ],
  [
    'another vehicle comes without what it has no row for',
    { ...edited, vehicleCategory: { ...car, id: 6 }, additions: [rack, insurance] },
    ['INSURANCE', 'SEAT'],
    undefined,
  ],
  [
    'what is no longer on offer goes, unless it was booked',
    { ...edited, additions: [rack, addition(9, 'INTERNAL')] },
    ['SEAT'],
    ['INTERNAL'],
  ],
  [
    'what came along for free isn’t paid elsewhere',
    { ...draft, additions: [addition(2, 'INSURANCE', true)] },
    ['SEAT'],
    undefined,
  ],
])('additions: %s', (_, before, codes, pending) => {
  // The offer is the same for every row: SEAT, which comes with the entitlement, and INSURANCE,
  // which doesn't. RACK is never on offer.
  const { additions, pendingAdditionCodes } = chooseOffered(before, [seat, insurance]);
  expect(additions.map(({ code }) => code)).toEqual(codes);
  expect(pendingAdditionCodes).toEqual(pending);
});
