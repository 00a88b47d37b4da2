import type { Vehicle, VehicleCategory } from '#/foundation/records';

/** What an operator can ask for before a booked vehicle is handed over, and the screen that asks. */
const screens: Record<string, string> = {
  qrScan: 'Camera',
  deposit: 'BookingDeposit',
  faceTouchId: 'FaceTouchId',
  unplugCharger: 'BookingUnplugCharger',
};

/** The screens between the rider and the vehicle. Steps that this app doesn't know can't hold the rider up. */
export function listStartScreens(category?: VehicleCategory, vehicle?: Partial<Vehicle> | null) {
  const steps = category?.appProperties?.startRentalRequirements;
  if (!Array.isArray(steps)) return [];
  return steps.flatMap((step: string) =>
    // A vehicle without a code has nothing to compare a scan with.
    (step === 'qrScan' && !vehicle?.code) || !Object.hasOwn(screens, step) ? [] : screens[step],
  );
}
