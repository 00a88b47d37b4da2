import { VEHICLE_CODE, VEHICLE_NAME, VEHICLE_NAME_AND_LICENSE_PLATE, VEHICLE_TYPE } from '../constants';
import type { Vehicle, VehicleCategory } from '../records';

/** The vehicle's name on the screen, of the kind that the operator chose; its plate when it has no such name. */
export function getVehicleIndicator(
  indicator: string | undefined,
  vehicle?: Partial<Vehicle> | null,
  category?: Partial<VehicleCategory> | null,
): string | undefined {
  const { code, name, licensePlate } = vehicle ?? {};
  const names: Record<string, string | undefined> = {
    [VEHICLE_CODE]: code,
    [VEHICLE_NAME]: name,
    [VEHICLE_TYPE]: category?.name,
    [VEHICLE_NAME_AND_LICENSE_PLATE]: name && licensePlate && `${name}, ${licensePlate}`,
  };
  return names[indicator ?? ''] || licensePlate;
}
