import { createTestIDFactory } from '#/foundation/test-ids';

export const RentalRequirementsTestID = createTestIDFactory('rental-requirements', {
  screen: 'screen',
  backButton: 'back-button',
  item: 'item',
  itemAction: 'item-action',
});
