import { profileConfig } from '../device/env';
import type { CategoryAppProperties } from '../records';

const FOLDERS: Record<string, string> = {
  SCOOTER: 'Scooter',
  KICKSCOOTER: 'Kickscooter',
  CAR: 'Car',
  BIKE: 'Bike',
  BOOKING: 'Station',
  DOCKING: 'Docking',
};
const FILES: Record<string, string> = {
  default: 'default',
  active: 'active',
  reserved: 'reserved',
  selected: 'selected',
  closed: 'closed',
  reward: 'reward',
  'reward.active': 'reward-active',
  promotion: 'promotion',
  'promotion.active': 'promotion-active',
  startLocation: 'startLocation',
};
const STATION_FILES: Record<string, string> = { ...FILES, default: 'station', active: 'station' };

export const getMapPinImageUrl = (name: string) =>
  `${profileConfig.awsPublicAssetsBaseUrl ?? ''}map_pins/${name}.png`;

/**
 * The pin of a vehicle category: the operator's own, else the shared one of the vehicle type. Empty when
 * there is neither.
 */
export function getMapPinIcons(
  appProperties: CategoryAppProperties | null | undefined,
  state: string,
  stationStyle = false,
): { icon: string; defaultIcon: boolean } {
  const own = `icon.map.${state}` as const;
  if (appProperties && own in appProperties) {
    return { icon: appProperties[own] as string, defaultIcon: false };
  }
  const folder = FOLDERS[appProperties?.type ?? ''];
  const file = (stationStyle ? STATION_FILES : FILES)[state];
  if (!folder || !file) return { icon: '', defaultIcon: false };
  return { icon: getMapPinImageUrl(`${folder}/${file}`), defaultIcon: true };
}

/** Size of a pin, which grows as the map comes nearer. */
export const getIconSize = (far: number, near: number) =>
  ['interpolate', ['linear'], ['zoom'], 14, far, 22, near] as const;
