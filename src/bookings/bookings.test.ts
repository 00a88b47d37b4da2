import { logoutUser } from '#/foundation/actions/auth';
import { resetClock, setClock } from '#/foundation/dates/clock';
import { toFailure } from '#/foundation/failure';
import type { Rental } from '#/foundation/records';
import * as actions from './actions';
import { resolveBookingBranchId, resolveVehicleSelectionBranchId, stationMoment } from './booking-station';
import { bookingsReducer } from './state';

const after = (...all: Parameters<typeof bookingsReducer>[1][]) =>
  all.reduce<ReturnType<typeof bookingsReducer> | undefined>(bookingsReducer, undefined)!;
const rides = (...ids: number[]) => actions.getRentalHistorySuccess(ids.map((id) => ({ id }) as Rental));

test('past rides come page after page, and anew after a clear', () => {
  const seen = (...all: Parameters<typeof after>) => after(...all).getRentals.rentals.map(({ id }) => id);
  expect(seen(rides(1, 2), rides(3), rides())).toEqual([1, 2, 3]);
  expect(seen(rides(1, 2), actions.clearRentalHistory(), rides(1))).toEqual([1]);
  // One ride has ended meanwhile, so the last one of the first page comes again.
  expect(seen(rides(3, 2), rides(2, 1))).toEqual([3, 2, 1]);
  const ended = (id: number, endTime: string) => ({ id, endTime }) as Rental;
  const [third, second, first] = [ended(3, '2026-05-03'), ended(2, '2026-05-02'), ended(1, '2026-05-01')];
  const page = (...all: Rental[]) => actions.getRentalHistorySuccess(all);
  expect(seen(page(second), page(third, second, first))).toEqual([3, 2, 1]);
});

test('the rider is told of a failed cancellation until they have seen it, or until one works', () => {
  const failed = actions.cancelBookingFail(toFailure('No'));
  expect(after(failed).cancelBooking.errors).toBeDefined();
  for (const end of [actions.clearCancelBookingErrors(), actions.cancelBookingSuccess({})]) {
    expect(after(failed, end).cancelBooking.errors).toBeUndefined();
  }
  expect(after(failed, actions.setDisabledNextButton(true), logoutUser())).toEqual(after(logoutUser()));
});

const noon = '2024-07-01T10:00:00Z';
const here = new Date(noon).getHours();
test.each([
  ['Europe/Berlin', 12],
  ['America/New_York', 6],
  ['UTC', 10],
  ['Nowhere/Else', here],
  [undefined, here],
])('a booking’s time in %s', (zone, hour) => {
  expect(stationMoment(noon, zone).hour()).toBe(hour);
});

test('what time it is at a station, by the app’s own clock', () => {
  setClock(() => Date.parse(noon));
  expect(stationMoment(undefined, 'Europe/Berlin').format('ddd HH:mm')).toBe('Mon 12:00');
  resetClock();
});

test.each([
  [{ branchId: 3, branch: { id: 7, name: '' } }, 3],
  [{ branchId: 0, branch: { id: 7, name: '' } }, 7],
  [{}, null],
])('the pick-up station of %j', (booking, expected) => {
  expect(resolveBookingBranchId(booking)).toBe(expected);
});

test.each([
  [{ category: { branchId: 4 }, bookingData: { branchId: 5 }, selectedBranchId: 6 }, 4],
  [{ bookingData: { branchId: 5 }, selectedBranchId: 6 }, 5],
  [{ bookingData: { branchId: '12' }, selectedBranchId: 6 }, 6],
  [{ category: { branchId: 0 }, bookingData: { branchId: 0 }, selectedBranchId: 0 }, null],
])('vehicles are chosen at the station of %j', (choice, expected) => {
  expect(resolveVehicleSelectionBranchId(choice)).toBe(expected);
});
