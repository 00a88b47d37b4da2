import { StyleSheet, View } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { ButtonSubmit } from '#/components/legacy';
import { useExplained } from '#/foundation/failure/use-explained';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveReservation, useAuthorizedAction, useVehicleSheetParams } from '#/map/sheets';
import { locateVehicle } from '#/rental/actions';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { selectSelectedVehicle } from '#/rental/selectors';
import { useInsuranceState } from '#/rental-start/insurance';
import { useRentalActionProgress } from '#/rental-start/progress';
import { useReserveVehicle } from '#/rental-start/reserve-vehicle';
import { useStartRental } from '#/rental-start/start-rental';
import type { useVehicleRentalRequirements } from '#/vehicle/rental-requirements';
import { VehicleInfoTestID } from './test-ids';

/**
 * The buttons that hold the vehicle, and then start the ride. Where it can't be held, they start the ride at once.
 */
export function VehiclePreviewButtons({
  displayRequirements,
  navigateToRequirements,
}: ReturnType<typeof useVehicleRentalRequirements>) {
  const { vehicleId } = useVehicleSheetParams();
  const { insuranceSelected: withInsurance } = useInsuranceState();
  const { isActiveReservation, isReservationForSelectedVehicle, isReservationEmptyOrCanceled } =
    useActiveReservation();
  const { categoryId } = useAppSelector(selectSelectedVehicle);
  const commands = useSelectedVehicleCategory(categoryId)?.appProperties?.commands;
  /** Whether the category allows a command. Older categories don't say what they allow: everything. */
  const offers = (command: string) => !commands || commands.includes(command);

  const start = useStartRental({ withInsurance, vehicleId });
  const reserve = useReserveVehicle({ withInsurance, displayRequirements, navigateToRequirements });
  const progress = useRentalActionProgress();
  // Without its record, the vehicle would be taken at no rate in particular.
  const { currentData: vehicle, isError, error } = useSelectedVehicle(vehicleId);
  useExplained(vehicle ? undefined : error);
  const isComing = progress.additions || (!vehicle && !isError);
  const isHeld = isActiveReservation && isReservationForSelectedVehicle;
  /** A second vehicle would be held, or ridden, out of the rider's sight. What this one asks of them they can read. */
  const isAnotherHeld = isActiveReservation && !isHeld && !displayRequirements;

  if (isHeld || !offers('reservation')) {
    const isBusy = progress.rentalOperation || progress.reservation || isComing || start.isLoading;
    return (
      <View style={styles.row}>
        {isHeld && offers('locate') && <LocateButton vehicleId={vehicleId} />}
        <View style={styles.main}>
          <ButtonSubmit
            text={strings(displayRequirements ? 'Map.seeRequirements' : 'Map.unlock')}
            icon="unlocked"
            inProgress={isBusy}
            disabled={isBusy || isAnotherHeld}
            call={displayRequirements ? navigateToRequirements : start.startRental}
            testID={VehicleInfoTestID[displayRequirements ? 'requirementsButton' : 'rentButton']}
          />
        </View>
      </View>
    );
  }
  if (!isReservationEmptyOrCanceled) return null;
  const isBusy = progress.reservation || isComing || reserve.isLoading;
  return (
    <ButtonSubmit
      text={strings(displayRequirements ? 'Map.seeRequirements' : 'Map.reservation')}
      icon={!displayRequirements && 'clock'}
      inProgress={isBusy || progress.rentalRequirements}
      disabled={isBusy || isAnotherHeld}
      call={reserve.reserveVehicle}
      testID={VehicleInfoTestID[displayRequirements ? 'requirementsButton' : 'reserveButton']}
    />
  );
}

function LocateButton({ vehicleId }: { vehicleId?: number }) {
  const dispatch = useAppDispatch();
  const isLocating = useAppSelector(({ map }) => map.locateVehicle.inProgress);
  const authorized = useAuthorizedAction();
  return (
    <View style={styles.lesser}>
      <ButtonSubmit
        white
        icon="notification"
        accessibilityLabel={strings('VehicleSheets.actions.locate')}
        inProgress={isLocating}
        call={() => authorized(() => vehicleId && dispatch(locateVehicle({ vehicleId })))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  lesser: { flex: 2 },
  main: { flex: 8 },
});
