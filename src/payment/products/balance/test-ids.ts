import { createTestIDFactory } from '#/foundation/test-ids';

export const PackagesTestID = createTestIDFactory('packages', {
  screen: 'screen',
  backButton: 'back-button',
  closeButton: 'close-button',
});
