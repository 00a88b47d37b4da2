import type { Booking, Branch } from '#/foundation/records';
import type { BookingRequestDraft, EditMode } from './draft';

// What the draft begins with.

export const routeParamsToInitial = (
  startStation?: Branch | null,
): Partial<BookingRequestDraft> | undefined =>
  startStation ? { ...(startStation.id != null && { branchId: startStation.id }), startStation } : undefined;

/** The station of return, only where that isn't the pick-up station. */
export const resolveReturnStation = ({ endBranch, branchId }: Booking) =>
  endBranch && endBranch.id !== branchId ? endBranch : undefined;

export function bookingToInitial(booking: Booking, mode: EditMode): Partial<BookingRequestDraft> {
  const { branchId, startTime, endTime, vehicleCategoryId, endBranchId, userGroupCode } = booking;
  const additions = booking.additions ?? [];
  const endStation = resolveReturnStation(booking);
  return {
    bookingId: booking.id,
    editMode: mode,
    isRequestBooking: booking.state === 'PENDING',
    startTime: new Date(startTime),
    endTime: new Date(endTime),
    pendingVehicleCategoryId: vehicleCategoryId,
    branchId,
    ...(endBranchId != null && { endBranchId }),
    ...(booking.branch && { startStation: booking.branch }),
    ...(endStation && { endStation }),
    ...(booking.reason && { reason: booking.reason }),
    ...(booking.rentalType && { rentalType: booking.rentalType }),
    ...(userGroupCode !== undefined && { userGroupCode }),
    ...(additions.length && { pendingAdditionCodes: additions }),
    ...(mode === 'extend' && booking.extendableUntil && { maxReturnTime: new Date(booking.extendableUntil) }),
    originalPricingArgs: {
      branchId,
      startTime,
      endTime,
      vehicleCategoryId,
      additions,
      ...(userGroupCode && { userGroupCode }),
    },
  };
}
