/*
 * Draws the bar at the foot of a booking step, with a button for the station's information at one
 * end and the button to go on at the other. Station, section and disabled state come from the
 * store. On a press, nextSection works out what follows from the operator's settings, the result
 * goes back to the store, and only then does the app navigate. The information sheet is part of
 * the bar and opens by local state.
 */
import { useState } from 'react';
import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectBooking, selectRentalSettings } from '#/backend/auth/selectors';
import type { BookingProperties } from '#/backend/settings/tenant-settings';
import { BookingDialogTestID } from '#/bookings/booking-dialog-test-ids';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { buttonInk } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { setBookingState } from '#/foundation/actions/map';
import {
  ADDITIONS_SECTION,
  FEATURES_SECTION,
  FIRST_SECTION,
  FLEX_SECTION,
  INFO_SECTION,
  SECOND_SECTION_TYPE,
} from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { BranchInfoModal, hasStationInfo } from './station-info';

/**
 * The first two settings come from the booking properties, the third from the rental settings. A
 * missing one counts as off.
 */
type Shown = Partial<Pick<BookingProperties, 'bookingVehicleTypeScreen' | 'featuresDescriptionScreen'>> & {
  showAdditionsScreen?: boolean;
};

/** The section that follows, by what the operator shows. A section that isn't listed here stays. */
export function nextSection(section: string, shown: Shown) {
  // Shared by the vehicle type and the features steps. With vehicle types and additions on and
  // features off, the way is FIRST_SECTION, SECOND_SECTION_TYPE, ADDITIONS_SECTION, INFO_SECTION.
  const last = shown.showAdditionsScreen ? ADDITIONS_SECTION : INFO_SECTION;
  switch (section) {
    case FIRST_SECTION:
    case FLEX_SECTION:
      // Without the vehicle type screen the way leads straight to INFO_SECTION, whatever the
      // features and additions settings are.
      return shown.bookingVehicleTypeScreen ? SECOND_SECTION_TYPE : INFO_SECTION;
    case SECOND_SECTION_TYPE:
      return shown.featuresDescriptionScreen ? FEATURES_SECTION : last;
    case FEATURES_SECTION:
      return last;
    case ADDITIONS_SECTION:
      return INFO_SECTION;
    default:
      // INFO_SECTION ends up here as well. Getting the same section back tells goOn that there is
      // nothing to dispatch.
      return section;
  }
}

interface Props {
  /**
   * Without it a press changes only the section in the store and opens no screen.
   */
  nextScreen?: 'AddAdditions' | 'InfoSection';
  showNextButton?: boolean;
  /** Where the bar stands; without it the bar fills its parent. */
  customContainerStyles?: StyleProp<ViewStyle>;
}

/** The bar at the foot of a step: what there is to know about the station, and the way on. */
export function BookingDialogStatus({ nextScreen, showNextButton = true, customContainerStyles }: Props) {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const [isOpen, setIsOpen] = useState(false);
  const station = useAppSelector(({ map }) => map.selectedBranch);
  const section = useAppSelector(({ map }) => map.bookingState);
  const isDisabled = useAppSelector(({ bookings }) => bookings.disabledButton);
  const properties = useAppSelector((state) => selectBooking(state).properties);
  const { showAdditionsScreen } = useAppSelector(selectRentalSettings);
  const { GRAY, PRIMARY, SUCCESS } = Colors.colors;

  const goOn = () => {
    // Spreading is fine even if properties is undefined; the settings then count as off.
    const next = nextSection(section, { ...properties, showAdditionsScreen });
    // The section is dispatched before the navigation, so that the screen that opens doesn't start
    // from the old one.
    if (next !== section) dispatch(setBookingState(next));
    if (nextScreen) navigation.navigate(nextScreen);
  };
  // Background and arrow are both derived from this one colour, so they change together when the
  // button is disabled.
  const face = isDisabled ? GRAY : PRIMARY;
  // With box-none the bar itself lets touches through to the content beneath, and only its buttons
  // take them. The empty View stands in for a missing info button: the row spreads its children
  // apart, and without it the next button would move to the start. A custom container style
  // replaces the filling style and isn't added to it.
  return (
    <View
      pointerEvents="box-none"
      style={[customContainerStyles ?? styles.whole, styles.bar, { marginBottom: bottom }]}
    >
      {hasStationInfo(station) ? (
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={station.name}
          onPress={() => setIsOpen(true)}
          style={[styles.info, { backgroundColor: SUCCESS }]}
        >
          <Text style={[styles.letter, { color: buttonInk(SUCCESS) }]}>
            {strings('Bookings.infoButtonText')}
          </Text>
        </TouchableOpacity>
      ) : (
        <View />
      )}
      {showNextButton ? (
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('Booking.nextStep')}
          disabled={isDisabled}
          onPress={goOn}
          style={[styles.next, { backgroundColor: face }]}
          testID={BookingDialogTestID.nextButton}
        >
          <Icon
            name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'}
            size={40}
            color={buttonInk(face)}
          />
        </TouchableOpacity>
      ) : null}
      <BranchInfoModal isOpen={isOpen} closeModal={() => setIsOpen(false)} branch={station} />
    </View>
  );
}

/** The bar floats over the content of a step, which ends with as much empty space. */
export const floatingBar: ViewStyle = {
  position: 'absolute',
  bottom: 60,
  left: 0,
  right: 0,
  paddingHorizontal: 20,
};

const styles = StyleSheet.create({
  whole: { flex: 1 },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  info: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  letter: { fontSize: 24, fontWeight: '800' },
  next: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center', borderRadius: 26 },
});
