/*
 * Finds the booking behind a ride and lets the rider move its end. The ride's booking id selects
 * the entry from the list of active bookings, and callers get it together with the state of that
 * query. Confirming a new end tracks the added minutes, sends the change and, once it has
 * succeeded, opens the bookings screen with what its success message needs. A list that fails to
 * load is reported from an effect.
 */
import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect } from 'react';
import { RootRoute } from '#/backend/routes';
import { useEditBookingMutation, useGetBookingsByViewStateQuery } from '#/bookings/service';
import { useBookingFlow } from '#/components/features';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { hasTimePassed, toEpochMs } from '#/foundation/dates/time-spans';
import { NavigationService } from '#/foundation/navigation';
import { useActiveRental, useSheetRouteParams } from '#/map/sheets';

/**
 * Cuts off towards zero, and gives 0 if either time is missing: 90,000 ms apart makes 1 minute,
 * and an end that moves forward by as much makes -1.
 */
const minutesBetween = (from: number | undefined, to: number | undefined) =>
  from === undefined || to === undefined ? 0 : Math.trunc((to - from) / 60_000);

/** The booking from which a ride came, as long as the vehicle can be kept beyond its end. */
export function useExtendBookingFor(rentalId?: number | null) {
  const { activeRental } = useActiveRental(rentalId);
  const bookingId = activeRental?.bookingId;
  // A ride without a booking id asks for nothing.
  const { data: bookings, ...query } = useGetBookingsByViewStateQuery(bookingId ? 'ACTIVE' : skipToken);
  // Tied to the error object, so that further renders with the same error don't report it again.
  useEffect(() => {
    if (!query.error) return;
    captureException(query.error, 'ActiveRentalSheet: Error fetching active booking details', {
      title: 'BookingDetailsFetchError',
      fingerprint: ['booking-details-fetch'],
    });
  }, [query.error]);
  const [editBooking, { isLoading: isExtending }] = useEditBookingMutation();
  const flow = useBookingFlow({ trackExposure: false });
  const { track } = useAnalytics();
  // Undefined while the list loads or when it lacks this booking, which also makes
  // `canExtendBooking` false.
  const booking = bookingId ? bookings?.find(({ id }) => id === bookingId) : undefined;

  async function confirmExtension(endTime?: string) {
    if (!bookingId || !endTime) return;
    // Measured before the edit, while `booking` still has its old end: from 10:00 to 10:45, the
    // event gets 45.
    const addedMinutes = minutesBetween(toEpochMs(booking?.endTime), toEpochMs(endTime));
    track(AnalyticsEvent.BookingExtendConfirmed, { bookingId, addedMinutes, flow });
    // The mutation doesn't throw on a failed request but resolves without `data`, so that is what
    // tells failure from success.
    const { data: extended } = await editBooking({ bookingId, params: { endTime } });
    // The rider has been told why not.
    if (!extended) return;
    const { startTime, endTime: newEnd, vehicleCategoryId, cancellationInformation } = extended;
    // The stations tell by whose clocks the times are written.
    const { branchId, endBranchId } = extended;
    NavigationService.navigate(RootRoute.Bookings, {
      hasActiveBookings: true,
      hasActiveRide: Boolean(extended.rental),
      successBookingModal: {
        ...{ startTime, endTime: newEnd, vehicleCategoryId, cancellationInformation },
        ...{ branchId, endBranchId },
      },
    });
  }

  // An extension needs a limit that is set and still lies ahead. It is compared with the clock at
  // render time.
  return {
    ...query,
    booking,
    canExtendBooking: Boolean(booking?.extendableUntil) && !hasTimePassed(booking?.extendableUntil),
    isExtending,
    confirmExtension,
  };
}

/** The booking behind the ride of the open sheet. */
export const useExtendBooking = () => useExtendBookingFor(useSheetRouteParams('ActiveRental').rentalId);
