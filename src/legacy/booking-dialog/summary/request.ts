import type { BookingDraft } from '#/foundation/actions/map';
import { NavigationService } from '#/foundation/navigation';
import type { LngLat } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { bookingVehicle, editBooking, type LegacyBookingRequest } from '#/rental/actions';

type Place = LngLat | [null, null];

const vehicleOf = ({ vehicle }: BookingDraft) =>
  (vehicle ?? {}) as { branchId?: number; categoryId?: number };

/** Where the vehicle is picked up. */
export const branchOf = (data: BookingDraft) => data.branchId || vehicleOf(data).branchId || undefined;

/** A booking that is changed keeps what it has, unless the rider has seen the additions and chosen anew. */
export const additionCodesOf = ({ additions, areAdditionsChosen, preselectedAdditions }: BookingDraft) =>
  areAdditionsChosen
    ? (additions as { code: string }[]).map(({ code }) => code)
    : (preselectedAdditions ?? []);

const toUtc = (time: string) => new Date(time).toISOString();

export function toRequest(data: BookingDraft, [longitude, latitude]: Place): LegacyBookingRequest {
  return {
    reason: data.reason || null,
    branchId: branchOf(data),
    startTime: toUtc(data.startTime),
    endTime: toUtc(data.endTime),
    vehicleCategoryId: vehicleOf(data).categoryId,
    userGroupCode: data.userGroupCode || null,
    rentalType: data.userGroupCode ? 'BUSINESS' : 'PERSONAL',
    additions: additionCodesOf(data),
    ...(longitude !== null &&
      latitude !== null && {
        startPosition: { type: 'Point' as const, coordinates: [longitude, latitude] as LngLat },
      }),
    ...(data.endBranchId && { endBranchId: data.endBranchId }),
  };
}

/** Books, or changes the booking. The screen of the rider's trips tells how it went. */
export function sendBooking() {
  const { bookingData, customLocationCoords } = getState().map;
  const { editedBooking, linkedBookingId } = bookingData;
  const params = toRequest(bookingData, customLocationCoords);
  // The dialog is gone when the answer comes, so the app's own navigation goes along.
  const navigation = NavigationService;
  if (editedBooking) dispatch(editBooking({ params, navigation, bookingId: editedBooking.id }));
  else dispatch(bookingVehicle({ ...params, navigation, ...(linkedBookingId && { linkedBookingId }) }));
}
