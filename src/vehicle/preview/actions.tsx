/*
 * Builds the foot of the vehicle sheet from the state of the sheet, the rider's requirements and
 * the reservation. VehiclePreviewActions runs the hooks for starting and reserving and then picks
 * one view: nothing on failure, a skeleton while loading, a button to the open requirements, or
 * the action buttons with the payment row above. Actions receives the start and reserve handlers
 * from it and fetches cancelling itself. Both read the same rental progress, which is how a
 * running operation blocks the other buttons.
 */
import type { BottomSheetFooterProps } from '@gorhom/bottom-sheet';
import { View } from 'react-native';
import { VehicleActionsFooter } from '#/components/bottom-sheet';
import { Button, StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { useIsGroupRide } from '#/group-ride/use-is-group-ride';
import { useActiveReservation, useVehicleSheetParams } from '#/map/sheets';
import { useCancelReservation } from '#/rental-start/cancel-reservation';
import { useInsuranceOption } from '#/rental-start/insurance';
import { useRentalActionProgress } from '#/rental-start/progress';
import { useReserveVehicle } from '#/rental-start/reserve-vehicle';
import { useStartRental } from '#/rental-start/start-rental';
import { useVehicleCommands } from '../commands';
import { CompactPaymentSelector } from '../paying/compact-selector';
import { usePaymentSelectorState } from '../paying/selector-state';
import { useVehicleRentalRequirements } from '../rental-requirements';
import { ActiveReservationTestID } from '../reservation-test-ids';
import { VehiclePreviewTestID } from '../sheet-test-ids';
import { useVehiclePreviewLoading } from './loading';
import { VehicleActionsSkeleton } from './skeletons';

/**
 * Start, reserve and cancel, at the foot of the vehicle's sheet. It stays mounted while the sheet shows its
 * shape only, so that a start under way keeps what the rider has chosen.
 */
export function VehiclePreviewActions(props: BottomSheetFooterProps) {
  const { vehicleId } = useVehicleSheetParams();
  // The three flags act differently: a failure removes the footer, loading swaps in the skeleton,
  // and an unconfirmed state only makes the buttons show as busy.
  const { isSheetLoading, hasFailed, isUnconfirmed } = useVehiclePreviewLoading(vehicleId);
  const { isActiveReservation } = useActiveReservation();
  const { displayRequirements, navigateToRequirements } = useVehicleRentalRequirements();
  // One insurance choice goes to both starting and reserving, so either way the rider gets what
  // was selected for this vehicle.
  const withInsurance = useInsuranceOption(vehicleId).selected;
  const start = useStartRental({ withInsurance, vehicleId });
  const reserve = useReserveVehicle({ withInsurance, displayRequirements, navigateToRequirements });
  const progress = useRentalActionProgress();
  // Any one of these sets the spinner on every button of the footer. Whether a button is also
  // disabled is decided separately at each button.
  const isBusy =
    isUnconfirmed ||
    progress.reservation ||
    progress.rentalRequirements ||
    progress.additions ||
    reserve.isLoading ||
    start.isLoading;

  // The returns must stay below all the hooks: React needs the same hooks on each render, and the
  // state of a running start lives in them. Failure is tested first, so it wins over loading.
  if (hasFailed) return null;
  if (isSheetLoading) {
    return (
      <VehicleActionsFooter {...props}>
        <VehicleActionsSkeleton />
      </VehicleActionsFooter>
    );
  }
  // While requirements are open, this single button replaces start, reserve and the payment row.
  if (displayRequirements) {
    return (
      <VehicleActionsFooter {...props}>
        <Button
          title={strings('Map.seeRequirements')}
          size="small"
          isLoading={isBusy}
          disabled={progress.reservation || progress.additions}
          onPress={navigateToRequirements}
          testID={VehiclePreviewTestID.requirementsButton}
        />
      </VehicleActionsFooter>
    );
  }
  return (
    <VehicleActionsFooter {...props} collapsedTopSlot={<Payment />} hideOnLowestSnap={isActiveReservation}>
      <Actions isBusy={isBusy} start={start.startRental} reserve={reserve.reserveVehicle} />
    </VehicleActionsFooter>
  );
}

/**
 * A component of its own, so the payment hooks run only while the row is rendered, not during the
 * skeleton or the requirements view.
 */
const Payment = () => <CompactPaymentSelector {...usePaymentSelectorState()} />;

interface ActionsProps {
  isBusy: boolean;
  start(): void;
  reserve(): void;
}

function Actions({ isBusy, start, reserve }: ActionsProps) {
  const styles = useStyles(sheet);
  const { cancel, isLocating } = useCancelReservation();
  const { reservationEnabled } = useVehicleCommands();
  const isGroupRide = useIsGroupRide();
  const { isActiveReservation, isReservationForSelectedVehicle, isReservationEmptyOrCanceled } =
    useActiveReservation();
  const { rentalOperation, reservation, additions } = useRentalActionProgress();
  // The rider holds a different vehicle: start and cancel stay visible here but are both disabled.
  const isOthers = isActiveReservation && !isReservationForSelectedVehicle;
  // Group rides can't be reserved, whatever the vehicle's commands allow.
  const canReserve = reservationEnabled && !isGroupRide;
  // Start is the filled, wide button when there is a hold or when reserving is not possible. If
  // reserving is possible and nothing is held, start becomes the narrow outlined one and leaves
  // the main place to reserve.
  const isStartMain = isActiveReservation || !canReserve;
  // Spread first in each button, so that a later prop can override it; cancel does this to keep
  // its spinner on while locating as well.
  const common = { size: 'small', isLoading: isBusy } as const;
  return (
    <View style={[styles.row, isActiveReservation && styles.turned]}>
      <Button
        {...common}
        title={strings('VehicleSheets.rent')}
        variant={isStartMain ? 'primary' : 'outline'}
        fullWidth={isStartMain}
        disabled={rentalOperation || reservation || additions || isOthers}
        onPress={start}
        style={isStartMain ? styles.main : styles.lesser}
        testID={VehiclePreviewTestID.rentButton}
      />
      {canReserve && isReservationEmptyOrCanceled && !isActiveReservation && (
        <Button
          {...common}
          title={strings('VehicleSheets.reserve')}
          disabled={reservation || additions}
          onPress={reserve}
          style={styles.main}
          testID={VehiclePreviewTestID.reserveButton}
        />
      )}
      {isActiveReservation && (
        <Button
          {...common}
          isLoading={isBusy || isLocating}
          title={strings('VehicleSheets.reservation.cancel')}
          variant="outline"
          fullWidth={false}
          disabled={isOthers}
          onPress={cancel}
          style={styles.lesser}
          testID={ActiveReservationTestID.cancelButton}
        />
      )}
    </View>
  );
}

/**
 * Start comes first in the markup; with a hold the reversed row puts cancel at the leading side
 * and start after it. The main button takes the width that the lesser one, at least 30% of the
 * row, leaves over.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  turned: { flexDirection: 'row-reverse' },
  main: { flex: 1 },
  lesser: { alignSelf: 'center', minWidth: '30%' },
}));
