import type { Feature } from 'geojson';
import { memo, useMemo } from 'react';
import { selectMapSettings, selectTenantFeatures } from '#/backend/auth/selectors';
import { TenantFeatures } from '#/backend/features';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { getIconSize, getMapPinImageUrl } from '#/foundation/places/map-pins';
import type { PointOfInterest } from '#/foundation/records';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isValidUrl } from '#/foundation/urls';
import { Images, type MapExpression, ShapeSource, SymbolLayer } from '#/platform/map';
import { openSharingModal, selectPointsOfInterest, selectSharingVehicle } from '#/rental/actions';
import { useNavigateToPointOfInterestSheet } from '../sheets';
import { drawEach } from './draw-each';

/** The zoom from which there is room for more than vehicles. */
export const selectPlacesFrom = (state: RootState) =>
  Math.trunc(Number(selectMapSettings(state).vehicleMaxZoomLevel)) || 14;

/** What a place and its kind say about their picture. */
interface Pictured {
  useCustomIcon?: boolean;
  /** Percent. */
  sizeFactor?: unknown;
  images?: { mainImage?: { url?: string }; icon?: { name?: string } };
}

const SCALE = 4;

const getPoiIconSize = (factor: unknown, followsFactor: boolean) =>
  followsFactor && typeof factor === 'number' && Number.isFinite(factor) && factor >= 0
    ? (SCALE * factor) / 100
    : SCALE;

/** A place's own picture or sign comes first, then that of its category. */
export function resolveIcon(point: PointOfInterest, followsFactor: boolean) {
  for (const { useCustomIcon, sizeFactor, images } of [point, point.category ?? {}] as Pictured[]) {
    const own = images?.mainImage?.url;
    if (useCustomIcon && own && isValidUrl(own))
      return { icon: own, iconScale: getPoiIconSize(sizeFactor, followsFactor) };
    if (images?.icon?.name)
      return { icon: getMapPinImageUrl(`poi_icons/POI_${images.icon.name}`), iconScale: SCALE };
  }
  return { icon: getMapPinImageUrl('poi_icons/poi_universal'), iconScale: SCALE };
}

const [interpolate, linear, zoom, far, farSize, near, nearSize] = getIconSize(0.2, 0.5);
const iconSize: MapExpression = [
  interpolate,
  linear,
  zoom,
  far,
  ['*', farSize, ['get', 'iconScale']],
  near,
  ['*', nearSize, ['get', 'iconScale']],
];

/** Cafés, workshops, sights: what the operator wants its riders to find. */
export const PointOfInterestPointer = memo(() => {
  const dispatch = useAppDispatch();
  const all = useAppSelector(({ map }) => map.pointsOfInterest.pointsData);
  const isRiding = useAppSelector(({ map }) => map.rental.state === 'ACTIVE');
  const followsFactor = useAppSelector((state) =>
    selectTenantFeatures(state).some(({ key }) => key === TenantFeatures.POI_ICON_SCALE),
  );
  const minZoom = useAppSelector(selectPlacesFrom);
  const openSheet = useNavigateToPointOfInterestSheet();
  const { track } = useAnalytics();

  const { data, images } = useMemo(() => {
    const images: Record<string, string> = {};
    const features = drawEach(all, (point): Feature | [] => {
      // Some categories matter only during a ride.
      if (!point.position || (!isRiding && point.category?.displayOnRental)) return [];
      const look = resolveIcon(point, followsFactor);
      images[look.icon] = look.icon;
      return { type: 'Feature', properties: { id: point.id, ...look }, geometry: point.position };
    });
    return { data: { type: 'FeatureCollection' as const, features }, images };
  }, [all, isRiding, followsFactor]);

  if (!data.features.length) return null;
  return (
    <ShapeSource
      id="pointsOfInterestSource"
      data={data}
      tapBox={{ width: 9, height: 9 }}
      onPress={({ feature }) => {
        const point = all.find(({ id }) => id === feature.properties?.id);
        if (!point) return;
        dispatch(selectSharingVehicle({}));
        dispatch(openSharingModal(false));
        dispatch(setSelectedDockingStation(null));
        track(AnalyticsEvent.PoiDetailsOpened, { poiId: point.id, categoryId: point.category?.id });
        dispatch(selectPointsOfInterest(point));
        openSheet({ id: point.id as number });
      }}
    >
      <Images images={images} onMissing={(name) => console.warn('The map has no picture of a place', name)} />
      <SymbolLayer
        id="pointsOfInterestLayer"
        level="places"
        minZoom={minZoom}
        style={{
          iconImage: ['get', 'icon'],
          iconSize,
          iconAnchor: 'bottom',
          iconPadding: 0,
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
          iconPitchAlignment: 'map',
        }}
      />
    </ShapeSource>
  );
});
