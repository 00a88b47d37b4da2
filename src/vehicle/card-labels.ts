import type { VehicleCard } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';

const known = ['FUEL', 'CHARGING', 'PARKING', 'ROADSIDE_ASSISTANCE'] as const;

/** The name of a card's type, such as "Fuel card". The backend may add types that this app doesn't know yet. */
export const getVehicleCardLabel = (type?: VehicleCard['type'] | string) =>
  strings(`VehicleSheets.vehicleCards.type.${known.find((kind) => kind === type) ?? 'OTHER'}`);
