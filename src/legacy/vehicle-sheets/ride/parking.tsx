/*
 * Holds two independent sections of the ride's sheet: parking advice that unfolds on a tap, and
 * the reserved place at a station with a way to its sheet and to directions. Each decides for
 * itself whether it has something to show and otherwise renders nothing, so the sheet can place
 * them without asking first. The advice depends on a rental setting, the reservation on what
 * useReservedParking returns for the given rental.
 */
import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ModalElements, Text } from '#/components/legacy';
import { DirectionButton } from '#/components/legacy/direction-button';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import type { Rental } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { openActiveBookingDialog } from '#/rental/actions';
import { useReservedParking } from '#/vehicle/active-rental/parking-reserved';

/** How to park, folded until the rider wants to read it. */
export function ParkingInfo() {
  // Kept in the component alone, so the advice is folded again whenever it is mounted anew.
  const [isOpen, setOpen] = useState(false);
  const { displayParkingInfo } = useAppSelector(selectRentalSettings);
  // The return has to stay below the hooks, because React expects the same hooks in the same order
  // on each render.
  if (!displayParkingInfo) return null;
  const { DANGER, GRAY, GRAY_1000, WHITE } = Colors.colors;
  // The unfolded rules lie inside the same touchable as the title, so a tap on them folds the
  // section as well.
  return (
    <TouchableOpacity accessibilityRole="button" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)}>
      <View style={styles.row}>
        <View style={[styles.box, { backgroundColor: WHITE, borderColor: GRAY }]}>
          <Icon name="info" size={24} color={DANGER} />
        </View>
        <View style={styles.texts}>
          <Text style={[styles.title, { color: ink() }]}>{strings('Bookings.parkingInfo.title')}</Text>
          <Text style={[styles.text, { color: ink(GRAY_1000) }]}>
            {strings('Bookings.parkingInfo.description')}
          </Text>
        </View>
        <Icon name={isOpen ? 'up-arrow' : 'down-arrow'} size={30} color={ink()} />
      </View>
      {isOpen && (
        <View style={[styles.rules, { borderColor: GRAY }]}>
          <Text style={[styles.text, styles.centred, { color: ink() }]}>
            {strings('Bookings.parkingInfo.modalDescription')}
          </Text>
        </View>
      )}
    </TouchableOpacity>
  );
}

/** The place at a docking station that waits for the vehicle. */
export function ParkingReservedSection({ rental }: { rental: Rental }) {
  const dispatch = useAppDispatch();
  const reserved = useReservedParking(rental);
  // A reservation without its station counts as none, since the code below reads the station.
  if (!reserved?.station) return null;
  const { station, isPlaceKnown, lead, open } = reserved;
  // The station's info may be missing. Then the title stands alone, and the row can still be
  // tapped.
  const address = station.info?.address;
  const openStation = () => {
    // The station's sheet takes the place of the ride's.
    dispatch(openActiveBookingDialog(false));
    open();
  };
  return (
    <View>
      <ModalElements.Separator hasLine style={styles.line} />
      <View style={styles.row}>
        <TouchableOpacity accessibilityRole="button" onPress={openStation} style={styles.texts}>
          <Text style={[styles.title, { color: ink() }]}>
            {strings('ParkingReservation.parkingSpotReserved')}
          </Text>
          {address ? (
            <Text numberOfLines={1} style={[styles.text, { color: ink(Colors.colors.GRAY_1000) }]}>
              {address}
            </Text>
          ) : null}
        </TouchableOpacity>
        <DirectionButton disabled={!isPlaceKnown} onPress={lead} />
      </View>
    </View>
  );
}

/**
 * In the reservation row the texts are the touch target. Their minHeight of 44 keeps it tall
 * enough for a finger even without an address, when the title's line gives only 19.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  box: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 14,
  },
  texts: { flex: 1, minHeight: 44, justifyContent: 'center' },
  title: { fontSize: 14, lineHeight: 19, fontWeight: '600' },
  text: { fontSize: 13, lineHeight: 18 },
  centred: { textAlign: 'center' },
  rules: { marginTop: 8, padding: 12, borderWidth: 1, borderRadius: 5 },
  line: { marginBottom: 12 },
});
