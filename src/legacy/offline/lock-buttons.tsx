import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Button } from '#/components/legacy/app-button';
import { ink } from '#/components/legacy/ink';
import { TextComponent, TitleComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { type RootState, useAppSelector } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { bluetoothLock, getLockData, type LockDriver } from '#/rental/bluetooth';
import { supportsBluetoothSelector } from '#/rental/bluetooth/support';
import { lockKeyOf } from '#/rental/ride-records';
import { ActiveRentalVehicleName } from './vehicle-name';

/** What the lock can do. Each operation resolves once it is done, or fails with a message for the rider. */
type LockOperations = Partial<Record<keyof LockDriver, () => Promise<unknown>>>;

/** The booking whose vehicle is locked or unlocked. During a ride a waiting booking doesn't count. */
const selectBooking = ({ map }: RootState) =>
  map.rental.state === 'ACTIVE' ? null : map.activeBooking.booking;
const selectVehicleId = (state: RootState) =>
  selectBooking(state)?.vehicle?.id ?? state.map.rental.vehicle?.id;
const selectLockKey = (state: RootState) => selectBooking(state)?.id ?? lockKeyOf(state.map.rental);

const buttons = [
  { operation: 'start', icon: 'play-circle-fill', question: 'Bluetooth.startConfirmationText' },
  { operation: 'lock', icon: 'pause-circle-fill' },
  { operation: 'unlock', icon: 'arrow-right-circle-fill' },
  { operation: 'end', icon: 'close-circle-fill', question: 'Bluetooth.endConfirmationText' },
] as const satisfies { operation: keyof LockDriver; icon: string; question?: string }[];

/** What the lock of the rider's vehicle can do, from keys that the phone holds or can still fetch. */
function useLock(isSupported: boolean, lockKey: number | undefined, vehicleId: number | undefined) {
  const [lock, setLock] = useState<LockOperations | null>(null);
  useEffect(() => {
    if (!isSupported || !lockKey || !vehicleId) return;
    let isLatest = true;
    getLockData(lockKey, vehicleId).then(
      (lockData) => {
        if (lockData && isLatest) setLock(bluetoothLock(lockData, { key: lockKey }));
      },
      // Only the message is logged: the rest may hold the lock's keys.
      (error) => console.debug('Error getting lock data', error?.message),
    );
    return () => {
      isLatest = false;
    };
  }, [isSupported, lockKey, vehicleId]);
  return isSupported && lockKey && vehicleId ? lock : null;
}

/** Opens and closes the rider's vehicle while the phone has no internet. The ride itself goes on. */
export function LockButtons() {
  const isSupported = useAppSelector(supportsBluetoothSelector);
  const lock = useLock(isSupported, useAppSelector(selectLockKey), useAppSelector(selectVehicleId));
  return lock && <LockPanel lock={lock} />;
}

export function LockPanel({ lock }: { lock: LockOperations }) {
  const isLockMoving = useAppSelector(({ map }) => map.bluetooth.inProgress);
  const [isBusy, setIsBusy] = useState(false);

  const run = async (operate: () => Promise<unknown>) => {
    setIsBusy(true);
    // The lock's driver tells the rider how it went, so a failure needs nothing more here.
    await operate().catch(() => {});
    setIsBusy(false);
  };
  const ask = (question: TextKey, operate: () => Promise<unknown>) =>
    showAlert({
      title: '',
      message: strings(question),
      buttons: [
        { text: strings('Bluetooth.confirmationDecline'), style: 'cancel' },
        { text: strings('Bluetooth.confirmationAccept'), onPress: () => run(operate) },
      ],
    });

  const quiet = { color: ink(Colors.colors.GRAY_1000) };
  return (
    <View style={styles.all}>
      <View style={styles.header}>
        <View style={[styles.square, { borderColor: quiet.color }]}>
          <Icon name="info" size={20} color={ink()} />
        </View>
        <View style={styles.texts}>
          <TitleComponent style={[styles.title, { color: ink() }]}>
            {strings('Bluetooth.offlineTitle')}
          </TitleComponent>
          <TextComponent style={quiet}>{strings('Bluetooth.offlineText')}</TextComponent>
        </View>
      </View>
      <ActiveRentalVehicleName />
      <View style={styles.row}>
        {buttons.map((button) => {
          const operate = lock[button.operation];
          if (!operate) return null;
          const caption = strings(`Bluetooth.${button.operation}`);
          return (
            <View key={button.operation} style={styles.operation}>
              <Button
                icon={button.icon}
                accessibilityLabel={caption}
                inProgress={isBusy || isLockMoving}
                onPress={() => ('question' in button ? ask(button.question, operate) : run(operate))}
              />
              <TextComponent style={[styles.caption, { color: ink() }]}>{caption}</TextComponent>
            </View>
          );
        })}
      </View>
      <View style={styles.reminder}>
        <Icon name="bluetooth" size={16} color={quiet.color} />
        <TextComponent style={[styles.texts, quiet]}>{strings('Bluetooth.turnOn')}</TextComponent>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: 16 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  square: {
    width: 44,
    height: 44,
    borderWidth: 1,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flexShrink: 1 },
  title: { fontSize: 16, fontWeight: '600' },
  row: { flexDirection: 'row', gap: 12 },
  operation: { flex: 1, gap: 6 },
  caption: { fontSize: 14, textAlign: 'center' },
  reminder: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
