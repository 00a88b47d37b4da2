/*
 * Draws the logo across the middle of the top bar, or nothing when the map settings don't ask for
 * it; touches on it pass through to whatever lies beneath.
 */
import { Image } from 'react-native';
import { selectMapSettings } from '#/backend/auth/selectors';
import { buildIconButtonSizes, StyleSheet, useStyles } from '#/design';
import { Images } from '#/design/images';
import { useAppSelector } from '#/foundation/store';

/** The operator's logo, in the middle of the bar whatever stands at its edge. */
export function MapLogo() {
  const styles = useStyles(sheet);
  const isWanted = useAppSelector((state) => selectMapSettings(state).mapLogo);
  if (!isWanted) return null;
  return <Image source={Images.logo} resizeMode="contain" style={styles.logo} />;
}

const sheet = StyleSheet.create((theme) => {
  const { box } = buildIconButtonSizes(theme).large;
  // One large button and a gap stay free on the left and right alike, which keeps the logo
  // centred.
  const beside = box + theme.spacing['4'];
  return {
    logo: {
      position: 'absolute',
      left: beside,
      right: beside,
      height: box,
      padding: theme.spacing['1'],
      pointerEvents: 'none',
    },
  };
});
