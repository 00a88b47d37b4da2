import type { Feature, FeatureCollection } from 'geojson';
import type { DockingStation } from '#/foundation/records';
import { type DockingIcon, type PinTypes, resolveStationPinTypes } from '../../docking-stations';
import { drawEach } from '../draw-each';

export type PinSize = 'small' | 'regular' | 'large';
export type PinState = 'default' | 'selected' | 'closed';

/** One picture of the map. Large pins have an icon for vehicles and one for free spots. */
export interface PinDescription {
  size: PinSize;
  state: PinState;
  primaryIcon: DockingIcon;
  secondaryIcon?: DockingIcon;
}

const nameOf = ({ size, state, primaryIcon, secondaryIcon }: PinDescription) =>
  `ds-pin-${size}-${state}-${primaryIcon}${secondaryIcon ? `.${secondaryIcon}` : ''}`;

const largePin = (state: PinState, { vehiclePinType, parkingPinType }: PinTypes): PinDescription => ({
  size: 'large',
  state,
  primaryIcon: vehiclePinType,
  secondaryIcon: parkingPinType,
});

/** The pictures that these stations can need: few, however many stations there are. */
export function buildPinPropsMapping(
  stations: readonly Pick<DockingStation, 'appIcons'>[],
  usual: PinTypes,
): [name: string, pin: PinDescription][] {
  const pairs = new Map(
    stations.map(({ appIcons }) => {
      const types = resolveStationPinTypes(appIcons, usual);
      return [`${types.vehiclePinType}.${types.parkingPinType}`, types];
    }),
  );
  const pins = [...pairs]
    .sort(([one], [other]) => one.localeCompare(other))
    .flatMap(([, types]) =>
      (['default', 'selected', 'closed'] as const).flatMap((state): PinDescription[] => [
        ...[types.vehiclePinType, types.parkingPinType].flatMap((primaryIcon): PinDescription[] => [
          { size: 'small', state, primaryIcon },
          { size: 'regular', state, primaryIcon },
        ]),
        largePin(state, types),
      ]),
    );
  return [...new Map(pins.map((pin) => [nameOf(pin), pin]))];
}

/** Who rides looks for a free spot, and all others for a vehicle. */
export function buildPinFeatures(
  stations: readonly DockingStation[],
  selectedId: number | undefined,
  isRiding: boolean,
  usual: PinTypes,
): FeatureCollection {
  const features = drawEach(stations, (station): Feature | [] => {
    const { id, state: status, info, availability, appIcons } = station;
    if (!info?.position) return [];
    const isOpen = status === 'OPEN';
    const state = id === selectedId ? 'selected' : isOpen ? 'default' : 'closed';
    const types = resolveStationPinTypes(appIcons, usual);
    const primaryIcon = isRiding ? types.parkingPinType : types.vehiclePinType;

    const vehicles = (isOpen && availability?.totalAvailableVehiclesCount) || 0;
    const spots = availability?.totalAvailableParkingCount;
    const availableVehicles = isOpen ? String(vehicles) : '--';
    const freeSlots = isOpen ? (Number.isInteger(spots) ? String(spots) : '∞') : '--';
    return {
      type: 'Feature',
      properties: {
        dockingStationId: id,
        imageKeySmall: nameOf({ size: 'small', state, primaryIcon }),
        imageKeyRegular: nameOf({ size: 'regular', state, primaryIcon }),
        imageKeyLarge: nameOf(largePin(state, types)),
        isSelected: state === 'selected',
        // Pins further south stand in front.
        sortKey: -info.position.coordinates[1],
        displayCount: isRiding ? freeSlots : availableVehicles,
        availableVehicles,
        freeSlots,
        // Counts with two digits begin nearer to their icon.
        largeTextOffset: vehicles >= 10 ? [-1.7, -1.75] : [-1.4, -1.75],
      },
      geometry: info.position,
    };
  });
  return { type: 'FeatureCollection', features };
}
