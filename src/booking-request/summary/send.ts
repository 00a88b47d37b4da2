import { askingOnce } from '#/backend/queries/base';
import type { Booking } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { windowRequiresBookingRequest } from '../category-option';
import type { BookingRequestDraft } from '../draft';
import { type AvailabilityArgs, BookingService } from '../service';
import { toCreationArgs } from './creation-args';

/** Books, asks for or changes the booking. The rider has read why when it fails. */
export function sendBooking(draft: BookingRequestDraft, isRequest: boolean): Promise<Booking> {
  const { requestBookingCreate, requestBookingRequestCreate, requestBookingUpdate } =
    BookingService.endpoints;
  const args = toCreationArgs(draft);
  const options = { track: false };
  if (draft.bookingId) {
    return dispatch(
      requestBookingUpdate.initiate({ id: String(draft.bookingId), ...args }, options),
    ).unwrap();
  }
  const endpoint = isRequest ? requestBookingRequestCreate : requestBookingCreate;
  return dispatch(endpoint.initiate(args, options)).unwrap();
}

/** The question for what is free. It is the same that the list of vehicles asks, so that both share the answer. */
export const windowArgsOf = (draft: BookingRequestDraft): AvailabilityArgs => ({
  branchId: draft.branchId,
  endStationId: draft.endBranchId,
  startTime: draft.startTime?.toISOString(),
  endTime: draft.endTime?.toISOString(),
  timeZoneId: draft.startStation?.timeZoneId,
  dateFilterType: 'SPECIFIC',
  excludeBookingId: draft.editMode && draft.bookingId,
});

/** Whether somebody else has the vehicle now, asked after a refusal. Unknown counts as no. */
export async function isTaken(draft: BookingRequestDraft): Promise<boolean> {
  const { startTime, endTime, bookingId, editMode, vehicleCategory } = draft;
  if (!startTime || !endTime) return false;
  const { requestCanExtendBooking, requestAvailableStation } = BookingService.endpoints;
  const anew = { ...askingOnce, forceRefetch: true };
  try {
    if (editMode === 'extend' && bookingId) {
      const answer = await dispatch(requestCanExtendBooking.initiate(bookingId, anew)).unwrap();
      return !answer.extendable || Date.parse(answer.extendableUpToTime ?? '') < endTime.getTime();
    }
    const station = await dispatch(requestAvailableStation.initiate(windowArgsOf(draft), anew)).unwrap();
    const category = station?.availableCategories?.find(({ id }) => id === vehicleCategory?.id);
    return windowRequiresBookingRequest(category?.availableTimeSlots, startTime, endTime);
  } catch {
    return false;
  }
}
