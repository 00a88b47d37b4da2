/*
 * Chooses the icons for a station's vehicle and parking counts and reports the opening of a
 * station. The choice falls through three layers: the station's own icon, the operator's setting,
 * and last the car and parking icons. The hook yields the operator's pair, which
 * resolveStationPinTypes takes as its fallback. Both pass their keys through the same check, so
 * what comes out is a key of the icon table.
 */
import { Settings, useSettings } from '#/components/settings';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { DockingStation } from '#/foundation/records';

/** What stands or fits at a station, for light and for dark ground. */
export const DS_ICONS = {
  bike: {
    light: require('#assets/images/docking/icons/bike_light.png'),
    dark: require('#assets/images/docking/icons/bike_dark.png'),
  },
  ebike: {
    light: require('#assets/images/docking/icons/ebike_light.png'),
    dark: require('#assets/images/docking/icons/ebike_dark.png'),
  },
  car: {
    light: require('#assets/images/docking/icons/car_light.png'),
    dark: require('#assets/images/docking/icons/car_dark.png'),
  },
  kickscooter: {
    light: require('#assets/images/docking/icons/kickscooter_light.png'),
    dark: require('#assets/images/docking/icons/kickscooter_dark.png'),
  },
  scooter: {
    light: require('#assets/images/docking/icons/scooter_light.png'),
    dark: require('#assets/images/docking/icons/scooter_dark.png'),
  },
  docks: {
    light: require('#assets/images/docking/icons/docks_light.png'),
    dark: require('#assets/images/docking/icons/docks_dark.png'),
  },
  parking: {
    light: require('#assets/images/docking/icons/parking_light.png'),
    dark: require('#assets/images/docking/icons/parking_dark.png'),
  },
  charger: {
    light: require('#assets/images/docking/icons/charger_light.png'),
    dark: require('#assets/images/docking/icons/charger_dark.png'),
  },
  electric: {
    light: require('#assets/images/docking/icons/electric_light.png'),
    dark: require('#assets/images/docking/icons/electric_dark.png'),
  },
} as const;
/**
 * Derived from the table, so a new entry there is at once a valid name for the type and for the
 * check below.
 */
export type DockingIcon = keyof typeof DS_ICONS;

/** The icons of a station's two counts. */
export interface PinTypes {
  vehiclePinType: DockingIcon;
  parkingPinType: DockingIcon;
}

/**
 * The keys come from settings and records, so they may name an icon that the app doesn't have.
 * Object.hasOwn also turns down inherited names such as "toString", which the in operator would
 * accept.
 */
const known = (key: string | undefined, otherwise: DockingIcon) =>
  key !== undefined && Object.hasOwn(DS_ICONS, key) ? (key as DockingIcon) : otherwise;

/** The operator's icons, for stations that choose none of their own. */
export function useDockingStationPinTypes(): PinTypes {
  // dockingStationPin counts only when pins has no vehicle entry. An entry that the table doesn't
  // know leads straight to the car.
  const { dockingStationPins: pins, dockingStationPin } = useSettings().getSetting(Settings.DOCKING_STATIONS);
  return {
    vehiclePinType: known(pins?.vehicle ?? dockingStationPin, 'car'),
    parkingPinType: known(pins?.parking, 'parking'),
  };
}

/**
 * The two icons are settled separately. A station that names "ebike" for vehicles and nothing for
 * parking, under an operator with "scooter" and "docks", gets "ebike" and "docks".
 */
export const resolveStationPinTypes = (
  appIcons: DockingStation['appIcons'],
  { vehiclePinType, parkingPinType }: PinTypes,
): PinTypes => ({
  vehiclePinType: known(appIcons?.vehicle, vehiclePinType),
  parkingPinType: known(appIcons?.parking, parkingPinType),
});

/**
 * It uses the analytics object instead of the hook, so it can be called outside a component. A
 * station without availability is reported with an undefined count, not with 0.
 */
export const trackDockingStationOpened = ({ id, availability }: DockingStation, source: string) =>
  analytics.track(AnalyticsEvent.DockingStationOpened, {
    stationId: id,
    availableVehicleCount: availability?.totalAvailableVehiclesCount,
    source,
  });
