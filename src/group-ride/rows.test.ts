/*
 * Checks how rides become numbered rows, and which group actions follow from two successive lists
 * of rentals. The helpers build small records on one fixed day in UTC, so that a test needs only a
 * clock time. The row tests compare short strings made by brief, while the tests of followRentals
 * look at the actions' types and at the payload of an ended ride.
 */
import type { Rental } from '#/foundation/records';
import { buildGroupRows, type GroupRow, groupRowSubtitle } from './rows';
import { type GroupRideState, groupRideReducer, initialGroupRideState } from './state';
import { followRentals } from './watcher';

const at = (time: string) => Date.parse(`2026-03-05T${time}Z`);
/**
 * Ride 4 gets vehicle 40 with the code FW4. Without a start, startTime stays undefined, and the
 * fields in more override the others.
 */
const rental = (id: number, start?: string, more: Partial<Rental> = {}) =>
  ({
    id,
    state: 'ACTIVE',
    phaseState: 'DRIVING',
    vehicle: { id: id * 10, code: `FW${id}` },
    startTime: start && `2026-03-05T${start}Z`,
    ...more,
  }) as Rental;
const waits = (number: number, rentalId?: number) => ({
  vehicleId: 1000 + number,
  code: `W${number}`,
  categoryId: 1,
  number,
  rentalId,
});
const group = (more: Partial<GroupRideState> = {}): GroupRideState => ({ ...initialGroupRideState, ...more });
const brief = (rows: GroupRow[]) =>
  rows.map(({ number, key, state, isBusy }) => `${number} ${key} ${state}${isBusy ? ' busy' : ''}`);

test('rides are numbered by their start, and keep their numbers once the group knows them', () => {
  // Ride 6 starts first. Rides 4 and 5 start together, so the lower id goes ahead, and ride 7 has
  // no start and comes last.
  const rides = [rental(7), rental(5, '10:05:00'), rental(6, '10:00:00'), rental(4, '10:05:00')];
  const first = brief(buildGroupRows(rides, group(), null));
  expect(first).toEqual(['1 rental-6 riding', '2 rental-4 riding', '3 rental-5 riding', '4 rental-7 riding']);
  // Runs the actions through the reducer, then checks that the stored numbers equal the
  // provisional ones.
  const listed = followRentals(group(), { rentals: rides }, undefined).reduce(groupRideReducer, group());
  expect(brief(buildGroupRows(rides, listed, null))).toEqual(first);
});

test('rides, ended ones and vehicles that wait stand in the order of their numbers', () => {
  // Ride 33 isn't among the active rentals, so vehicle 3 keeps its waiting row and is busy.
  // Vehicle 5 belongs to ride 1, which has a row already, and drops out. Vehicle 2 is busy only
  // through the action passed in below.
  const state = group({
    rentalNumbers: { 1: 1, 9: 4 },
    lastNumber: 5,
    waiting: [waits(2), waits(3, 33), waits(5, 1)],
    ended: [{ rental: rental(9, '09:00:00'), minutes: 21, dock: 'Old Pier' }],
  });
  const rows = buildGroupRows([rental(1, '10:00:00', { phaseState: 'PARKING' })], state, {
    waitingNumber: 2,
  });
  expect(brief(rows)).toEqual([
    '1 rental-1 parked',
    '2 waiting-2 waiting busy',
    '3 waiting-3 waiting busy',
    '4 rental-9 ended',
  ]);
  // Ride 1 has run for 1 minute and 59 seconds, which is cut to 1. The ended ride shows its stored
  // 21 minutes.
  expect(rows.map((row) => groupRowSubtitle(row, at('10:01:59')))).toEqual([
    { kind: 'minutes', minutes: 1 },
    { kind: 'none' },
    { kind: 'none' },
    { kind: 'minutesAtDock', minutes: 21, dock: 'Old Pier' },
  ]);
});

const list = (time: string, ...rentals: Rental[]) => ({ rentals, fulfilledAt: at(time) });
const one = rental(1, '10:00:00', { station: { returnStationId: '42' } });
const two = rental(2, '10:20:20');

test.each([
  ['20.5 minutes make 21', '10:20:24', '10:20:30', 21],
  ['lists too far apart don’t say when the ride ended', '10:19:45', '10:20:30', undefined],
])('%s', (_, before, after, minutes) => {
  // Ride 1 began at 10:00:00, so it is 20.5 minutes old at the later list. Lists 6 seconds apart
  // give a duration, lists 45 seconds apart give none. The station's id is text in the ride and a
  // number in the list, and must match all the same.
  const actions = followRentals(group({ isSetUp: true }), list(after, two), list(before, one, two), [
    { id: 42, name: 'Old Pier' },
  ]);
  expect(actions.map(({ type }) => type)).toEqual(['groupRide/rentalsListed', 'groupRide/rentalEnded']);
  expect(actions[1]).toHaveProperty('payload', { rental: one, dock: 'Old Pier', minutes });
});

// The last column names the expected actions in order, without their groupRide prefix. An empty
// one means that no action may come.
test.each([
  ['the last ride ends and nothing waits', group({ isSetUp: true }), [one], [], ['groupReset']],
  [
    'the last ride ends and a vehicle waits',
    group({ isSetUp: true, waiting: [waits(2)] }),
    [one],
    [],
    ['rentalEnded'],
  ],
  ['a group is set up and nothing has begun', group({ isSetUp: true }), [], [], []],
  ['a single ride ends', group(), [one], [], []],
  ['a second ride begins', group(), [one], [one, two], ['rentalsListed']],
])('%s', (_, state, before, after, changes) => {
  const actions = followRentals(state, list('11:00:06', ...after), list('11:00:00', ...before));
  expect(actions.map(({ type }) => type)).toEqual(changes.map((name) => `groupRide/${name}`));
});
