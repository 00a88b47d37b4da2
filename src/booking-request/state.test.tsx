/*
 * Tests the booking draft through the real provider and hook, with no screen around them. Each
 * test opens a provider, changes the draft through the setters that the hook returns, and reads
 * the outcome from the latest render.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import type { Branch } from '#/foundation/records';
import type { BookingRequestDraft, CategoryOption } from './draft';
import { BookingRequestProvider, useBookingRequest } from './state';

const harbour: Branch = { id: 7, name: 'Harbour' };
const quay: Branch = { id: 8, name: 'Quay' };
const car = { id: 5, name: 'Car' } as CategoryOption;
const [start, end] = [new Date('2026-06-01T08:00:00Z'), new Date('2026-06-01T10:00:00Z')];
/**
 * Has a return station and a vehicle, the choices that a new pick-up station must clear.
 */
const full: BookingRequestDraft = {
  branchId: 7,
  startStation: harbour,
  endStation: quay,
  endBranchId: 8,
  vehicleCategory: car,
  rentalType: 'PERSONAL',
  startTime: start,
  endTime: end,
};

/**
 * The wrapper reads `initial` from this closure at each render, so giveInitial can swap the
 * provider's prop and render again without mounting a new provider.
 */
function open(first?: Partial<BookingRequestDraft>) {
  let initial = first;
  const wrapper = ({ children }: PropsWithChildren) => (
    <BookingRequestProvider initial={initial}>{children}</BookingRequestProvider>
  );
  const { result, rerender } = renderHook(() => useBookingRequest(), { wrapper });
  return {
    result,
    // All calls within one `run` use the setters of the same render, and act applies their updates
    // before the test goes on.
    change: (run: (request: typeof result.current) => void) => act(() => run(result.current)),
    giveInitial(next: Partial<BookingRequestDraft>) {
      initial = next;
      rerender({});
    },
  };
}

test('another pick-up station lends other vehicles, but the trip keeps its time', () => {
  const { result, change } = open(full);
  // The id is still 7, so only the station's record is replaced and the other choices stay.
  change(({ setStartStation }) => setStartStation({ ...harbour, name: 'Old Harbour' }));
  expect(result.current.state).toMatchObject({ ...full, startStation: { name: 'Old Harbour' } });
  change(({ setStartStation }) => setStartStation(quay));
  // toEqual treats fields that are undefined as absent, which is how the cleared choices pass
  // here.
  expect(result.current.state).toEqual({
    branchId: 8,
    startStation: quay,
    rentalType: 'PERSONAL',
    startTime: start,
    endTime: end,
  });
});

test('changes in one go all count, and setters stay the same', () => {
  const { result, change } = open();
  const { setStartTime, patch } = result.current;
  change(({ setStartTime, setEndTime, setVehicleCategory, patch }) => {
    setStartTime(start);
    setEndTime(end);
    patch({ branchId: 7, rentalType: 'BUSINESS', pendingAdditionCodes: ['SEAT'] });
    patch({ pendingAdditionCodes: undefined });
    setVehicleCategory(car);
  });
  // Functions match only by identity, so this also proves that the setters from the first render
  // are still the current ones.
  expect(result.current).toMatchObject({ isReady: true, setStartTime, patch });
  expect(result.current.state.pendingAdditionCodes).toBeUndefined();
  // A call without a time stores null, not undefined.
  change(({ setStartTime }) => setStartTime());
  expect(result.current).toMatchObject({ isReady: false, state: { startTime: null, endTime: end } });
});

test('a newer booking from the operator changes nothing until the draft is reset', () => {
  const { result, change, giveInitial } = open({ reason: 'Old' });
  giveInitial({ reason: 'New' });
  expect(result.current.state.reason).toBe('Old');
  change(({ reset }) => reset());
  expect(result.current.state.reason).toBe('New');
});
