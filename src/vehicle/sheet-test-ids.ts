import { createTestIDFactory } from '#/foundation/test-ids';

export const ActiveRentalTestID = createTestIDFactory('active-rental', { endButton: 'end-button' });

/** The ids that the sheets of a vehicle share, whether it is looked at, held or driven. */
export const VehiclePreviewTestID = createTestIDFactory('bottom-sheet-vehicle-preview', {
  handle: 'handle',
  vehicleIdentifier: 'vehicle-identifier',
  rentButton: 'rent-button',
  reserveButton: 'reserve-button',
  requirementsButton: 'requirements-button',
});
