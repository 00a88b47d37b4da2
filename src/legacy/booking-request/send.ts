import { bookingVehicleApi } from '#/backend/endpoints';
import { bookOnce } from '#/bookings/lost-answer';
import type { BookingRequestPayload } from './draft';

/** Sends the request. */
export const sendRequest = (payload: BookingRequestPayload) =>
  bookOnce({ ...payload, additions: [] }, (options) => bookingVehicleApi(payload, options));
