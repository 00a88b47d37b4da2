/*
 * Decides which sheets and entries show above the map, from the ride, the bookings and the dialogs
 * in the store. The pick-up selectors build on each other: `isPickable` looks at the booking,
 * `selectIsBookingReadyForPickUp` adds that no ride is on, and the sheet and booking selectors add
 * their own conditions. A change in the lower ones therefore reaches several parts of the screen.
 * The clock is read outside the memoized part, so nearness to a booking follows the time.
 */
import { createSelector } from '@reduxjs/toolkit';
import { APPROVED, DELIVERED, FREE_FLOATING, STATION, STATION_BASED } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { toEpochMs } from '#/foundation/dates/time-spans';
import type { RootState } from '#/foundation/store';
import { isHeldOrRunning } from './ride-records';
import { selectActiveRadar, selectActiveRental, selectIsRentalActive } from './selectors';

const oneDay = 24 * 60 * 60 * 1000;
const isReadyOrHandedOver = (state: string | undefined) => state === APPROVED || state === DELIVERED;

const selectBookings = ({ bookings }: RootState) => bookings.getBookings.bookings;

/** @public */
export const selectSelectedBranch = ({ map }: RootState) => map.selectedBranch;
export const selectHasActiveRadar = (state: RootState) => Boolean(selectActiveRadar(state)?.length);

/**
 * An empty record means that nothing is selected, just as null does: `{}` gives false.
 */
const isSelected = (record: object | null | undefined) => Boolean(record && Object.keys(record).length);
export const selectIsLegacyMapSheetOpen = ({ map, docking }: RootState) =>
  map.isOpenSharingModal ||
  map.radar.isOpenRadarModal ||
  isSelected(map.pointsOfInterest.selectedPoint) ||
  isSelected(map.OCPIStations.selectedPoint) ||
  isSelected(docking.selectedDockingStation);

/** A free-floating vehicle that is held or driven hides the scanner; one from a station doesn't. */
export const selectIsScanEntryVisible = (state: RootState) =>
  state.map.mapTabVisible &&
  state.map.appMode === FREE_FLOATING &&
  !(isHeldOrRunning(state.map.rental) && state.map.rental.type !== STATION);

/**
 * Doesn't ask about a current ride. `selectHasUpcomingBooking` needs it in this form for a rider
 * who is already driving without a booking.
 */
const isPickable = ({ map }: RootState) =>
  Boolean(map.activeBooking.booking) && isReadyOrHandedOver(map.stateBooking) && !map.openBookingDialog;

export const selectIsBookingReadyForPickUp = (state: RootState) =>
  isPickable(state) && !selectIsRentalActive(state);

export function selectIsPickUpSheetVisible(state: RootState) {
  const { appMode, stateBooking, activeBooking } = state.map;
  const bookings = selectBookings(state);
  // Counts the bookings that start together with the first one, itself included. Two approved ones
  // at one time give 2 and hide the sheet; if one is declined, 1 is left and the sheet shows.
  const together = bookings.filter(
    (booking) => booking.startTime === bookings[0]?.startTime && booking.state !== 'DECLINED',
  );
  return (
    selectIsBookingReadyForPickUp(state) &&
    appMode === STATION_BASED &&
    stateBooking === APPROVED &&
    activeBooking.booking?.state !== DELIVERED &&
    bookings.length > 0 &&
    together.length < 2
  );
}

export function selectHasOngoingBooking(state: RootState) {
  const rental = selectActiveRental(state);
  return (rental.state === 'ACTIVE' && Boolean(rental.bookingId)) || selectIsBookingReadyForPickUp(state);
}

/** Every change of the state asks whether a booking is near. Its time is read only when the bookings change. */
const selectNextStart = createSelector([selectBookings], (bookings) =>
  Math.min(
    ...bookings.map(({ state, startTime }) =>
      isReadyOrHandedOver(state) ? (toEpochMs(startTime) ?? Infinity) : Infinity,
    ),
  ),
);

export function selectHasUpcomingBooking(state: RootState) {
  const { rental, openBookingDialog } = state.map;
  // With no suitable booking the next start is Infinity, which is never soon. There is no lower
  // limit, so a start that has passed counts as soon, too.
  const isSoon = selectNextStart(state) < now() + oneDay;
  if (isHeldOrRunning(rental) && !rental.bookingId) {
    return !openBookingDialog && (isSoon || isPickable(state));
  }
  // Excludes both cases of `selectHasOngoingBooking`, so in this branch a booking isn't announced
  // as upcoming and ongoing at once.
  return (
    isSoon &&
    !openBookingDialog &&
    selectActiveRental(state).state !== 'ACTIVE' &&
    !selectIsBookingReadyForPickUp(state)
  );
}
