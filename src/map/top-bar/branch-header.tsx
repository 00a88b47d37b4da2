/*
 * Shows a card with the chosen station's name while the rider books there, and lets them step back
 * or leave. The current section comes from the store; going back works out the section before it
 * from two tenant settings and writes that to the store. Leaving closes the dialog and returns to
 * the first section.
 */
import { View } from 'react-native';
import { Icon, IconButton, StyleSheet, Text, useStyles } from '#/design';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { closeBookingDialog, openBookingDialog, setBookingState } from '#/rental/actions';
import { selectChosenStation, selectIsOnDemand } from '../app-mode';

/**
 * Which of the optional sections the tenant has switched on; those that are off are skipped on the
 * way back.
 */
interface Sections {
  hasAdditions: boolean;
  hasVehicleTypes: boolean;
}

/** The section of the older booking dialog that comes before this one. */
export function previousSection(section: string, { hasAdditions, hasVehicleTypes }: Sections) {
  // What comes before the details depends on the vehicle type section. With hasAdditions false and
  // hasVehicleTypes true, INFO_SECTION leads back to SECOND_SECTION_TYPE; with both false, to
  // FIRST_SECTION.
  const beforeDetails = hasVehicleTypes ? 'SECOND_SECTION_TYPE' : 'FIRST_SECTION';
  switch (section) {
    case 'ADDITIONS_SECTION':
      return 'SECOND_SECTION_TYPE';
    case 'FEATURES_SECTION':
      return beforeDetails;
    case 'INFO_SECTION':
      return hasAdditions ? 'ADDITIONS_SECTION' : beforeDetails;
    default:
      // Also the answer for the second section, for the first itself and for a name not listed
      // here, so going back can't lead outside the dialog.
      return 'FIRST_SECTION';
  }
}

/** Names the station at which the rider is booking, with the way back and out. */
export function MapBranchHeader() {
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  const isOnDemand = useAppSelector(selectIsOnDemand);
  const station = useAppSelector(selectChosenStation);
  const section = useAppSelector(({ map }) => map.bookingState);
  // Only an explicit true counts, so a missing setting means that the section is off.
  const hasAdditions = useAppSelector(({ auth }) => auth.settings.rental.showAdditionsScreen === true);
  const hasVehicleTypes = useAppSelector(
    ({ auth }) => auth.settings.booking.properties?.bookingVehicleTypeScreen === true,
  );
  // The return stands below the selectors because hooks have to run in the same order on each
  // render.
  if (isOnDemand || !station) return null;

  const goBack = () => dispatch(setBookingState(previousSection(section, { hasAdditions, hasVehicleTypes })));
  // The dialog is opened with an empty payload before it is closed, and the section is set last.
  // FIRST_SECTION is also the one section without a back button.
  const leave = () => {
    dispatch(openBookingDialog({}));
    dispatch(closeBookingDialog());
    dispatch(setBookingState('FIRST_SECTION'));
  };
  return (
    <View style={styles.card}>
      {section !== 'FIRST_SECTION' && (
        <IconButton
          icon={isRtlSet() ? 'ArrowsRightLong' : 'ArrowsLeftLong'}
          variant="ghost"
          size="large"
          accessibilityLabel={strings('Map.back')}
          onPress={goBack}
        />
      )}
      <View style={styles.title}>
        <Icon name="MapPin" size={16} color="brand.base" />
        <Text variant="label.medium" numberOfLines={1} style={styles.name}>
          {station.name}
        </Text>
      </View>
      <IconButton
        icon="Close"
        variant="ghost"
        size="large"
        accessibilityLabel={strings('Map.cancel')}
        onPress={leave}
      />
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius, shadows }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.bg.white,
    borderRadius: borderRadius.sm,
    ...shadows.raised,
  },
  title: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing['2'],
    paddingHorizontal: spacing['3'],
  },
  name: { flexShrink: 1 },
}));
