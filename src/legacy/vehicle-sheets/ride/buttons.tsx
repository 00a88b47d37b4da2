import { StyleSheet, View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { ButtonSubmit } from '#/components/legacy';
import { Button } from '#/components/legacy/app-button';
import { NavigationService } from '#/foundation/navigation';
import { getMapDirections } from '#/foundation/places/position';
import type { Rental } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { selectIsRideEndChecked } from '#/rental/selectors';
import { useEndRentalFor } from '#/rental-end/end-rental';
import { useParkDriveFor } from '#/rental-end/park-drive';
import { selectReturnPoint } from '#/rental-end/return-place';
import { ButtonSwipe } from './button-swipe';

export const RentalTestID = createTestIDFactory('rental', { endButton: 'end-button' });

interface Props {
  rental: Rental;
}

export function EndRentalButton({ rental }: Props) {
  const { endRental, inProgress } = useEndRentalFor(rental.id);
  return (
    <Button
      fullWidth
      text={strings('Map.end')}
      inProgress={inProgress}
      onPress={endRental}
      testID={RentalTestID.endButton}
    />
  );
}

/** While the end of a ride is being checked, nothing else may start: the end would overtake it. */
const useIsEnding = () => useAppSelector(selectIsRideEndChecked);

export function ParkDriveButton({ rental }: Props) {
  const { isShut, nextOperation, isAllowed, label, toggle, inProgress } = useParkDriveFor(rental.id);
  const { useCustomParkAndDriveIcons: own } = useAppSelector(selectRentalSettings);
  const isEnding = useIsEnding();
  if (!isAllowed) return null;
  const parks = nextOperation === 'PARK';
  const usual = parks ? 'pause-vehicle' : 'start-vehicle';
  const short = isShut ? label : strings(parks ? 'Map.parkShort' : 'Map.driveShort');
  const icon = own === true ? usual : own ? own[nextOperation] : undefined;
  return (
    <Button
      buttonStyle="SECONDARY"
      text={icon ? undefined : short}
      icon={icon}
      iconSize={30}
      accessibilityLabel={label}
      inProgress={inProgress}
      disabled={isEnding}
      onPress={toggle}
      style={styles.phase}
    />
  );
}

export function ParkDriveSwipeButton({ rental }: Props) {
  const { nextOperation, isAllowed, toggle } = useParkDriveFor(rental.id);
  const isOperating = useAppSelector(({ map }) => map.rentalOperation.inProgress);
  const isEnding = useIsEnding();
  if (!isAllowed) return null;
  return (
    <ButtonSwipe
      swipeOn={nextOperation === 'DRIVE'}
      swipeOnText={strings('Bookings.locking.unlockTheCar')}
      swipeOffText={strings('Bookings.locking.lockTheCar')}
      inProgressText={strings('Bookings.locking.inProgress')}
      disabled={isOperating || isEnding}
      onToggleSwipe={toggle}
      customContainerStyles={styles.swipe}
    />
  );
}

/**
 * Leads to the place where the vehicle has to be returned. It stands where the end button will be once the vehicle
 * is near.
 */
export function BringMeBackButton({ rental }: Props) {
  const place = useAppSelector((state) => selectReturnPoint(state, rental));
  return <Button fullWidth text={strings('Map.bringMeBack')} onPress={() => getMapDirections(place)} />;
}

/** Scans the code of one more vehicle. */
export function AddVehiclesButton() {
  const isOperating = useAppSelector(({ map }) => map.rentalOperation.inProgress);
  return (
    <View style={styles.whole}>
      <ButtonSubmit
        white
        text={strings('Map.addVehicles')}
        disabled={isOperating}
        call={() => NavigationService.navigate('Camera')}
        buttonCustomContainerStyle={styles.whole}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  phase: { minWidth: 56, paddingHorizontal: 8, marginEnd: 12 },
  swipe: { width: '100%', alignSelf: 'center' },
  whole: { width: '100%' },
});
