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
