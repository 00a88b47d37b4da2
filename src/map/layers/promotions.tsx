import type { Feature } from 'geojson';
import { memo, useMemo } from 'react';
import { selectMapColorsSettings } from '#/backend/auth/selectors';
import type { PromotionArea } from '#/foundation/records';
import { dispatch, useAppSelector } from '#/foundation/store';
import { FillLayer, LineLayer, ShapeSource } from '#/platform/map';
import { setInfoDialog } from '#/rental/actions';
import { useSelection } from '../view/selection';
import { AREAS_FROM, POINT } from './areas';

/** Promotions that ask for the end of a ride, alone or with its start. */
const AT_END = new Set([
  'END_RENTAL',
  'START_PLUS_END_RENTAL',
  'START_OR_END_RENTAL',
  'START_AND_END_RENTAL',
]);

const typeOf = ({ type }: PromotionArea) =>
  type === 'GeoFencePromotion' ? 'mapOverlayDiscount' : 'mapOverlaySurcharge';

/** Where ending a ride costs less or more. */
export const PromotionPolygon = memo(() => {
  const isShown = useAppSelector(
    ({ map, auth }) =>
      map.appMode === 'FREE_FLOATING' && Boolean(auth.settings.areas.areas?.discount?.visible),
  );
  const all = useAppSelector(({ map }) => map.promotionBranch.polygons);
  const colors = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings));
  const { clearSharingVehicle, clearPointOfInterest } = useSelection();

  const areas = useMemo(
    () => all.filter(({ applicableRentalType }) => AT_END.has(applicableRentalType ?? '')),
    [all],
  );
  const data = useMemo(
    () => ({
      type: 'FeatureCollection' as const,
      features: areas.map((area, id): Feature => {
        const type = typeOf(area);
        return {
          type: 'Feature',
          properties: { id, color: colors[type], opacity: colors[`${type}.opacity`] },
          geometry: { type: 'MultiPolygon', coordinates: area.geoFence?.coordinates ?? [] },
        };
      }),
    }),
    [areas, colors],
  );
  if (!isShown || !areas.length) return null;
  return (
    <ShapeSource
      id="promotions"
      data={data}
      tapBox={POINT}
      onPress={({ feature }) => {
        const area = areas[feature.properties?.id];
        if (!area) return;
        clearSharingVehicle();
        clearPointOfInterest();
        const { value, discount, description } = area;
        dispatch(setInfoDialog({ type: typeOf(area), isVisible: true, value, discount, description }));
      }}
    >
      <FillLayer
        id="promotions fill"
        level="promotions"
        minZoom={AREAS_FROM}
        style={{ fillColor: ['get', 'color'], fillOpacity: ['get', 'opacity'], fillAntialias: false }}
      />
      <LineLayer
        id="promotions line"
        level="promotions"
        minZoom={AREAS_FROM}
        style={{ lineColor: ['get', 'color'], lineWidth: 2 }}
      />
    </ShapeSource>
  );
});
