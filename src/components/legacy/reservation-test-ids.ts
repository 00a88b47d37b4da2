import { createTestIDFactory } from '#/foundation/test-ids';

/** Test ids of the countdown, and of the dialogs that extend or cancel the hold. */
export const ReservationTestID = createTestIDFactory('reservation', {
  timerButton: 'timer-button',
  addTimeButton: 'add-time-button',
  cancelButton: 'cancel-button',
  cancelConfirmButton: 'cancel-confirm-button',
  cancelFeedbackDoneButton: 'cancel-feedback-done-button',
  extensionView: 'extension-view',
  extensionCloseButton: 'extension-close-button',
  extensionPaymentButton: 'extension-payment-button',
  extensionBuyButton: 'extension-buy-button',
});

export const extensionIntervalTestID = (index: number) => `reservation-${index}-extension-interval-button`;
export const cancellationTagTestID = (index: number) => `reservation-${index}-cancellation-tag-button`;
