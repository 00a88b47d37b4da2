import { memo, useMemo } from 'react';
import { isAuthorized } from '#/backend/auth/selectors';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { NavigationService } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { CircleLayer, type MapExpression, ShapeSource, SymbolLayer, type SymbolStyle } from '#/platform/map';
import { openSharingModal, selectPointsOfInterest, selectSharingVehicle } from '#/rental/actions';
import { isRental } from '#/rental/ride-records';
import { trackDockingStationOpened, useDockingStationPinTypes } from '../../docking-stations';
import { useMapScreen } from '../../screen/access';
import { isBehindSheet, moveAboveSheet } from '../../screen/camera-moves';
import { stationHeight, useMapActions, useNavigateToDockingStationSheet } from '../../sheets';
import { buildPinFeatures, buildPinPropsMapping } from './features';
import { DsPinImage } from './pin';

const DARK = '#0B1B2A';
const LIGHT = '#FFFFFF';
const DARK_TEXT = '#23323F';

/** From afar a station is a dot; nearer it has one count, and then both. */
const sizes: { name: string; minZoom: number; maxZoom?: number; style: SymbolStyle }[] = [
  {
    name: 'Small',
    minZoom: 10,
    maxZoom: 12,
    style: {
      iconImage: ['get', 'imageKeySmall'],
      iconSize: ['interpolate', ['linear'], ['zoom'], 10, 1.1, 22, 1],
    },
  },
  {
    name: 'Regular',
    minZoom: 12,
    maxZoom: 14.5,
    style: {
      iconImage: ['get', 'imageKeyRegular'],
      textField: ['get', 'displayCount'],
      textAnchor: 'center',
      textOffset: [0.9, -1.75],
    },
  },
  {
    name: 'Large',
    minZoom: 14.5,
    style: {
      iconImage: ['get', 'imageKeyLarge'],
      textField: ['get', 'availableVehicles'],
      textAnchor: 'left',
      textOffset: ['get', 'largeTextOffset'],
    },
  },
  {
    name: 'Spots',
    minZoom: 14.5,
    style: { textField: ['get', 'freeSlots'], textAnchor: 'center', textOffset: [3.05, -1.75] },
  },
];

/** The selected station lies above the others. */
const layers = [false, true].flatMap((isSelected) =>
  sizes.map(({ name, minZoom, maxZoom, style }) => ({
    id: `DS-Pin-${name}${isSelected ? '-Selected' : ''}`,
    filter: [isSelected ? '==' : '!=', ['get', 'isSelected'], true] as MapExpression,
    minZoom,
    maxZoom,
    style: {
      ...style,
      iconAnchor: 'bottom',
      iconPitchAlignment: 'map',
      iconAllowOverlap: true,
      iconIgnorePlacement: true,
      textAllowOverlap: true,
      textIgnorePlacement: true,
      symbolSortKey: ['get', 'sortKey'],
      textFont: ['Inter Bold'],
      textSize: 11.6,
      textColor: isSelected ? DARK_TEXT : LIGHT,
    } satisfies SymbolStyle,
  })),
);

function DockingStationLayer() {
  const dispatch = useAppDispatch();
  const all = useAppSelector(({ docking }) => docking.getDockingStations.dockingStations);
  const selectedId = useAppSelector(({ docking }) => docking.selectedDockingStation?.id);
  const riddenIn = useAppSelector(({ map: { rental } }) =>
    isRental(rental) && rental.state === 'ACTIVE' ? (rental.branchId ?? null) : undefined,
  );
  const isRiding = riddenIn !== undefined;
  const { vehiclePinType, parkingPinType } = useDockingStationPinTypes();
  const openSheet = useNavigateToDockingStationSheet();
  const { map } = useMapScreen();
  const { moveToLocation } = useMapActions();

  // A ride can end only in its own town.
  const stations = useMemo(
    () => (isRiding ? all.filter(({ branchId }) => branchId === riddenIn) : all),
    [all, isRiding, riddenIn],
  );
  const pins = useMemo(
    () => buildPinPropsMapping(all, { vehiclePinType, parkingPinType }),
    [all, vehiclePinType, parkingPinType],
  );
  const data = useMemo(
    () => buildPinFeatures(stations, selectedId, isRiding, { vehiclePinType, parkingPinType }),
    [stations, selectedId, isRiding, vehiclePinType, parkingPinType],
  );

  const select = async (stationId: unknown) => {
    const station = stations.find(({ id }) => id === stationId);
    if (!isAuthorized(getState())) {
      NavigationService.navigate('LoginOptions');
      return;
    }
    if (!station) return;
    trackDockingStationOpened(station, 'map');
    dispatch(selectPointsOfInterest(null));
    dispatch(setSelectedDockingStation(null));
    dispatch(openSharingModal(false));
    dispatch(selectSharingVehicle({}));
    dispatch(setSelectedDockingStation(station));
    openSheet({ id: station.id });
    const place = station.info?.position?.coordinates;
    const zoom = await map.current?.getZoom();
    if (place && zoom && (await isBehindSheet(map, place[1], stationHeight)))
      moveAboveSheet(moveToLocation, place, zoom, stationHeight);
  };

  if (!data.features.length) return null;
  return (
    <>
      {pins.map(([name, pin]) => (
        <DsPinImage key={name} name={name} pin={pin} />
      ))}
      <ShapeSource
        id="DS-Pins-ShapeSource"
        data={data}
        tapBox={{ width: 9, height: 9 }}
        onPress={({ feature }) => select(feature.properties?.dockingStationId)}
      >
        {layers.map((layer) => (
          <SymbolLayer key={layer.id} level="docking stations" {...layer} />
        ))}
      </ShapeSource>
      <ShapeSource id="DS-Dot-ShapeSource" data={data}>
        <CircleLayer
          id="DS-Dot-CircleLayer"
          level="docking stations"
          minZoom={9}
          maxZoom={10}
          style={{ circleRadius: 4, circleColor: DARK, circleStrokeWidth: 1, circleStrokeColor: LIGHT }}
        />
      </ShapeSource>
    </>
  );
}

/** Docking stations, where vehicles are taken from and returned to fixed spots. */
export const FreeFloatingLayers = memo(() => {
  const isShown = useAppSelector(
    ({ map, auth }) => map.appMode === 'FREE_FLOATING' && Boolean(auth.settings.rental.dockingStations),
  );
  return isShown && <DockingStationLayer />;
});
