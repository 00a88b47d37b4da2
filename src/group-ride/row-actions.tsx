/*
 * Lets the rider park, unlock or end a ride straight from its row. The operations come from the
 * rental hooks, bound to the row's ride; this code adds the question before an end and passes each
 * operation through useGroupActionLock. The lock's isBusy turns the buttons off, while the row's
 * own isBusy replaces them with a spinner.
 */
import { IconButton, Spinner, StyleSheet, useStyles } from '#/design';
import { now } from '#/foundation/dates/clock';
import { strings } from '#/foundation/texts/translations';
import { askInRide } from '#/rental/ask-in-ride';
import { useEndRentalFor } from '#/rental-end/end-rental';
import { useParkDriveFor } from '#/rental-end/park-drive';
import { useGroupActionLock } from './action-lock';
import { groupRowCode, type RunningRow, rowElapsedMinutes } from './rows';
import { GroupRideTestID } from './test-ids';
import { GroupVehicleButtons } from './vehicle-card';

/**
 * The minutes are missing when the ride's start isn't known, and the message then leaves the time
 * out.
 */
interface EndQuestion {
  rentalId: number;
  code: string;
  number: number;
  minutes?: number;
}

/** Asks before a vehicle's ride ends: with several in hand, the rider makes sure that it is the right one. */
const confirmGroupEnd = ({ rentalId, code, number, minutes }: EndQuestion) =>
  new Promise<boolean>((resolve) => {
    // Each way out of the alert settles the promise, so that the caller doesn't wait for ever
    // after a dismissal. Only the first resolve counts, so a button and onDismiss may both fire.
    askInRide(rentalId, {
      title: strings('GroupRide.endConfirm.title', { code }),
      message:
        minutes === undefined
          ? strings('GroupRide.endConfirm.messageNoTime', { number })
          : strings('GroupRide.endConfirm.message', { number, minutes }),
      cancelable: true,
      buttons: [
        {
          text: strings('GroupRide.endConfirm.keepRiding'),
          style: 'cancel',
          onPress: () => resolve(false),
        },
        {
          text: strings('GroupRide.endVehicle', { code }),
          style: 'destructive',
          onPress: () => resolve(true),
        },
      ],
      onDismiss: () => resolve(false),
    });
  });

/** The buttons to park or unlock a vehicle, and to end its ride. One vehicle of the group acts at a time. */
export function GroupVehicleRowActions({ row }: { row: RunningRow }) {
  const styles = useStyles(sheet);
  const { number, rental } = row;
  const code = groupRowCode(row);
  const { isBusy, run } = useGroupActionLock();
  const { nextOperation, isAllowed, toggle } = useParkDriveFor(rental.id, { source: 'group' });
  // The hook's own confirmation is skipped because confirmGroupEnd asks instead, naming the
  // vehicle by its code and number.
  const { endRental } = useEndRentalFor(rental.id, { skipConfirmationAlert: true, source: 'group' });
  // Returns only after the hooks above, as React needs the same hooks in the same order on each
  // render.
  if (row.isBusy) return <Spinner size={24} />;

  const end = async () => {
    // The time is taken at the tap and stands still while the question is open. The lock's run is
    // reached only after a yes, so the lock isn't held while the rider decides.
    const minutes = rowElapsedMinutes(row, now());
    if (await confirmGroupEnd({ rentalId: rental.id, code, number, minutes }))
      await run('end', rental.id, endRental);
  };
  // Anything but PARK counts as unlocking. The kind names the action for the lock and also builds
  // the key of the test id, parkButton or unlockButton, so its type has to stay literal.
  const phase =
    nextOperation === 'PARK'
      ? ({ kind: 'park', icon: 'Pause', text: 'GroupRide.parkVehicle' } as const)
      : ({ kind: 'unlock', icon: 'PlayLine', text: 'GroupRide.unlockVehicle' } as const);
  return (
    <GroupVehicleButtons>
      {isAllowed && (
        <IconButton
          icon={phase.icon}
          variant="outline"
          size="small"
          disabled={isBusy}
          accessibilityLabel={strings(phase.text, { code })}
          onPress={() => run(phase.kind, rental.id, toggle)}
          testID={`${GroupRideTestID[`${phase.kind}Button`]}-${number}`}
        />
      )}
      <IconButton
        icon="StopLine"
        variant="outline"
        size="small"
        disabled={isBusy}
        iconColor="state.error.base"
        accessibilityLabel={strings('GroupRide.endVehicle', { code })}
        onPress={end}
        style={!isBusy && styles.end}
        testID={`${GroupRideTestID.endButton}-${number}`}
      />
    </GroupVehicleButtons>
  );
}

const sheet = StyleSheet.create(({ colors }) => ({ end: { borderColor: colors.state.error.base } }));
