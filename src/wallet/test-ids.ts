/*
 * Gathers the test IDs that the wallet screen gives its container, buttons and rows.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

export const WalletTestID = createTestIDFactory('wallet', {
  screen: 'screen',
  closeButton: 'close-button',
  unpaidInvoicesRow: 'unpaid-invoices-row',
  addCardButton: 'add-card-button',
  packagesRow: 'packages-row',
  vouchersRow: 'vouchers-row',
});
