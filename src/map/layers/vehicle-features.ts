import type { Feature, Point } from 'geojson';
import { DISCOUNTED, REWARDED } from '#/foundation/constants';
import { getMapPinIcons } from '#/foundation/places/map-pins';
import type { CategoryAppProperties, Vehicle, VehicleCategory } from '#/foundation/records';
import { drawEach } from './draw-each';

/** The size of pictures whose category names none. */
export const PIN_SIZE = 1.5;

/** How large a category's own pictures are drawn; shared ones always in the same size. */
export function pinOf(properties: CategoryAppProperties | null | undefined, state: string) {
  const { icon, defaultIcon } = getMapPinIcons(properties, state);
  const size = (!defaultIcon && Number(properties?.['icon.map.size'])) || PIN_SIZE;
  return { icon, size };
}

type Benefit = 'reward' | 'promotion' | 'default';

/** What the vehicle's picture tells the rider: rewards come before cheaper rides. */
function benefitOf(
  { benefits = [] }: Vehicle,
  properties: CategoryAppProperties,
  hasRewards: boolean,
): Benefit {
  if (hasRewards && benefits.includes(REWARDED) && properties['icon.map.reward']) return 'reward';
  return benefits.includes(DISCOUNTED) && properties['icon.map.promotion'] ? 'promotion' : 'default';
}

interface Fleet {
  vehicles: Vehicle[];
  categories: VehicleCategory[];
  hasRewards: boolean;
  /** The vehicles at docking stations, which show them themselves. */
  docked: string[];
  dot: string;
  edge: string;
}

/** Each category's look is found once, not for each of twenty thousand vehicles. */
export function vehicleFeatures({ vehicles, categories, hasRewards, docked, dot, edge }: Fleet) {
  const known = new Map(categories.map(({ id, appProperties }) => [id, appProperties ?? {}]));
  const looks = new Map<string, object>();
  const atStations = new Set(docked);

  const lookOf = (vehicle: Vehicle) => {
    const properties = known.get(vehicle.categoryId) ?? {};
    const benefit = benefitOf(vehicle, properties, hasRewards);
    const key = `${vehicle.categoryId} ${benefit}`;
    const found = looks.get(key);
    if (found) return found;
    const { icon, size } = pinOf(properties, benefit);
    const look = {
      icon,
      size,
      dot: properties.vehicleCircleColor || dot,
      edge: properties.vehicleCircleStrokeColor || edge,
    };
    looks.set(key, look);
    return look;
  };

  const features = drawEach(
    vehicles.filter(({ id, position }) => position && !atStations.has(String(id))),
    (vehicle): Feature<Point> => ({
      type: 'Feature',
      properties: { id: vehicle.id, ...lookOf(vehicle) },
      geometry: vehicle.position,
    }),
  );
  return { type: 'FeatureCollection' as const, features };
}

/** Every picture that a vehicle can have, so that all are there before the vehicles come. */
export function vehicleIcons(categories: VehicleCategory[]): Record<string, string> {
  const icons = drawEach(categories, ({ appProperties }) =>
    (['default', 'reward', 'promotion'] as const)
      .filter((benefit) => benefit === 'default' || appProperties?.[`icon.map.${benefit}`])
      .map((benefit) => pinOf(appProperties, benefit).icon),
  );
  return Object.fromEntries(icons.filter(Boolean).map((icon) => [icon, icon]));
}
