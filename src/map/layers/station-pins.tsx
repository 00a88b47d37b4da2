import type { Feature } from 'geojson';
import { useMemo } from 'react';
import { selectBooking } from '#/backend/auth/selectors';
import { useBookingFlow } from '#/components/features';
import { getMapPinIcons } from '#/foundation/places/map-pins';
import type { AvailableStation, Branch } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { Images, type MapExpression, ShapeSource, SymbolLayer } from '#/platform/map';
import { drawEach } from './draw-each';

/** Pins of places grow with the zoom; `size` is a number or stands in the feature. */
export const placePinSize = (size: number | MapExpression): MapExpression => [
  'interpolate',
  ['linear'],
  ['zoom'],
  ...[
    [12, 0.32],
    [13, 0.34],
    [14, 0.37],
    [15, 0.4],
    [16, 0.43],
    [17, 0.46],
    [18, 0.5],
  ].flatMap(([zoom, share]) => [zoom, ['*', share, size]]),
];

type PinState = '' | '.active' | '.selected' | '.noFilterMatch';

/** The station's own picture, which may be none, else the shared one. */
export function stationPin({ appProperties }: Branch, state: PinState, isNewFlow: boolean): string {
  const own = `stationImage${state}`;
  if (appProperties && own in appProperties) return String(appProperties[own] ?? '');
  if (state === '.noFilterMatch') return '';
  return getMapPinIcons({ type: 'BOOKING' }, state ? 'active' : 'default', isNewFlow).icon;
}

export interface ShownStation {
  station: Branch;
  /** Something can be booked there as the rider wants it. */
  isAvailable: boolean;
}

/** While nobody has asked what can be booked, everything can. */
export function shownStations(branches: Branch[], available: AvailableStation[] = []): ShownStation[] {
  if (!available.length) return branches.map((station) => ({ station, isAvailable: true }));
  const offers = new Map(
    available.map(({ branch, availableCategories }) => [branch.id, availableCategories]),
  );
  return branches.flatMap((station) =>
    offers.has(station.id) ? { station, isAvailable: Boolean(offers.get(station.id)?.length) } : [],
  );
}

interface Props {
  branches: Branch[];
  availableStations?: AvailableStation[];
  /** Draws every station as the place that counts now, such as the end of the ride. */
  active?: boolean;
  onPress?(tapped: ShownStation): void;
  /** The station that stands out, where it isn't the one of the booking. */
  selectedId?: number;
  sourceId?: string;
  layerId?: string;
}

/** Stations at which booked rides begin and end. */
export function BookingPointer({
  branches,
  availableStations,
  active = false,
  onPress,
  selectedId: ownSelectedId,
  sourceId = 'bookingLocationsSource',
  layerId = 'bookingLocationsLayer',
}: Props) {
  const isNewFlow = useBookingFlow() === 'new';
  const selectedId = useAppSelector(({ map }) => ownSelectedId ?? map.selectedBranch.id);
  const filteredId = useAppSelector(({ map }) => map.bookingFilters.map?.branchId);
  const { markerSizeBooking, markerSizeBookingNewBookingFlow } = useAppSelector(selectBooking).properties;
  const size = (isNewFlow ? markerSizeBookingNewBookingFlow : markerSizeBooking) ?? 1;

  const stations = useMemo(() => shownStations(branches, availableStations), [branches, availableStations]);
  const { data, images } = useMemo(() => {
    const stateOf = ({ station: { id }, isAvailable }: ShownStation): PinState => {
      if (active) return '.active';
      if (id === selectedId || id === filteredId) return '.selected';
      return isAvailable ? '' : '.noFilterMatch';
    };
    const images: Record<string, string> = {};
    const features = drawEach(stations, (shown): Feature | [] => {
      const { station } = shown;
      if (!station.position) return [];
      const icon = stationPin(station, stateOf(shown), isNewFlow);
      if (icon) images[icon] = icon;
      return { type: 'Feature', properties: { id: station.id, icon }, geometry: station.position };
    });
    return { data: { type: 'FeatureCollection' as const, features }, images };
  }, [stations, active, selectedId, filteredId, isNewFlow]);

  if (!data.features.length) return null;
  return (
    <ShapeSource
      id={sourceId}
      data={data}
      tapBox={{ width: 9, height: 9 }}
      onPress={({ feature }) => {
        const tapped = stations.find(({ station }) => station.id === feature.properties?.id);
        if (tapped) onPress?.(tapped);
      }}
    >
      <Images
        images={images}
        onMissing={(name) => console.warn('The map has no picture of a station', name)}
      />
      <SymbolLayer
        id={layerId}
        level="stations"
        style={{
          iconImage: ['get', 'icon'],
          iconSize: placePinSize(size),
          iconAnchor: 'bottom',
          iconPadding: 0,
          iconOffset: [1, -4],
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
          iconPitchAlignment: 'map',
        }}
      />
    </ShapeSource>
  );
}
