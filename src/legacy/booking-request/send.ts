import { bookingVehicleApi } from '#/backend/endpoints';
import { findBookingOutcome, isUncertain } from '#/bookings/lost-answer';
import { bodyOf, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Booking } from '#/foundation/records';
import { getState } from '#/foundation/store';
import type { BookingRequestPayload } from './draft';

/**
 * Sends the request. When no answer comes, the rider's bookings tell whether it arrived: a false failure would
 * make the rider ask a second time.
 */
export async function sendRequest(payload: BookingRequestPayload): Promise<Booking> {
  const known = getState().bookings.getBookings.bookings.map(({ id }) => id);
  try {
    return bodyOf(await bookingVehicleApi(payload));
  } catch (error) {
    const failure = toFailure(error);
    const sent = { args: { ...payload, additions: [] }, known };
    const outcome = isUncertain(failure) && (await findBookingOutcome(sent).catch(() => undefined));
    if (outcome) return outcome;
    explainFailure(failure);
    throw error;
  }
}
