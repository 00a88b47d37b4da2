import { beginChange, endChange, findOpenChange, wishOf } from '#/backend/changes';
import { bindToSession, endWithSession } from '#/backend/credentials';
import { findBookingOutcome, isUncertain } from '#/bookings/lost-answer';
import { toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Booking } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { uuid } from '#/platform/crypto';
import { windowRequiresBookingRequest } from '../category-option';
import type { BookingRequestDraft, Confirmation } from '../draft';
import { type AvailabilityArgs, type BookingCreationArgs, BookingService } from '../service';
import { toCreationArgs } from './creation-args';

function request(args: BookingCreationArgs, bookingId: number | undefined, isRequest: boolean, key: string) {
  const { requestBookingCreate, requestBookingRequestCreate, requestBookingUpdate } =
    BookingService.endpoints;
  const options = { track: false };
  if (bookingId) {
    return dispatch(requestBookingUpdate.initiate({ id: String(bookingId), ...args }, options)).unwrap();
  }
  const endpoint = isRequest ? requestBookingRequestCreate : requestBookingCreate;
  return dispatch(endpoint.initiate({ ...args, key }, options)).unwrap();
}

const NEW_BOOKING = 'new booking';

/**
 * Books, asks for or changes the booking. Before anything is sent again, the operator is asked what became of
 * the call before: nobody may end up with two vehicles because an answer got lost.
 */
export async function sendBooking(
  draft: BookingRequestDraft,
  isRequest: boolean,
  confirmation: Confirmation,
): Promise<Booking> {
  const { bookingId } = draft;
  const isOver = bindToSession();
  const args = toCreationArgs(draft);
  const wish = wishOf(args);
  // The app may have ended, or the flow been left, while the same booking was on its way.
  const open = bookingId ? undefined : findOpenChange(NEW_BOOKING, wish);
  if (open?.known) confirmation.unanswered ??= { args, known: open.known };
  const settle = <Outcome>(outcome: Outcome) => {
    if (!bookingId) dispatch(endChange(NEW_BOOKING));
    return outcome;
  };
  if (confirmation.unanswered) {
    const earlier = await findBookingOutcome(confirmation.unanswered, bookingId);
    endWithSession(isOver);
    confirmation.unanswered = undefined;
    if (earlier) return settle(earlier);
  }
  const key = open?.key || uuid();
  const known = open?.known ?? getState().bookings.getBookings.bookings.map(({ id }) => id);
  if (!bookingId) dispatch(beginChange({ subject: NEW_BOOKING, wish, key, known }));
  try {
    return settle(await request(args, bookingId, isRequest, key));
  } catch (error) {
    endWithSession(isOver);
    if (!isUncertain(toFailure(error))) {
      if (!open) throw settle(error);
      // A refusal holds for its key. The call before may still work, so it is looked up first the next time.
      dispatch(beginChange({ subject: NEW_BOOKING, wish, key: '', known }));
      throw error;
    }
    const sent = { args, known };
    confirmation.unanswered = sent;
    const outcome = await findBookingOutcome(sent, bookingId).catch(() => undefined);
    endWithSession(isOver);
    if (!outcome) throw error;
    confirmation.unanswered = undefined;
    return settle(outcome);
  }
}

/** Tells the rider what the operator says, or at least that it didn't work. */
export function explainRefusal(error: unknown) {
  explainFailure(toFailure(error));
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
  const anew = { subscribe: false, forceRefetch: true };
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
