import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import type { VehicleCategory } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { CancelBookingTouchable } from '../parts/cancel-booking-touchable';
import { BookingsTestID } from '../test-ids';
import { type AnyBooking, type Change, useAddVehicle } from './change';
import type { findStations } from './stations';

interface AddVehiclesProps {
  booking: AnyBooking;
  stations: ReturnType<typeof findStations>;
  category?: VehicleCategory;
}

export function AddVehicles({ booking, stations, category }: AddVehiclesProps) {
  const isBooking = useAppSelector(({ map }) => map.bookingVehicle.inProgress);
  const add = useAddVehicle(booking, stations, category);
  const type = `${category?.appProperties?.type || 'car'}`.toLowerCase();
  const { GRAY, GRAY_400 } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('Bookings.groupBooking.addMoreVehiclesTitle')}
      aria-busy={isBooking}
      onPress={add}
      style={[styles.band, { borderColor: GRAY_400 }]}
    >
      {isBooking ? (
        <Spinner size={40} color={ink()} style={styles.bandText} />
      ) : (
        <>
          <View>
            <Icon name={type} size={30} color={ink()} />
            <Icon name="plus" size={12} color={ink()} style={styles.plus} />
          </View>
          <View style={styles.bandText}>
            <Text style={[styles.bandTitle, { color: ink() }]}>
              {strings('Bookings.groupBooking.addMoreVehiclesTitle')}
            </Text>
            <Text style={[styles.small, { color: GRAY }]}>
              {strings('Bookings.groupBooking.addMoreVehiclesDescription')}
            </Text>
          </View>
          <Icon name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'} size={24} color={ink()} />
        </>
      )}
    </TouchableOpacity>
  );
}

interface ActionButtonsProps {
  bookingId: number;
  showCancelButton: boolean;
  onCancel(): void;
  secondaryButton?: Change;
  onSecondaryButtonPress(change: Change): void;
}

export function ActionButtons({
  bookingId,
  showCancelButton,
  onCancel,
  secondaryButton,
  onSecondaryButtonPress,
}: ActionButtonsProps) {
  const { BACKGROUND, DANGER, GRAY_400 } = Colors.colors;
  return (
    <View style={[styles.actions, { borderColor: GRAY_400 }]}>
      {showCancelButton && (
        <CancelBookingTouchable
          bookingId={bookingId}
          onCancel={onCancel}
          style={styles.action}
          testID={BookingsTestID.cancelBookingButton}
        >
          <Text style={[styles.actionText, { color: inkOn(BACKGROUND, DANGER) }]}>
            {strings('Bookings.cancel')}
          </Text>
        </CancelBookingTouchable>
      )}
      {showCancelButton && secondaryButton && (
        <View style={[styles.divider, { backgroundColor: GRAY_400 }]} />
      )}
      {secondaryButton && (
        <TouchableOpacity
          accessibilityRole="button"
          onPress={() => onSecondaryButtonPress(secondaryButton)}
          style={styles.action}
        >
          <Text style={[styles.actionText, { color: ink() }]}>{strings(`Bookings.${secondaryButton}`)}</Text>
        </TouchableOpacity>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 8,
  },
  plus: { position: 'absolute', top: -4, end: -6 },
  bandText: { flex: 1, gap: 2 },
  bandTitle: { fontSize: 14, fontWeight: '600' },
  small: { fontSize: 12 },
  actions: { flexDirection: 'row', marginHorizontal: -16, borderTopWidth: 1 },
  action: { flex: 1, minHeight: 52, alignItems: 'center', justifyContent: 'center', padding: 8 },
  actionText: { fontSize: 16, fontWeight: '600', textAlign: 'center' },
  divider: { width: 1 },
});
