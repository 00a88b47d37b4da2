import { useEffect } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SPLASH_SCREEN } from '#/components/legacy/build-look';
import { getImage } from '#/design/images';
import { isSignedIn } from '#/foundation/actions/auth';
import { SPLASH_ANIMATION_BACKGROUND, SPLASH_BACKGROUND_IMAGE } from '#/foundation/constants';
import { askForLocation } from '#/foundation/position';
import { useAppDispatch } from '#/foundation/store';
import { fetchNetworkState } from '#/platform/network-state';

/** Milliseconds. A phone that says nothing about its network gets its start all the same. */
const NETWORK_LIMIT = 2000;
const CHECK_DELAY = 500;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Stands until the app knows its operator and its rider; each time it shows, the start begins. */
export function SplashScreen() {
  const dispatch = useAppDispatch();
  const { width } = useWindowDimensions();

  useEffect(() => {
    let isShown = true;
    const begin = async () => {
      await Promise.race([fetchNetworkState().catch(() => {}), pause(NETWORK_LIMIT)]);
      await pause(CHECK_DELAY);
      if (!isShown) return;
      dispatch(isSignedIn({ firstOpen: true }));
      await askForLocation();
    };
    begin().catch((error) => console.warn('The location permission could not be asked for', error));
    return () => {
      isShown = false;
    };
  }, [dispatch]);

  const { type, image, splashBackground } = SPLASH_SCREEN;
  const source = getImage(image);
  const isWhole = type === SPLASH_BACKGROUND_IMAGE || type === SPLASH_ANIMATION_BACKGROUND;
  return (
    <View style={[styles.screen, { backgroundColor: splashBackground }]} testID="splash-screen">
      <Image
        source={source}
        resizeMode={type === SPLASH_BACKGROUND_IMAGE ? 'cover' : 'contain'}
        style={isWhole ? StyleSheet.absoluteFill : { width: width * 0.7, height: width * 0.7, top: 10 }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
