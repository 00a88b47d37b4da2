import { memo, useMemo } from 'react';
import { selectMapColorsSettings, selectMapSettings } from '#/backend/auth/selectors';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { CircleLayer, Images, type MapExpression, ShapeSource, SymbolLayer } from '#/platform/map';
import { useSelectVehicle } from '../view/select-vehicle';
import { vehicleFeatures, vehicleIcons } from './vehicle-features';
import { selectDockedIds, selectHiddenVehicleIds, selectShowsVehicles } from './vehicle-selectors';

/** Pins grow with the zoom, and with the size that the operator gave the category's picture. */
const pinSize: MapExpression = [
  'interpolate',
  ['linear'],
  ['zoom'],
  14,
  ['*', 0.2, ['get', 'size']],
  22,
  ['*', 0.5, ['get', 'size']],
];
const dotRadius: MapExpression = ['interpolate', ['linear'], ['zoom'], 9, 1, 14, 6];

/** The vehicles of the region in view: dots from afar, near by the picture of their kind. */
export const MapIcons = memo(() => {
  const isShown = useAppSelector(selectShowsVehicles);
  const vehicles = useAppSelector(({ map }) => map.getAllVehicles.vehicles);
  const categories = useAppSelector(({ map }) => map.vehiclesCategories.categories);
  const hasRewards = useAppSelector(({ auth }) => auth.settings.rewardStations.active);
  const colors = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings));
  const docked = useAppSelector(selectDockedIds);
  const hidden = useAppSelector(selectHiddenVehicleIds);
  const nearFrom = useAppSelector((state) => Number(selectMapSettings(state).vehicleMaxZoomLevel) || 14);
  const farFrom = useAppSelector((state) => Number(selectMapSettings(state).vehicleMinZoomLevel) || 9);
  const select = useSelectVehicle();

  const { PRIMARY, WHITE } = Colors.colors;
  const dot = colors.vehicleCircleColor || PRIMARY;
  const edge = colors.vehicleCircleStrokeColor || WHITE;
  const icons = useMemo(() => vehicleIcons(categories), [categories]);
  const data = useMemo(
    () => vehicleFeatures({ vehicles, categories, hasRewards, docked: docked.split(','), dot, edge }),
    [vehicles, categories, hasRewards, docked, dot, edge],
  );
  const others = useMemo(
    (): MapExpression => ['!', ['in', ['get', 'id'], ['literal', hidden.split(',').map(Number)]]],
    [hidden],
  );
  // The layer stays while there are no vehicles: a map that has its layers takes new ones at once.
  if (!isShown || !categories.length) return null;
  return (
    <ShapeSource
      id="vehicles"
      data={data}
      tapBox={{ width: 9, height: 9 }}
      onPress={({ feature }) => {
        const tapped = vehicles.find(({ id }) => id === feature.properties?.id);
        if (tapped) select(tapped);
      }}
    >
      <Images images={icons} />
      <CircleLayer
        id="vehicles dot"
        level="vehicle dots"
        filter={others}
        minZoom={farFrom}
        maxZoom={nearFrom}
        style={{
          circleColor: ['get', 'dot'],
          circleRadius: dotRadius,
          circleStrokeWidth: 1,
          circleStrokeColor: ['get', 'edge'],
        }}
      />
      <SymbolLayer
        id="vehicles icon"
        level="vehicles"
        filter={others}
        minZoom={nearFrom}
        style={{
          iconImage: ['get', 'icon'],
          iconSize: pinSize,
          iconAnchor: 'bottom',
          iconPadding: 0,
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
          // Nearer vehicles stand in front.
          symbolZOrder: 'viewport-y',
        }}
      />
    </ShapeSource>
  );
});
