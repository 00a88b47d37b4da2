import { CommonActions, type NavigationState } from '@react-navigation/native';
import { useState } from 'react';
import { getBookings } from '#/bookings/actions';
import type { BookingsParams } from '#/bookings/trips/params';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FIRST_SECTION, STATION_BASED } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { toFailure } from '#/foundation/failure';
import { type AppNavigation, useAppNavigation } from '#/foundation/navigation';
import type { Booking } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { closeBookingDialog, setBookingData, setBookingState, setModeApp } from '#/rental/actions';
import { type BookingRequestDraft, wantedAdditionCodesOf } from '../draft';
import { useBookingRequest } from '../state';
import { refreshAdditions } from '../vehicle-service';
import { isTaken, sendBooking } from './send';

const FLOW = { flow: 'new' } as const;

/** The screens that led to the booking. They are closed, so that the way back from the bookings is to the map. */
const LEFT_BEHIND = [
  'Bookings',
  'BookingRequestNavigator',
  'BookingFilters',
  'BookingCities',
  'BookingCityStations',
  'StationDetails',
];

function leaveToBookings(navigation: AppNavigation, params: BookingsParams) {
  const root = navigation.getParent();
  if (!root) {
    captureException(
      new Error('BookingSummaryFooter: missing parent navigator, cannot reset to Bookings'),
      '[BookingSummaryFooter] handleConfirmPress parent navigator unavailable',
      { title: 'BookingNavigationError', fingerprint: ['booking-navigation'] },
    );
    navigation.navigate('Bookings', params);
    return;
  }
  root.dispatch((state: Readonly<NavigationState>) => {
    const kept = state.routes.filter(({ name }) => !LEFT_BEHIND.includes(name));
    const routes = [...kept, { name: 'Bookings', params }];
    return CommonActions.reset({ ...state, routes, index: kept.length } as never);
  });
}

function reportSuccess({ editMode, rentalType }: BookingRequestDraft, bookingId: number, isRequest: boolean) {
  if (editMode === 'extend') analytics.track(AnalyticsEvent.BookingExtendConfirmed, { bookingId, ...FLOW });
  else if (editMode) analytics.track(AnalyticsEvent.BookingEditConfirmed, { bookingId, ...FLOW });
  else {
    analytics.track(AnalyticsEvent.BookingConfirmed, {
      bookingId,
      rentalType: rentalType as string,
      isRequestBooking: isRequest,
      ...FLOW,
    });
  }
}

function reportFailure({ editMode, bookingId }: BookingRequestDraft, error: unknown, isRequest: boolean) {
  const mode = editMode ?? 'create';
  analytics.track(AnalyticsEvent.BookingConfirmFailed, { mode, isRequestBooking: isRequest, ...FLOW });
  const what = bookingId ? 'update' : isRequest ? 'request' : 'create';
  captureException(error, `[BookingSummaryFooter] Booking ${what} failed`, {
    title: 'BookingConfirmError',
    fingerprint: ['booking-confirm'],
  });
}

/**
 * Books when the rider presses the button. From then on the rider waits, and ends at their bookings or reads why
 * not.
 */
export function useConfirm(isRequest: boolean) {
  const { state: draft, confirmation, markFlowCompleted, patch } = useBookingRequest();
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const [isSending, setIsSending] = useState(false);

  const succeed = (booking: Booking) => {
    const { id, rental, startTime, endTime, vehicleCategoryId, cancellationInformation } = booking;
    markFlowCompleted();
    reportSuccess(draft, id, isRequest);
    leaveToBookings(navigation, {
      hasActiveBookings: true,
      hasActiveRide: Boolean(rental),
      successBookingModal: {
        startTime,
        endTime,
        vehicleCategoryId,
        cancellationInformation,
        // The stations tell by whose clocks the times are written.
        branchId: booking.branchId,
        endBranchId: booking.endBranchId,
        isRequestBooking: draft.editMode ? booking.state === 'PENDING' : isRequest,
      },
    });
    dispatch(closeBookingDialog());
    dispatch(setModeApp(STATION_BASED));
    dispatch(setBookingState(FIRST_SECTION));
    dispatch(setBookingData({}));
    dispatch(getBookings());
  };

  /** Leads back to what is still free, with everything that was entered. */
  const chooseAnew = () => {
    navigation.navigate('VehicleCategoriesScreen');
    // Leaving the summary has forgotten the reason and the additions.
    patch({ reason: draft.reason, pendingAdditionCodes: wantedAdditionCodesOf(draft) });
  };

  const confirm = async () => {
    if (confirmation.isRunning) return;
    confirmation.isRunning = true;
    setIsSending(true);
    let booking: Booking;
    try {
      booking = await sendBooking(draft, isRequest);
    } catch (error) {
      reportFailure(draft, error, isRequest);
      // Without a clear refusal, it may be the rider's own booking that has taken the vehicle.
      const status = Number(toFailure(error).status);
      const isRefused = status >= 400 && status < 500;
      // An addition that the vehicle no longer comes with would be refused each time.
      if (isRefused) dispatch(refreshAdditions());
      if (isRefused && !isRequest && (await isTaken(draft))) chooseAnew();
      confirmation.isRunning = false;
      setIsSending(false);
      return;
    }
    // The trip is booked: the button stays as it is until the screen has gone.
    succeed(booking);
  };
  return { confirm, isSending };
}
