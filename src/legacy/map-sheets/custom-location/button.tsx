/*
 * Offers a floating button that takes the rider through choosing a place on the map and then opens
 * a booking for it. The first press switches the app into the choosing mode; from then on a press
 * confirms the place held in the store, and a cross leaves the mode and clears that place. The
 * confirm step checks the location setting and the business areas before it dispatches anything.
 * Mode, place and map movement live in the store, while the button's width and its label's are
 * animated values of its own.
 */
import { useEffect } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectBooking } from '#/backend/auth/selectors';
import { selectHasProfileStepsPending } from '#/backend/queries';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { buttonInk } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import type { LngLat } from '#/foundation/records';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useChangeDialogs } from '#/map/dialogs/host';
import { useMapScreen } from '#/map/screen/access';
import { useMapActions } from '#/map/sheets';
import { showAlert } from '#/platform/alert';
import { openBookingDialog, setBookingState, setCustomLocationCoords, setModeApp } from '#/rental/actions';
import { findObstacle } from './place';

/**
 * The open width fits the icon's square of 60 and the label of 170, with 10 to spare. Folded, the
 * button is as wide as it is high, so only the icon's square remains.
 */
const WIDE = 240;
const LABEL = 170;
const HEIGHT = 60;
const FOLD = { duration: 1000, easing: Easing.inOut(Easing.ease) };

/**
 * All the conditions must hold at once. When one fails the button unmounts, so its widths start
 * open again the next time it is offered.
 */
const selectIsOffered = (state: RootState) => {
  const { map } = state;
  return (
    map.mapTabVisible &&
    Boolean(selectBooking(state).properties.customBookingLocation) &&
    !map.openBookingDialog &&
    map.rental.state !== 'ACTIVE' &&
    !selectHasProfileStepsPending(state)
  );
};

/**
 * A cleared place is stored as a pair of nulls. Comparing with null, rather than testing for
 * truth, keeps a coordinate of 0 valid.
 */
const selectPlace = ({ map: { customLocationCoords: place } }: RootState): LngLat | null =>
  place[0] === null || place[1] === null ? null : (place as LngLat);

/** Opens the booking for the place under the pin, where a vehicle can be brought there. */
function useConfirm() {
  const dispatch = useAppDispatch();
  const { checkForLocationPermission } = useMapScreen();
  const { moveToLocation } = useMapActions();
  const change = useChangeDialogs();
  return () => {
    const { map } = getState();
    // Without location the press only starts the permission check; the rider has to press again to
    // confirm.
    if (!map.isEnabledLocation) {
      void checkForLocationPermission();
      return;
    }
    const place = selectPlace(getState());
    // A null place already counts as an obstacle in findObstacle, so the test for it below mainly
    // tells the type checker that the place exists from there on.
    const obstacle = findObstacle(place, map.branch);
    if (obstacle || !place) {
      showAlert({
        title: strings('Alert.error'),
        message: strings(`Alert.${obstacle ?? 'insideBusinessArea'}`),
      });
      return;
    }
    dispatch(openBookingDialog({ name: strings('Map.customLocation') }));
    dispatch(setBookingState('FIRST_SECTION'));
    // The pointer reads this flag when it mounts, and then leaves the map where it is instead of
    // moving it to the rider.
    change({ hasChosenPlace: true });
    // Places are stored longitude first but this call takes latitude first, hence the swapped
    // indexes: [13.4, 52.5] is passed as 52.5, 13.4.
    void moveToLocation(place[1], place[0], true, true);
  };
}

/** Lets riders have a booked vehicle brought to a place of their choice. */
export const CustomLocationButton = () => useAppSelector(selectIsOffered) && <Pill />;

function Pill() {
  const dispatch = useAppDispatch();
  const isChoosing = useAppSelector(({ map }) => map.appMode === 'CUSTOM_LOCATION');
  // Selecting a boolean instead of the place spares a redraw whenever just the coordinates change.
  const hasPlace = useAppSelector((state) => selectPlace(state) !== null);
  const isMoving = useAppSelector(({ map }) => map.isRegionChange);
  const confirm = useConfirm();
  const { bottom } = useSafeAreaInsets();
  const width = useSharedValue(WIDE);
  const label = useSharedValue(LABEL);

  // The button tells once what it is for, and then shrinks to its icon.
  useEffect(() => {
    // While a place is being chosen the label carries the instructions, so it mustn't fold away.
    if (getState().map.appMode === 'CUSTOM_LOCATION') return;
    // The label closes from 2.0 to 3.0 seconds and the button from 2.2 to 3.2, so the text is gone
    // before the edge reaches the icon.
    label.value = withDelay(2000, withTiming(0, FOLD));
    width.value = withDelay(2200, withTiming(HEIGHT, FOLD));
  }, [label, width]);

  const press = () => {
    // Assigning a plain value also cancels a fold that is waiting or running, which would
    // otherwise shrink the button again during the choice.
    width.value = WIDE;
    label.value = LABEL;
    if (isChoosing) confirm();
    else dispatch(setModeApp('CUSTOM_LOCATION'));
  };
  const leave = () => {
    width.value = HEIGHT;
    label.value = 0;
    dispatch(setModeApp('STATION_BASED'));
    // Clearing the place keeps the next choice from starting with the old one ready to confirm.
    dispatch(setCustomLocationCoords([null, null]));
  };

  const pill = useAnimatedStyle(() => ({ width: width.value }));
  const text = useAnimatedStyle(() => ({ width: label.value }));
  const { DANGER, PRIMARY } = Colors.colors;
  const color = buttonInk(PRIMARY);
  // While the map moves, the stored place is still the one from before the movement, so confirming
  // waits until it stops. Outside the choosing mode the button is never disabled.
  const isDisabled = isChoosing && (!hasPlace || isMoving);
  const title = strings(isChoosing ? (hasPlace ? 'Map.setLocation' : 'Map.dragPin') : 'Map.customLocation');
  return (
    <Animated.View style={[styles.pill, { backgroundColor: PRIMARY, bottom: bottom + HEIGHT }, pill]}>
      {isChoosing && (
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('PointsOfInterest.close')}
          onPress={leave}
          style={[styles.side, styles.divided, { borderColor: color }]}
        >
          <Icon name="x" size={30} color={labelOn(PRIMARY, DANGER)} />
        </TouchableOpacity>
      )}
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={title}
        disabled={isDisabled}
        onPress={press}
        style={[styles.press, isDisabled && styles.faded]}
      >
        {!isChoosing && (
          <View style={styles.side}>
            <View style={[styles.ring, { borderColor: color }]}>
              <View style={[styles.dot, { backgroundColor: color }]} />
            </View>
          </View>
        )}
        <Animated.View style={[styles.label, text]}>
          <Text numberOfLines={2} style={[styles.text, { color }]}>
            {title}
          </Text>
        </Animated.View>
      </TouchableOpacity>
    </Animated.View>
  );
}

/**
 * The text keeps its full width while the label around it narrows and clips it, so the words don't
 * wrap anew on each frame of the fold.
 */
const styles = StyleSheet.create({
  pill: {
    position: 'absolute',
    alignSelf: 'center',
    height: HEIGHT,
    flexDirection: 'row',
    overflow: 'hidden',
    borderRadius: 16,
    boxShadow: '0 4px 16px rgba(11, 27, 42, 0.18)',
  },
  press: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  side: { width: HEIGHT, height: HEIGHT, alignItems: 'center', justifyContent: 'center' },
  divided: { borderEndWidth: StyleSheet.hairlineWidth },
  ring: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 3,
    borderRadius: 15,
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
  label: { overflow: 'hidden', alignItems: 'center' },
  text: { width: LABEL, fontSize: 15, lineHeight: 20, fontWeight: '600', textAlign: 'center' },
  faded: { opacity: 0.5 },
});
