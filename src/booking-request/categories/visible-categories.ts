import { windowRequiresBookingRequest } from '../category-option';
import type { BookingRequestDraft, CategoryOption } from '../draft';

interface Options
  extends Pick<BookingRequestDraft, 'editMode' | 'isRequestBooking' | 'startTime' | 'endTime'> {
  /** The rider wants to see vehicles that can only be requested. */
  showRequestList?: boolean;
  /** The station takes requests. */
  bookingRequestEnabled?: boolean;
  hideRequestCategories?: boolean;
  bookedCategoryId?: number;
}

/** Which of a station's vehicles are of use for what the rider is doing. */
export function filterVisibleVehicleCategories(categories: CategoryOption[], options: Options) {
  const { editMode, startTime, endTime, bookedCategoryId } = options;
  const hasSlots = ({ availableTimeSlots }: CategoryOption) => availableTimeSlots.length > 0;
  const coversWindow = (category: CategoryOption) =>
    startTime && endTime
      ? !windowRequiresBookingRequest(category.availableTimeSlots, startTime, endTime)
      : hasSlots(category);

  if (editMode === 'extend') return [...categories];
  if (editMode === 'edit') {
    return categories.filter(
      (category) => (options.isRequestBooking && category.id !== bookedCategoryId) || coversWindow(category),
    );
  }
  const takesRequests = options.bookingRequestEnabled && !options.hideRequestCategories;
  return options.showRequestList || takesRequests ? [...categories] : categories.filter(hasSlots);
}
