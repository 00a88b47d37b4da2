import type { Feature } from 'geojson';
import { useMemo } from 'react';
import { selectMapColorsSettings } from '#/backend/auth/selectors';
import { END_RENTAL_ALL } from '#/foundation/constants';
import type { PromotionArea } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { drawEach } from './draw-each';

const typeOf = ({ type }: PromotionArea) =>
  type === 'GeoFencePromotion' ? 'mapOverlayDiscount' : 'mapOverlaySurcharge';

const none: PromotionArea[] = [];

/** Where ending a ride costs less or more, and what to tell about it. */
export function usePromotions() {
  const isShown = useAppSelector(
    ({ map, auth }) =>
      map.appMode === 'FREE_FLOATING' && Boolean(auth.settings.areas.areas?.discount?.visible),
  );
  const all = useAppSelector(({ map }) => map.promotionBranch.polygons);
  const colors = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings));
  const areas = useMemo(
    () =>
      isShown
        ? all.filter(({ applicableRentalType }) => END_RENTAL_ALL.includes(applicableRentalType ?? ''))
        : none,
    [isShown, all],
  );
  const features = useMemo(
    () =>
      drawEach(areas, (area, id): Feature => {
        const type = typeOf(area);
        return {
          type: 'Feature',
          properties: { kind: 'promotion', id, color: colors[type], opacity: colors[`${type}.opacity`] },
          geometry: { type: 'MultiPolygon', coordinates: area.geoFence?.coordinates ?? [] },
        };
      }),
    [areas, colors],
  );
  const explain = (id: number) => {
    const { value, discount, description } = areas[id];
    return { type: typeOf(areas[id]), value, discount, description };
  };
  return { features, explain };
}
