import type { Feature } from 'geojson';
import { memo, useMemo } from 'react';
import { useAppSelector } from '#/foundation/store';
import { Images, ShapeSource, SymbolLayer } from '#/platform/map';
import { isHeldOrRunning } from '#/rental/ride-records';
import { useSheetNavigation } from '../sheets';
import { drawEach } from './draw-each';
import { placePinSize } from './station-pins';

/** Where the vehicle that the rider has now can be left for a reward. */
export const Stations = memo(() => {
  const isShown = useAppSelector(
    ({ map, auth }) =>
      auth.settings.rewardStations.active && isHeldOrRunning(map.rental) && !map.getRewardStations.inProgress,
  );
  const stations = useAppSelector(({ map }) => map.getRewardStations.stations);
  const branches = useAppSelector(({ map }) => map.branch);
  const { navigate } = useSheetNavigation();
  const { data, images } = useMemo(() => {
    const images: Record<string, string> = {};
    const features = drawEach(stations, ({ id, branchId, position }): Feature | [] => {
      const own = branches.find((branch) => branch.id === branchId)?.appProperties;
      const icon = own?.stationImage;
      if (!position || typeof icon !== 'string' || !icon) return [];
      images[icon] = icon;
      const size = Number(own?.stationImageSize) || 1;
      return { type: 'Feature', properties: { id, icon, size }, geometry: position };
    });
    return { data: { type: 'FeatureCollection' as const, features }, images };
  }, [stations, branches]);
  if (!isShown || !data.features.length) return null;
  return (
    <ShapeSource
      id="stationsShapeSource"
      data={data}
      onPress={({ feature }) => {
        const { reward } = stations.find(({ id }) => id === feature.properties?.id) ?? {};
        navigate('RewardInfo', {
          rentalRebate: reward?.rentalRebate ?? '',
          numberOfRentals: reward?.numberOfRentals ?? '',
        });
      }}
    >
      <Images images={images} />
      <SymbolLayer
        id="stationsSymbols"
        level="stations"
        style={{
          iconImage: ['get', 'icon'],
          iconSize: placePinSize(['get', 'size']),
          iconTranslate: [1, -4],
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
        }}
      />
    </ShapeSource>
  );
});
