import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { selectBooking } from '#/backend/auth/selectors';
import { getImage } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { useOpenDialogs } from '#/map/dialogs/host';
import { useMapScreen } from '#/map/screen/access';
import { useMapActions } from '#/map/sheets';
import type { LngLat } from '#/platform/map';
import { setCustomLocationCoords } from '#/rental/actions';

/** Degrees by which the map's middle lies north of the place, so that the pin doesn't hide it. */
const NORTH = 0.0005;

/** The place in the map's middle; nothing while the map isn't drawn yet. */
function useMapMiddle() {
  const { map } = useMapScreen();
  return async (): Promise<LngLat | undefined> => {
    const bounds = await map.current?.getVisibleBounds();
    if (!bounds) return;
    const { ne, sw } = bounds;
    return [(ne[0] + sw[0]) / 2, (ne[1] + sw[1]) / 2];
  };
}

/** Moves the map to where the rider is, the first time that they choose a place. */
function useStart() {
  const { hasChosenPlace } = useOpenDialogs();
  const { findCoordinates, getUserCoordinates, moveToLocation } = useMapActions();
  const readMiddle = useMapMiddle();
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    let isGone = false;
    const begin = async () => {
      const isAllowed = getState().map.isEnabledLocation;
      if (isAllowed) await findCoordinates(true, false, false);
      const rider = getUserCoordinates();
      const place: LngLat | undefined =
        isAllowed && rider.latitude !== null ? [rider.longitude, rider.latitude] : await readMiddle();
      if (isGone || !place) return;
      setReady(true);
      if (!hasChosenPlace) await moveToLocation(place[1] + NORTH, place[0], false, true);
    };
    void begin();
    return () => {
      isGone = true;
    };
  }, []);
  return isReady;
}

/** The pin that stands in the middle while the rider moves the map under it. */
export function SelectPointer() {
  const dispatch = useAppDispatch();
  const icon = useAppSelector((state) => selectBooking(state).properties['icon.customLocation']);
  const isMoving = useAppSelector(({ map }) => map.isRegionChange);
  const isReady = useStart();
  const readMiddle = useRef(useMapMiddle()).current;
  const lift = useSharedValue(0);
  const shadow = useSharedValue(0);

  useEffect(() => {
    lift.value = withTiming(isMoving ? -5 : 0, { duration: 200 });
    shadow.value = withTiming(isMoving ? 1 : 0, {
      duration: isMoving ? 100 : 400,
      easing: Easing.inOut(Easing.ease),
    });
    if (isMoving) return;
    let isOver = false;
    readMiddle().then((place) => {
      if (place && !isOver) dispatch(setCustomLocationCoords(place));
    });
    return () => {
      isOver = true;
    };
  }, [isMoving]);

  const lifted = useAnimatedStyle(() => ({ transform: [{ translateY: lift.value }] }));
  const shaded = useAnimatedStyle(() => ({ opacity: shadow.value }));
  if (!isReady) return null;
  return (
    <View style={styles.whole}>
      <View style={styles.middle}>
        <Animated.View style={[styles.dot, { backgroundColor: Colors.colors.ACTIVE }, shaded]} />
        <Animated.Image
          source={icon.includes('/') ? { uri: icon } : getImage(icon)}
          resizeMode="contain"
          style={[styles.pin, lifted]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  whole: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
    zIndex: 100,
  },
  middle: { width: 0, height: 0 },
  // The pin's tip stands on the place that is taken, and the dot stands there while the pin is lifted.
  pin: { position: 'absolute', left: -22.5, bottom: -1, width: 45, height: 55 },
  dot: { position: 'absolute', left: -3, bottom: -2.5, width: 6, height: 5, borderRadius: 3 },
});
