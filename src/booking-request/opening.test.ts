import type { Booking, Branch } from '#/foundation/records';
import { bookingToInitial, routeParamsToInitial } from './opening';

const harbour: Branch = { id: 7, name: 'Harbour' };
const quay: Branch = { id: 8, name: 'Quay' };
const booking: Booking = {
  id: 42,
  state: 'APPROVED',
  startTime: '2026-06-01T10:00:00+02:00',
  endTime: '2026-06-01T12:00:00+02:00',
  branchId: 7,
  branch: harbour,
  vehicleCategoryId: 5,
  additions: [],
  extendableUntil: '2026-06-01T15:00:00Z',
};

test('a booking opens with its own times, and is priced by its own texts', () => {
  expect(bookingToInitial({ ...booking, userGroupCode: null }, 'extend')).toEqual({
    bookingId: 42,
    editMode: 'extend',
    isRequestBooking: false,
    startTime: new Date('2026-06-01T08:00:00Z'),
    endTime: new Date('2026-06-01T10:00:00Z'),
    pendingVehicleCategoryId: 5,
    branchId: 7,
    startStation: harbour,
    userGroupCode: null,
    maxReturnTime: new Date('2026-06-01T15:00:00Z'),
    originalPricingArgs: {
      branchId: 7,
      startTime: booking.startTime,
      endTime: booking.endTime,
      vehicleCategoryId: 5,
      additions: [],
    },
  });
});

test.each<[string, Partial<Booking>, object]>([
  ['a request', { state: 'PENDING' }, { isRequestBooking: true }],
  ['back at the start', { endBranchId: 7, endBranch: harbour }, { endBranchId: 7, endStation: undefined }],
  ['returned elsewhere', { endBranchId: 8, endBranch: quay }, { endBranchId: 8, endStation: quay }],
  ['with extras', { additions: ['SEAT'] }, { pendingAdditionCodes: ['SEAT'] }],
  ['that could be longer', {}, { maxReturnTime: undefined }],
])('a booking to edit: %s', (_name, fields, expected) => {
  const draft = bookingToInitial({ ...booking, ...fields }, 'edit');
  expect({ maxReturnTime: undefined, endStation: undefined, ...draft }).toMatchObject(expected);
});

test('a new booking begins at the given station, or without one', () => {
  expect(routeParamsToInitial(harbour)).toEqual({ branchId: 7, startStation: harbour });
  expect(routeParamsToInitial()).toBeUndefined();
});
