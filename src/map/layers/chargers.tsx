import type { Feature } from 'geojson';
import { memo, useMemo } from 'react';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { staticColors } from '#/design/theming/legacy-palette';
import { getIconSize, getMapPinImageUrl } from '#/foundation/places/map-pins';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { CircleLayer, Images, type MapExpression, ShapeSource, SymbolLayer } from '#/platform/map';
import {
  openSharingModal,
  selectOCPIStation,
  selectPointsOfInterest,
  selectSharingVehicle,
} from '#/rental/actions';
import { useNavigateToOCPIStationSheet } from '../sheets';
import { drawEach } from './draw-each';
import { selectPlacesFrom } from './points-of-interest';

const free = getMapPinImageUrl('poi_icons/POI_15');
const taken = getMapPinImageUrl('poi_icons/charger_unavailable');
const images = { [free]: free, [taken]: taken };

/** The badge stands at the upper right corner of the picture, which grows with the zoom. */
const corner: MapExpression = [
  'interpolate',
  ['linear'],
  ['zoom'],
  14,
  ['literal', [15, -32]],
  22,
  ['literal', [37.5, -80]],
];
const hasFree: MapExpression = ['>', ['get', 'count'], 0];

/** Public chargers, with how many of their plugs are free. */
export const OCPIStationPointer = memo(() => {
  const dispatch = useAppDispatch();
  const chargers = useAppSelector(({ map }) => map.OCPIStations.pointsData);
  const minZoom = useAppSelector(selectPlacesFrom);
  const openSheet = useNavigateToOCPIStationSheet();
  const data = useMemo(
    () => ({
      type: 'FeatureCollection' as const,
      features: drawEach(chargers, ({ id, position, availablePortCount }): Feature | [] => {
        if (!position) return [];
        const count = Number(availablePortCount) || 0;
        return {
          type: 'Feature',
          properties: { id, count, icon: count > 0 ? free : taken },
          geometry: position,
        };
      }),
    }),
    [chargers],
  );
  if (!data.features.length) return null;
  return (
    <ShapeSource
      id="chargers"
      data={data}
      tapBox={{ width: 9, height: 9 }}
      onPress={({ feature }) => {
        const charger = chargers.find(({ id }) => id === feature.properties?.id);
        if (!charger) return;
        // Each of these would keep the older sheet from opening.
        dispatch(selectSharingVehicle({}));
        dispatch(openSharingModal(false));
        dispatch(setSelectedDockingStation(null));
        dispatch(selectPointsOfInterest(null));
        dispatch(selectOCPIStation(charger));
        openSheet();
      }}
    >
      <Images images={images} />
      <SymbolLayer
        id="chargers-icon"
        level="places"
        minZoom={minZoom}
        style={{
          iconImage: ['get', 'icon'],
          iconSize: [...getIconSize(0.8, 2)],
          iconAnchor: 'bottom',
          iconPadding: 0,
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
          iconPitchAlignment: 'map',
        }}
      />
      <CircleLayer
        id="chargers-circle"
        level="places"
        filter={hasFree}
        minZoom={minZoom}
        style={{
          circleColor: staticColors.WHITE,
          circleRadius: [...getIconSize(9.2, 23)],
          circleStrokeWidth: 1,
          circleStrokeColor: staticColors.BLUE_200,
          circlePitchAlignment: 'map',
          circleTranslate: corner,
        }}
      />
      <SymbolLayer
        id="chargers-count"
        level="places"
        filter={hasFree}
        minZoom={minZoom}
        style={{
          textField: ['to-string', ['get', 'count']],
          textFont: ['Raleway SemiBold'],
          textSize: 13,
          textColor: staticColors.BLACK,
          textHaloColor: staticColors.BLACK,
          textHaloWidth: 0.2,
          textTranslate: corner,
          textAllowOverlap: true,
          textIgnorePlacement: true,
        }}
      />
    </ShapeSource>
  );
});
