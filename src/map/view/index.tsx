/*
 * Sets up the map and ties its events to the rest of the screen. A starting place is chosen once
 * and an estimated region is stored from it, until camera events deliver real ones through the
 * region updates. Taps first settle any pending region and then clear what was selected. The
 * layers are children without props, so a render here doesn't force one on them.
 */
import { memo, useEffect, useLayoutEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  selectMapColorsSettings,
  selectMapSettings,
  selectTutorialSettings,
  selectTutorialsList,
} from '#/backend/auth/selectors';
import { navigateToCustomTutorial } from '#/backend/tutorials';
import { Env } from '#/foundation/device/env';
import { NavigationService } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { Camera, type LngLat, MapView, setMapService } from '#/platform/map';
import { setInfoDialog } from '#/rental/actions';
import { mapLevels } from '../levels';
import { useMapScreen } from '../screen/access';
import { usualZoom } from '../screen/camera-moves';
import { startingPlace } from '../screen/finding';
import { useMapActions } from '../sheets';
import { MapLayers } from './layers';
import { closedInfoDialog, createRegionUpdates, estimateRegion, rememberRegion } from './region';
import { useSelection } from './selection';
import { useStationMode } from './station-mode';

// Runs when the module loads, so the map has a token before the first render.
setMapService({ accessToken: Env.MAPBOX_PUBLIC_ACCESS_TOKEN, url: Env.MAP_SERVICE_URL });

/** Operators may bring a map key of their own. It must be there before the map loads its ground. */
function useOperatorToken() {
  const accessToken = useAppSelector((state) => selectMapSettings(state).mapboxToken);
  const [given, setGiven] = useState<string>();
  // Done during render because an effect here would run only after the map below had mounted.
  // Remembering the token ends the extra render that setGiven causes: the next pass finds both
  // equal and skips this.
  if (accessToken && accessToken !== given) {
    setMapService({ accessToken });
    setGiven(accessToken);
  }
}

function openStartTutorial() {
  const { mandatory } = selectTutorialSettings(getState());
  const tutorials = selectTutorialsList(getState());
  // A failure is only logged, so the map stays usable without its tutorial.
  navigateToCustomTutorial(tutorials, 'APP_START', mandatory, NavigationService).catch((error) =>
    console.warn('The tutorial could not be opened', error),
  );
}

/** The town. What is drawn on it reads its own state, so that news of one thing draws only that. */
export const TownMap = memo(() => {
  const dispatch = useAppDispatch();
  const { map, camera } = useMapScreen();
  const { findCoordinates } = useMapActions();
  const { onPressMap, clearSharingVehicle } = useSelection();
  const style = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings).mapStyle);
  const bottom = Math.round(useSafeAreaInsets().bottom) + 8;
  const window = useWindowDimensions();
  // Passed as a function so that one set of updates lives as long as the map. A new one per render
  // would lose track of the running timer.
  const [region] = useState(createRegionUpdates);
  const [start] = useState(() => {
    const { longitude, latitude } = startingPlace();
    return { center: [longitude, latitude] as LngLat, zoom: usualZoom() };
  });
  useOperatorToken();
  useStationMode();

  // Vehicles are asked for while the map still loads.
  useLayoutEffect(() => {
    // Layout effects come before ordinary ones, so these find a region in the store. At zoom 14
    // and a width of 400 points the estimate reaches about 0.0086 degrees to either side of the
    // centre.
    rememberRegion(estimateRegion(start.center, start.zoom, window));
  }, []);
  useEffect(() => {
    openStartTutorial();
    // Stops the timer, so no region is taken over after the map is gone.
    return region.stop;
  }, [region]);

  return (
    <MapView
      ref={map}
      styleUrl={`mapbox://styles/${style}`}
      levels={mapLevels}
      logo={{ left: 8, bottom }}
      attribution={{ right: 8, bottom }}
      onLoadStart={() => findCoordinates(false, true, false)}
      onCameraChange={region.onCameraChange}
      onIdle={region.onIdle}
      onPress={() => {
        // Comes first, so that the region is settled before the selection changes.
        region.end();
        onPressMap();
      }}
      onLongPress={() => {
        region.end();
        clearSharingVehicle();
        dispatch(setInfoDialog(closedInfoDialog));
      }}
      testID="city-map"
    >
      <Camera ref={camera} {...start} />
      <MapLayers />
    </MapView>
  );
});
