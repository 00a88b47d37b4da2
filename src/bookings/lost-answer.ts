import { type Change, endChange, sendChange } from '#/backend/changes';
import { getApprovedBookingVehicleApi, getBookingByIdApi } from '#/backend/endpoints';
import type { Answer, RequestOptions } from '#/backend/network';
import { bodyOf } from '#/foundation/failure';
import type { Booking } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';

interface WantedBooking {
  branchId?: number | string;
  /** The station of return; without one, the vehicle comes back to where the trip begins. */
  endBranchId?: number | null;
  startTime: string;
  endTime: string;
  vehicleCategoryId?: number;
  /** The codes of the additions. */
  additions: string[];
  reason?: string | null;
}

const secondOf = (time: string) => Math.floor(Date.parse(time) / 1000);
const isSameTime = (one: string, other: string) => secondOf(one) === secondOf(other);

const isAsWanted = (booking: Booking, wanted: WantedBooking) =>
  isSameTime(booking.startTime, wanted.startTime) &&
  isSameTime(booking.endTime, wanted.endTime) &&
  booking.vehicleCategoryId === wanted.vehicleCategoryId;

const hasSameAdditions = ({ additions = [] }: Booking, wanted: WantedBooking) =>
  additions.length === wanted.additions.length && additions.every((code) => wanted.additions.includes(code));

/** The booking that a call without an answer has made or changed. Fails where that can't be found out either. */
async function findBookingOutcome(args: WantedBooking, known: number[], bookingId?: number) {
  if (bookingId) {
    const booking = bodyOf(await getBookingByIdApi(bookingId, { silentErrors: true }));
    const isChanged =
      isAsWanted(booking, args) &&
      hasSameAdditions(booking, args) &&
      (booking.endBranchId ?? booking.branchId) === (args.endBranchId ?? booking.branchId) &&
      (booking.reason ?? '') === (args.reason ?? '');
    return isChanged ? booking : undefined;
  }
  const listed = bodyOf(await getApprovedBookingVehicleApi({ silentErrors: true }));
  return listed.find(
    (booking) =>
      !known.includes(booking.id) &&
      String(booking.branchId) === String(args.branchId) &&
      booking.state !== 'DECLINED' &&
      isAsWanted(booking, args),
  );
}

/** The booking if it lasts until then. */
export async function findExtended(bookingId: number, endTime: string) {
  const booking = bodyOf(await getBookingByIdApi(bookingId, { silentErrors: true }));
  return isSameTime(booking.endTime, endTime) ? booking : undefined;
}

/**
 * What tells a new booking from the others, so that each is looked up by itself. With another addition, it is still the
 * same vehicle at the same time.
 */
const subjectOf = ({ branchId, startTime, endTime, vehicleCategoryId }: Omit<WantedBooking, 'additions'>) =>
  ['new booking', branchId, secondOf(startTime), secondOf(endTime), vehicleCategoryId].join(' ');

const listed = () => getState().bookings.getBookings.bookings;

/**
 * Changes or cancels a booking. If a lost call has made it, that call is settled: whoever then wants the same trip again
 * would get only its answer for its key, and no vehicle.
 */
export function changeBooking<Outcome>(bookingId: number, change: Omit<Change<Outcome>, 'subject'>) {
  const booking = listed().find(({ id }) => id === bookingId);
  const subject = booking && subjectOf(booking);
  if (subject && !getState().openChanges[subject]?.known?.includes(bookingId)) dispatch(endChange(subject));
  return sendChange({ subject: `booking ${bookingId}`, ...change });
}

/**
 * Makes a booking, or changes the one with this id. Nobody ends up with two vehicles because an answer got lost, or
 * came when the rider had pressed again.
 */
export function bookOnce(
  args: WantedBooking,
  send: (options: RequestOptions) => Promise<Answer<Booking>>,
  bookingId?: number,
) {
  const change = {
    wish: bookingId && args,
    known: listed().map(({ id }) => id),
    send: async (options: RequestOptions) => bodyOf(await send(options)),
    find: (known: number[]) => findBookingOutcome(args, known, bookingId),
  };
  return bookingId ? changeBooking(bookingId, change) : sendChange({ subject: subjectOf(args), ...change });
}
