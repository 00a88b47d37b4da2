import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { bookingVehicleApi, editBookingApi } from '#/backend/endpoints';
import type { Answer } from '#/backend/network';
import { getBookings } from '#/bookings/actions';
import { findBookingOutcome, isUncertain } from '#/bookings/lost-answer';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FIRST_SECTION, STATION_BASED } from '#/foundation/constants';
import { bodyOf, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Booking } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { askInTime$ } from '#/foundation/workflow/guide';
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
import { PATIENCE } from './change-rides';
import { selectBookingData } from './selectors';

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

/**
 * Sends a booking. Riders see the map meanwhile, and might book again. So a booking without an answer is looked
 * up, and riders are told only of what has really failed.
 */
function* send$(
  ask: () => Promise<Answer<Booking>>,
  wanted: LegacyBookingRequest,
  bookingId?: number,
): SagaGenerator<Booking> {
  const { startTime = '', endTime = '', additions = [] } = wanted;
  const listed = yield* select(({ bookings }: RootState) => bookings.getBookings.bookings);
  const sent = { args: { ...wanted, startTime, endTime, additions }, known: listed.map(({ id }) => id) };
  try {
    return bodyOf(yield* askInTime$(ask, PATIENCE.answer));
  } catch (error) {
    const lookUp = () => findBookingOutcome(sent, bookingId).catch(() => undefined);
    const outcome = isUncertain(toFailure(error)) ? yield* call(lookUp) : undefined;
    if (outcome) return outcome;
    explainFailure(toFailure(error));
    throw error;
  }
}

export function* bookingVehicle$({ payload }: ReturnType<typeof bookingVehicle>) {
  const { navigation, ...request } = payload;
  try {
    const booking = yield* send$(() => bookingVehicleApi(request), request);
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
    yield* put(closeBookingDialog());
    yield* put(setModeApp(STATION_BASED));
    yield* put(setBookingState(FIRST_SECTION));
    yield* put(setBookingData({}));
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
    const booking = yield* send$(
      () => editBookingApi({ bookingId, params: { ...params } }),
      params,
      bookingId,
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
