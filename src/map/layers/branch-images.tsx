import type { Feature, Point } from 'geojson';
import { memo, useMemo } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { cameraZoom } from '#/foundation/places/geometry';
import type { GeoPoint } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { Images, ShapeSource, SymbolLayer } from '#/platform/map';
import { useMapScreen } from '../screen/access';
import { drawEach } from './draw-each';

/** The pictures of towns with vehicles, for a map that is too far away to show the vehicles themselves. */
export const Branches = memo(() => {
  const { camera } = useMapScreen();
  const isShown = useAppSelector(
    ({ map, auth }) =>
      map.appMode === 'FREE_FLOATING' && Boolean(auth.settings['map.clusterImage']?.branchImages),
  );
  const branches = useAppSelector(({ map }) => map.branch);
  const nearFrom = useAppSelector(
    (state) => Math.trunc(Number(selectMapSettings(state).vehicleMinZoomLevel)) || 9,
  );
  const { data, images } = useMemo(() => {
    const images: Record<string, string> = {};
    const features = drawEach(branches, ({ id, types, position, appProperties }): Feature<Point> | [] => {
      const icon = appProperties?.branchImage;
      if (!position || !types?.length || types.includes('STATION_BASED') || typeof icon !== 'string' || !icon)
        return [];
      images[icon] = icon;
      return { type: 'Feature', properties: { id, icon }, geometry: position };
    });
    return { data: { type: 'FeatureCollection' as const, features }, images };
  }, [branches]);
  if (!isShown || !data.features.length) return null;
  return (
    <ShapeSource
      id="branchShapeSource"
      data={data}
      onPress={({ feature }) => cameraZoom({ geometry: feature.geometry as GeoPoint }, camera.current)}
    >
      <Images images={images} />
      <SymbolLayer
        id="branchSymbolLayerIcon"
        level="stations"
        maxZoom={nearFrom}
        style={{
          iconImage: ['get', 'icon'],
          iconSize: 0.25,
          iconAnchor: 'center',
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
          iconPitchAlignment: 'map',
        }}
      />
    </ShapeSource>
  );
});
