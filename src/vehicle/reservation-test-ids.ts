/*
 * Gathers the test IDs of the active reservation's elements, so that components and tests share
 * one spelling.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

export const ActiveReservationTestID = createTestIDFactory('active-reservation', {
  countdown: 'countdown-text',
  addTimeButton: 'add-time-button',
  cancelButton: 'cancel-button',
  handleBanner: 'handle-banner',
  cancelConfirmButton: 'cancel-confirm-button',
});
