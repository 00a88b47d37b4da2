import { call, put, select } from 'typed-redux-saga';
import { bookingVehicleApi, editBookingApi } from '#/backend/endpoints';
import { getBookings } from '#/bookings/actions';
import { bookOnce } from '#/bookings/lost-answer';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FIRST_SECTION, STATION_BASED } from '#/foundation/constants';
import type { Booking } from '#/foundation/records';
import {
  type bookingVehicle,
  bookingVehicleFail,
  bookingVehicleSuccess,
  closeBookingDialog,
  type editBooking,
  editBookingFail,
  editBookingSuccess,
  type LegacyBookingRequest,
  setBookingData,
  setBookingState,
  setModeApp,
} from './actions';
import { selectBookingData, selectIsBookingDialogOpen } from './selectors';

const flow = 'legacy';

/** What the bookings list shows about the booking that was just made. */
const successBookingModal = (booking: Booking) => ({
  startTime: booking.startTime,
  endTime: booking.endTime,
  vehicleCategoryId: booking.vehicleCategoryId,
  cancellationInformation: booking.cancellationInformation,
  branchId: booking.branchId,
  endBranchId: booking.endBranchId,
});

/** The wish as the lists of bookings tell it. */
const wantedOf = ({ startTime = '', endTime = '', additions = [], ...wish }: LegacyBookingRequest) => ({
  ...wish,
  startTime,
  endTime,
  additions,
});

export function* bookingVehicle$({ payload }: ReturnType<typeof bookingVehicle>) {
  const { navigation, ...request } = payload;
  try {
    const booking = yield* call(() =>
      bookOnce(wantedOf(request), (options) => bookingVehicleApi(request, options)),
    );
    yield* put(bookingVehicleSuccess(booking));
    analytics.track(AnalyticsEvent.BookingConfirmed, {
      bookingId: booking.id,
      rentalType: request.rentalType ?? booking.rentalType,
      isRequestBooking: false,
      flow,
    });
    navigation.navigate('Bookings', {
      hasActiveBookings: true,
      successBookingModal: successBookingModal(booking),
    });
    // The dialog closed as this booking was sent. If it is open again, the rider composes another one.
    if (!(yield* select(selectIsBookingDialogOpen))) {
      yield* put(closeBookingDialog());
      yield* put(setModeApp(STATION_BASED));
      yield* put(setBookingState(FIRST_SECTION));
      yield* put(setBookingData({}));
    }
    yield* put(getBookings());
  } catch (error) {
    analytics.track(AnalyticsEvent.BookingConfirmFailed, { mode: 'create', isRequestBooking: false, flow });
    yield* put(setError({ error, action: bookingVehicleFail }));
  }
}

export function* editBooking$({ payload }: ReturnType<typeof editBooking>) {
  const { bookingId, params, navigation } = payload;
  // The draft is read first: closing the dialog forgets it.
  const isExtension = (yield* select(selectBookingData)).editedBooking?.extendable === true;
  try {
    const booking = yield* call(() =>
      bookOnce(
        wantedOf(params),
        (options) => editBookingApi({ bookingId, params: { ...params } }, options),
        bookingId,
      ),
    );
    const event = isExtension ? AnalyticsEvent.BookingExtendConfirmed : AnalyticsEvent.BookingEditConfirmed;
    analytics.track(event, { bookingId, flow });
    yield* put(editBookingSuccess(booking));
    yield* put(getBookings());
    navigation.navigate('Bookings', {
      hasActiveBookings: true,
      hasActiveRide: Boolean(booking.rental),
      successBookingModal: successBookingModal(booking),
    });
  } catch (error) {
    const mode = isExtension ? 'extend' : 'edit';
    analytics.track(AnalyticsEvent.BookingConfirmFailed, { mode, isRequestBooking: false, flow });
    yield* put(setError({ error, action: editBookingFail }));
  }
}
