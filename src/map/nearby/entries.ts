import { distance, formatKilometers } from '#/foundation/places/geometry';
import type { Vehicle, VehicleCategory } from '#/foundation/records';
import type { UserPosition } from '#/foundation/state/home';
import { getLocaleActiveCode } from '#/foundation/texts/translations';

/** A vehicle as the list of nearby ones shows it. */
export interface NearbyVehicleEntry {
  id: number;
  categoryId: number;
  /** Such as "CAR"; null where the operator names none. */
  type: string | null;
  name: string;
  /** What is written on the vehicle. */
  identifier: string;
  imageUrl: string | null;
  /** Percent. */
  stateOfCharge: number | null;
  latitude: number;
  longitude: number;
  distanceKm: number;
  readonly distanceFormatted: string;
  vehicle: Vehicle;
}

function readPlace({ position }: Vehicle) {
  const [longitude, latitude] = (position?.coordinates ?? []).map(Number);
  return Number.isFinite(longitude) && Number.isFinite(latitude)
    ? { latitude: latitude as number, longitude: longitude as number }
    : null;
}

/** Nearest first. Vehicles without a place are left out. */
export function buildNearbyVehicles(
  position: UserPosition,
  vehicles: readonly Vehicle[] = [],
  categories: readonly VehicleCategory[] = [],
): NearbyVehicleEntry[] {
  const categoryOf = new Map(categories.map((category) => [category.id, category]));
  const locale = getLocaleActiveCode();
  const entries = vehicles.flatMap((vehicle) => {
    const place = readPlace(vehicle);
    if (!place || !vehicle.id) return [];
    const { id, categoryId, stateOfCharge, licensePlate, code } = vehicle;
    const category = categoryOf.get(categoryId);
    const { appProperties, sharedProperties } = category ?? {};
    const distanceKm = distance(position.latitude, position.longitude, place.latitude, place.longitude, 'K');
    return {
      id,
      categoryId,
      type: appProperties?.type || null,
      name: appProperties?.name || category?.name || vehicle.name || '',
      identifier: licensePlate || code || String(id),
      imageUrl: appProperties?.image || sharedProperties?.imageUrl || null,
      stateOfCharge: stateOfCharge ?? null,
      ...place,
      distanceKm,
      // The text is written only when a row is looked at, not for every vehicle of the town.
      get distanceFormatted() {
        return formatKilometers(distanceKm, locale);
      },
      vehicle,
    };
  });
  return entries.sort((one, other) => one.distanceKm - other.distanceKm);
}

export const listVehicleTypes = (categories: readonly VehicleCategory[] = []) => [
  ...new Set(categories.flatMap(({ appProperties }) => appProperties?.type || [])),
];

export const filterVehiclesByType = (entries: NearbyVehicleEntry[], type: string | null) =>
  type ? entries.filter((entry) => entry.type === type) : entries;

export const summarizeNearbyVehicles = (entries: NearbyVehicleEntry[]) => ({
  count: entries.length,
  distance: entries[0]?.distanceFormatted ?? null,
});
