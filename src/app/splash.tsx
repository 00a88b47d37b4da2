/*
 * Draws the picture from SPLASH_SCREEN over its background colour, with size and cropping chosen
 * by its type.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SPLASH_SCREEN } from '#/components/legacy/build-look';
import { getImage } from '#/design/images';
import { SPLASH_ANIMATION_BACKGROUND, SPLASH_BACKGROUND_IMAGE } from '#/foundation/constants';

/** Shows until the app knows its operator and its rider. */
export function SplashScreen() {
  const { width } = useWindowDimensions();

  const { type, image, splashBackground } = SPLASH_SCREEN;
  const source = getImage(image);
  // Both of these types fill the screen, but only the background image is cropped to cover it.
  // Another type gets a centred square: at a width of 400 it measures 280 by 280.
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
