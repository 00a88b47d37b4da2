import { memo, useEffect, useMemo, useState } from 'react';
import { KILOMETERS, MAXIMUM_RADAR_RADIUS, RADAR_RADIUS } from '#/foundation/constants';
import { getCoordinates } from '#/foundation/places/position';
import type { LngLat } from '#/foundation/records';
import { getState, useAppSelector } from '#/foundation/store';
import { FillLayer, LineLayer, ShapeSource } from '#/platform/map';
import { selectActiveRadar } from '#/rental/selectors';
import { circle } from '../radar/circle';
import { useRadarColor } from '../radar/color';
import { getRadarData } from '../radar/times';

/** A radar stays where it was set; a new one lies around the rider. */
function useCenter() {
  const [center, setCenter] = useState<LngLat>();
  useEffect(() => {
    let isGone = false;
    const [longitude, latitude] = getRadarData(selectActiveRadar(getState())).coordinates;
    if (longitude !== null && latitude !== null) setCenter([longitude, latitude]);
    else
      getCoordinates().then(([latitude, longitude]) => {
        if (!isGone && longitude !== null) setCenter([longitude, latitude]);
      });
    return () => {
      isGone = true;
    };
  }, []);
  return center;
}

function CirclePolygon() {
  const center = useCenter();
  const radius = useAppSelector(({ map }) => map.radarRadius);
  const color = useRadarColor();
  const data = useMemo(() => {
    const share = (radius > -1 ? radius : MAXIMUM_RADAR_RADIUS) / RADAR_RADIUS;
    return center && circle(center, share, { steps: 50, units: KILOMETERS });
  }, [center, radius]);
  if (!data) return null;
  return (
    <ShapeSource id="circlePolygon" data={data}>
      <FillLayer id="circlePolygonFill" level="radar" style={{ fillColor: color, fillOpacity: 0.1 }} />
      <LineLayer id="circlePolygonLine" level="radar" style={{ lineColor: color, lineWidth: 2 }} />
    </ShapeSource>
  );
}

/** Where the app will look out for a vehicle, while the rider sets that up. */
export const UserRadarArea = memo(() => {
  const isShown = useAppSelector(
    ({ map, auth }) => map.radar.isOpenRadarModal && Boolean(auth.settings.radar.active),
  );
  return isShown && <CirclePolygon />;
});
