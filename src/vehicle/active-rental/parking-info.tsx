/*
 * Shows a foldable card with parking rules during a ride. It appears when the operator's rental
 * setting lists the vehicle's type and the ride has no station to return to. The outer component
 * makes that choice and sets up the accordion; the inner one draws the row and the panel and reads
 * the accordion's state from its context.
 */
import { View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { ActionRow } from '#/components/action-row';
import { Settings, useSettings } from '#/components/settings';
import { Accordion, StyleSheet, Text, useAccordionContext, useStyles, useTheme } from '#/design';
import type { Rental } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useTrackVehicleSheetAction } from '../tracking';
import { useShownRental } from './view';

/** Whether the operator has more to say about this type of vehicle while it is ridden. */
export function useIsExtendedRental(rental: Rental | undefined) {
  const { getSetting } = useSettings();
  const type = useSelectedVehicleCategory(rental?.vehicle?.categoryId)?.appProperties?.type;
  const extended = getSetting(Settings.RENTAL, (setting) => setting.vehicleTypesWithExtendedActiveModal);
  // False as well while the category or the setting isn't known: a missing type ends the test at
  // once, and a missing list makes `includes` yield undefined, which becomes false.
  return Boolean(type && extended?.includes(type));
}

/** How to park, for vehicles that may be left anywhere. */
export function ActiveRentalExtendedControls() {
  const styles = useStyles(sheet);
  const rental = useShownRental();
  const isExtended = useIsExtendedRental(rental);
  // A ride with a return station can't be left anywhere, so the general rules would mislead.
  if (!rental || !isExtended || rental.station?.returnStationId) return null;
  return (
    <Accordion style={styles.container}>
      <ParkingInfoContent rentalId={rental.id} />
    </Accordion>
  );
}

/**
 * A component of its own because `useAccordionContext` has to be called below the `Accordion` that
 * provides the context.
 */
function ParkingInfoContent({ rentalId }: { rentalId: number }) {
  const styles = useStyles(sheet);
  const gap = useTheme().spacing['2'];
  const track = useTrackVehicleSheetAction();
  const { toggle, progress } = useAccordionContext();
  // The gap under the row grows with the panel: at a progress of 0 there is none, at 0.5 half of
  // it. A fixed margin would leave empty space under the closed card.
  const spaced = useAnimatedStyle(() => ({ marginBottom: progress.get() * gap }));
  return (
    <View>
      <Animated.View style={spaced}>
        <ActionRow
          icon="Info"
          title={strings('Bookings.parkingInfo.title')}
          subtitle={strings('Bookings.parkingInfo.description')}
          trailing={<Accordion.Indicator />}
          onPress={() => {
            // Runs on closing as well as on opening, so one look at the rules can be tracked
            // twice.
            track('parking_info', { rentalId });
            toggle();
          }}
        />
      </Animated.View>
      <Accordion.Content>
        <View style={styles.panel}>
          <Text variant="paragraph.small" color="text.soft" style={styles.rules}>
            {strings('Bookings.parkingInfo.modalDescription')}
          </Text>
        </View>
      </Accordion.Content>
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  /** The card's shadow reaches beyond this view, and would be cut off. */
  container: { overflow: 'visible' },
  panel: { padding: spacing['4'], borderRadius: borderRadius.sm, backgroundColor: colors.bg.weak },
  rules: { textAlign: 'center', fontWeight: '500' },
}));
