import { useFocusEffect } from '@react-navigation/native';
import { useEffect } from 'react';
import { selectMapColorsSettings } from '#/backend/auth/selectors';
import { resetOnboardingSelection } from '#/backend/onboarding/session';
import { Env } from '#/foundation/env';
import { useAppNavigation } from '#/foundation/navigation';
import type { LngLat } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { CityMap } from '#/map/city-map';
import { MapTopBar } from '#/map/top-bar';
import { setMapService } from '#/platform/map';
import { getAllVehicles, setRegionInfo } from '#/rental/actions';

/** Miles around the middle of the map: the whole town. */
const RADIUS = 6;

setMapService({ accessToken: Env.MAPBOX_PUBLIC_ACCESS_TOKEN, url: Env.MAP_SERVICE_URL });

/** The town and its vehicles. */
export function FirstMap() {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isAuthorized = useAppSelector(({ auth }) => auth.isAuthorized);
  const { vehicles } = useAppSelector(({ map }) => map.getAllVehicles);
  const { categories } = useAppSelector(({ map }) => map.vehiclesCategories);
  const settings = useAppSelector(({ auth }) => auth.settings);
  const home = useAppSelector(({ auth }) => auth.checkIfUserIsInHomeCountry.firstBillableBranchMapPosition);
  const { initialLatitude, initialLongitude } = settings.map;
  const center: LngLat = home?.coordinates ?? [initialLongitude, initialLatitude];
  const [longitude, latitude] = center;

  useEffect(() => {
    dispatch(setRegionInfo({ latitude, longitude, rad: RADIUS }));
    dispatch(getAllVehicles());
  }, [dispatch, latitude, longitude]);

  // Who comes back here without having finished what they chose may choose again.
  useFocusEffect(resetOnboardingSelection);

  return (
    <>
      <CityMap
        styleUrl={`mapbox://styles/${selectMapColorsSettings(settings).mapStyle}`}
        vehicles={vehicles}
        categories={categories}
        center={center}
        dark={settings.theme.darkMode}
        onVehiclePress={isAuthorized ? undefined : () => navigation.navigate('LoginOptions')}
      />
      <MapTopBar />
    </>
  );
}
