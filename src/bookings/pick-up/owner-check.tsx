import { useEffect, useRef, useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { type AlertButton, showAlert } from '#/platform/alert';
import { confirmWithBiometrics, isBiometricsAvailable, isBiometricsEnrolled } from '#/platform/biometrics';
import { openDeviceSettings } from '#/platform/links';
import { usePickUpStep } from './steps';

export const faceTouchIdNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ close: { onPress: () => navigation.goBack() } });

/** Milliseconds before the phone asks, in which the rider sees what they are asked for. */
const START_DELAY = 2000;

const notEnabled = ['NOT_AVAILABLE', 'NOT_ENROLLED', 'LAErrorTouchIDNotEnrolled'];
const notPossible = ['NOT_PRESENT', 'NOT_SUPPORTED', 'LAErrorTouchIDNotAvailable'];

interface CheckError {
  code?: string;
  name?: string;
  message?: string;
}

/** Why the check didn't work, and what the rider can do about it. */
export function explainFailedCheck({ code, name, message }: CheckError) {
  const isOneOf = (codes: string[]) => [code, name].some((one) => one && codes.includes(one));
  const cancel: AlertButton = {
    text: strings('Bookings.faceTouchId.authenticateModal.cancel'),
    style: 'cancel',
  };
  if (isOneOf(notEnabled)) {
    return {
      title: strings('Bookings.faceTouchId.authenticateModal.biometryNotEnabledTitle'),
      message: strings('Bookings.faceTouchId.authenticateModal.biometryNotEnabledDescription'),
      buttons: [
        cancel,
        {
          text: strings('Bookings.faceTouchId.authenticateModal.ok'),
          onPress: () => void openDeviceSettings(),
        },
      ],
    };
  }
  if (isOneOf(notPossible)) {
    return {
      title: strings('Bookings.faceTouchId.authenticateModal.biometryNotAvailableTitle'),
      message: strings('Bookings.faceTouchId.authenticateModal.biometryNotAvailableDescription'),
      buttons: [cancel],
    };
  }
  return { title: name ?? '', message: message ?? '', buttons: [cancel] };
}

/**
 * Has the phone check its owner. `error` says why that failed; a prompt that closes without a word says nothing.
 */
async function checkOwner(): Promise<{ isOwner: boolean; error?: CheckError }> {
  const failed = (code: string) => ({ isOwner: false, error: { code, name: code, message: code } });
  if (!(await isBiometricsAvailable())) return failed('NOT_PRESENT');
  if (!(await isBiometricsEnrolled())) return failed('NOT_ENROLLED');
  const result = await confirmWithBiometrics({
    message: strings('Bookings.faceTouchId.modal.title'),
    cancelLabel: strings('Bookings.faceTouchId.modal.cancelText'),
    fallbackLabel: strings('Bookings.faceTouchId.modal.fallback'),
  });
  if (result.success) return { isOwner: true };
  return result.code ? failed(result.code) : { isOwner: false };
}

/** The step that gives the vehicle only to the phone's owner. */
export function FaceTouchId() {
  const { goOn, pickUp, openMap } = usePickUpStep('FaceTouchId');
  const [isWaiting, setIsWaiting] = useState(true);
  const isReady = useRef(false);
  const isAsking = useRef(false);
  const isOpen = useRef(true);

  const ask = async () => {
    if (!isReady.current || isAsking.current) return;
    isAsking.current = true;
    setIsWaiting(false);
    const { isOwner, error } = await checkOwner().catch((thrown: CheckError) => ({
      isOwner: false,
      error: thrown,
    }));
    isAsking.current = false;
    if (!isOpen.current) return;
    if (error) showAlert(explainFailedCheck(error));
    if (!isOwner) return;
    pickUp();
    if (!goOn()) openMap();
  };

  useEffect(() => {
    isOpen.current = true;
    const timer = setTimeout(() => {
      isReady.current = true;
      void ask();
    }, START_DELAY);
    return () => {
      isOpen.current = false;
      clearTimeout(timer);
    };
  }, []);

  return (
    <ScreenSafeArea style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={strings('Bookings.faceTouchId.modal.title')}
        onPress={ask}
      >
        <Icon name="face-id" size={100} color={ink()} />
      </TouchableOpacity>
      <View style={styles.spinner}>{isWaiting && <Spinner size={30} />}</View>
      <Text style={[styles.text, { color: Colors.colors.GRAY }]}>
        {strings('Bookings.faceTouchId.description')}
      </Text>
    </ScreenSafeArea>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', gap: 24, paddingTop: 60, paddingHorizontal: 40 },
  spinner: { height: 30 },
  text: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
});
