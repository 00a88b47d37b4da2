import { createTestIDFactory } from '#/foundation/test-ids';

export const VehicleInfoTestID = createTestIDFactory('bottom-sheet-vehicle-info', {
  handle: 'handle',
  vehicleIdentifier: 'vehicle-identifier',
  rentButton: 'rent-button',
  reserveButton: 'reserve-button',
  requirementsButton: 'requirements-button',
});
