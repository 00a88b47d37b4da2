import { additionCodesOf, type BookingRequestDraft } from '../draft';
import type { BookingCreationArgs } from '../service';

/** "2026-06-01T08:00:00Z" */
export const toUTCSecondsISO = (instant: Date) => instant.toISOString().replace(/\.\d+Z$/, 'Z');

/** What the operator is told to book, or to change a booking to. */
export function toCreationArgs(draft: BookingRequestDraft): BookingCreationArgs {
  const { branchId, startTime, endTime, vehicleCategory, rentalType, startStation, endStation } = draft;
  if (branchId === undefined || !vehicleCategory || !startTime || !endTime || !rentalType) {
    throw new Error('toCreationArgs: required booking fields are missing');
  }
  const reason = draft.reason?.trim();
  // A change leaves alone what it doesn't name: a reason that was emptied has to be named.
  const isEmptied = draft.bookingId !== undefined && reason === '';
  return {
    startTime: toUTCSecondsISO(startTime),
    endTime: toUTCSecondsISO(endTime),
    branchId: String(branchId),
    endBranchId: endStation?.id ?? draft.endBranchId ?? startStation?.id ?? branchId,
    vehicleCategoryId: vehicleCategory.id,
    additions: additionCodesOf(draft).map(String),
    userGroupCode: (rentalType === 'BUSINESS' && draft.userGroupCode) || null,
    rentalType,
    ...((reason || isEmptied) && { reason }),
  };
}
