/*
 * Checks which screens come before the hand-over, and in which order.
 */
import type { VehicleCategory } from '#/foundation/records';
import { listStartScreens } from './requirements';

// The name toString exists on every plain object, so its row proves that only the listed steps are
// looked up, not inherited ones.
test.each([
  [['qrScan', 'deposit'], 'A1', ['Camera', 'BookingDeposit']],
  [['qrScan', 'deposit'], undefined, ['BookingDeposit']],
  [['retinaScan', 'faceTouchId', 'toString', 'unplugCharger'], 'A1', ['FaceTouchId', 'BookingUnplugCharger']],
  [undefined, 'A1', []],
])('%j with the code %s leads through %j', (startRentalRequirements, code, expected) => {
  const category = { id: 1, name: 'Car', appProperties: { startRentalRequirements } } as VehicleCategory;
  expect(listStartScreens(category, { code })).toEqual(expected);
});
