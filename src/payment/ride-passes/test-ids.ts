/*
 * Gives the ride pass screens their test IDs, built by the shared factory from one prefix and
 * short names.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

export const RidePassesTestID = createTestIDFactory('ride-passes', {
  screen: 'screen',
  closeButton: 'close-button',
  passRow: 'pass-row',
  activePassRow: 'active-pass-row',
  planScreen: 'plan-screen',
  planBackButton: 'plan-back-button',
  planBuyButton: 'plan-buy-button',
  planChoosePaymentButton: 'plan-choose-payment-button',
});
