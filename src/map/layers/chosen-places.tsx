import { memo, useMemo } from 'react';
import { selectBooking, selectMapSettings } from '#/backend/auth/selectors';
import type { LngLat } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { Images, ShapeSource, SymbolLayer } from '#/platform/map';
import { useMapRoute } from '../screen/links';
import { useMapActions } from '../sheets';
import { placePinSize } from './station-pins';

const ownPictures = {
  selectPin: require('#assets/images/marker/selectPin.png'),
  searchLocationPin: require('#assets/images/marker/searchLocationPin.png'),
};

const pointAt = (coordinates: LngLat) => ({ type: 'Point' as const, coordinates });

/** Where the rider wants a booked vehicle to be brought. */
export const CustomBookingPointer = memo(() => {
  const place = useAppSelector(({ map }) => (map.openBookingDialog ? map.customLocationCoords : null));
  const { 'icon.customLocation': icon, markerSizeBooking } = useAppSelector(selectBooking).properties;
  const [longitude = null, latitude = null] = place ?? [];
  const data = useMemo(
    () => longitude !== null && latitude !== null && pointAt([longitude, latitude]),
    [longitude, latitude],
  );
  if (!data) return null;
  return (
    <ShapeSource id="customBookingLocationSource" data={data}>
      <Images images={{ selectPin: ownPictures.selectPin }} />
      <SymbolLayer
        id="customBookingLocationSymbols"
        level="selection"
        style={{
          iconImage: icon,
          iconSize: placePinSize(markerSizeBooking ?? 1),
          iconAnchor: 'bottom',
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
        }}
      />
    </ShapeSource>
  );
});

/** The address that the rider searched for. */
export const SearchedLocationPointer = memo(() => {
  const { lat, lng } = useMapRoute().params.searchPin ?? {};
  const isShown = useAppSelector(({ map }) => map.appMode === 'FREE_FLOATING');
  const nearFrom = useAppSelector(
    (state) => Math.trunc(Number(selectMapSettings(state).vehicleMaxZoomLevel)) || 14,
  );
  const { moveToLocation } = useMapActions();
  const data = useMemo(() => lat !== undefined && lng !== undefined && pointAt([lng, lat]), [lat, lng]);
  if (!isShown || !data) return null;
  return (
    <ShapeSource
      id="searchedLocationSource"
      data={data}
      tapBox={{ width: 9, height: 9 }}
      onPress={() => moveToLocation(data.coordinates[1], data.coordinates[0])}
    >
      <Images images={{ searchLocationPin: ownPictures.searchLocationPin }} />
      <SymbolLayer
        id="searchedLocationSymbols"
        level="selection"
        minZoom={nearFrom}
        style={{
          iconImage: 'searchLocationPin',
          iconAnchor: 'bottom',
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
        }}
      />
    </ShapeSource>
  );
});
