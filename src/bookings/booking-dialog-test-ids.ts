import { createTestIDFactory } from '#/foundation/test-ids';

export const BookingDialogTestID = createTestIDFactory('booking-dialog', {
  bookingTypeScreen: 'booking-type-screen',
  personalTripOption: 'personal-trip-option',
  businessTripOption: 'business-trip-option',
  bookingTypeNextButton: 'booking-type-next-button',
  featuresScreen: 'features-screen',
  additionsScreen: 'additions-screen',
  summaryScreen: 'summary-screen',
  confirmButton: 'confirm-button',
  nextButton: 'next-button',
  resultConfirmButton: 'result-confirm-button',
});

/** These ids hold the place in the list, from 0. */
export const bookingDialogVehicleSelectTestID = (position: number) =>
  `booking-dialog-vehicle-${position}-select-button`;
export const bookingDialogAdditionTestID = (position: number) => `booking-dialog-addition-${position}-option`;
