import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import { useCallback, useEffect, useRef, useState } from 'react';
import { KeyboardAvoidingView, View } from 'react-native';
import { Settings, useSettings } from '#/components/settings';
import { useBackButton } from '#/components/use-back-button';
import { Icon, StyleSheet, Text, useStyles } from '#/design';
import { setIsAlertOpen, setStatePermission } from '#/foundation/actions/auth';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { type AddVehicleToGroupByCode, withAddVehicleToGroupByCode } from '#/group-ride/add-vehicle';
import { Camera } from '#/platform/camera';
import { hideKeyboard } from '#/platform/keyboard';
import { checkPermission, requestPermission } from '#/platform/permissions';
import { CameraButton } from '#/rental-end/photos/camera-top-bar';
import { RentalTutorialModal } from '#/rental-end/rental-tutorial-modal';
import { CodeInputArea } from './code-input-area';
import { readCode } from './read-code';
import { RentState, SCANNED_LENGTH, ScanAnimation } from './scan-animation';
import { ScanQrTestID } from './test-ids';
import { useUnlock } from './use-unlock';

export const cameraNavigationOptions = { headerShown: false };

/**
 * Asks for the camera once. A rider who comes back from the explanation without having allowed it has changed
 * their mind.
 */
function useCameraPermission() {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const [isGranted, setGranted] = useState(false);
  const wasAsked = useRef(false);
  const look = useCallback(async () => {
    const isFirst = !wasAsked.current;
    wasAsked.current = true;
    let state = await checkPermission('camera').catch(() => 'blocked' as const);
    if (state === 'denied' && isFirst)
      state = await requestPermission('camera').catch(() => 'blocked' as const);
    if (state === 'granted') return setGranted(true);
    if (!isFirst) return navigation.goBack();
    const headerTitle = 'PermissionManagement.headerCamera';
    dispatch(setStatePermission({ type: 'camera', headerTitle, routeName: 'Camera' }));
    navigation.navigate('PermissionManagement');
  }, [dispatch, navigation]);
  useFocusEffect(
    useCallback(() => {
      look();
    }, [look]),
  );
  return isGranted;
}

interface Props {
  route: RouteOf<'Camera'>;
  addVehicleToGroupByCode?: AddVehicleToGroupByCode;
}

/** Finds a vehicle by the code on it, scanned or typed, and starts the ride where the rider has chosen it already. */
function Scanner({ addVehicleToGroupByCode }: Props) {
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isPermitted = useCameraPermission();
  const digits = useSettings().getSetting(Settings.QR_CODE, (setting) => setting.numberOfDigits) ?? 4;
  const isBusy = useAppSelector(
    ({ map }) => map.createReservation.inProgress || map.rentalOperation.inProgress,
  );
  // The scanner rests while another screen lies above it: the camera still sees the code.
  const isFocused = useIsFocused();
  const flow = useUnlock(addVehicleToGroupByCode);
  const { rentState, setRentState, tutorial } = flow;
  const [isLit, setLit] = useState(false);
  const [isReady, setReady] = useState(false);
  const [isTyping, setTyping] = useState(false);
  const [code, setCode] = useState('');
  const scanned = useRef('');
  // The camera tells of a code again and again, also before the screen is drawn anew.
  const isTaken = useRef(false);
  const unlock = useRef(flow.unlock);

  useEffect(() => {
    unlock.current = flow.unlock;
    isTaken.current = rentState !== RentState.SCANNING;
  });
  useEffect(() => {
    dispatch(setIsAlertOpen({ isOpen: false, alertErrorStatus: getState().auth.alertErrorStatus }));
  }, [dispatch]);
  useBackButton(() => navigation.navigate('Map'));

  useEffect(() => {
    if (rentState !== RentState.SCANNED) return;
    const timer = setTimeout(() => unlock.current(scanned.current, 'camera'), SCANNED_LENGTH + SEEN);
    return () => clearTimeout(timer);
  }, [rentState]);

  const take = (text: string) => {
    const read = text && readCode(text, digits);
    if (!read || isTaken.current || flow.isRejected(read)) return;
    isTaken.current = true;
    scanned.current = read;
    setRentState(RentState.SCANNED);
  };
  const type = (text: string) => {
    setCode(text);
    if (text.length !== Number(digits) || isTaken.current) return;
    isTaken.current = true;
    stopTyping();
    flow.unlock(text, 'manual');
  };
  const stopTyping = () => {
    setTyping(false);
    setCode('');
    hideKeyboard();
  };

  if (!isPermitted) return <View style={styles.screen} />;
  const isScanning = rentState === RentState.SCANNING;
  return (
    <View style={styles.screen}>
      <StatusBar style="light" />
      <Camera
        torch={isLit && isFocused}
        onReady={() => setReady(true)}
        onCode={isFocused && isReady && isScanning && !isTyping && !isBusy ? take : undefined}
        style={styles.picture}
      />
      {!isScanning && <View style={styles.dim} />}
      <KeyboardAvoidingView behavior="padding" pointerEvents="box-none" style={styles.overlay}>
        <View style={styles.header}>
          <View style={styles.corner}>
            {isTyping && (
              <CameraButton label={strings('Map.back')} onPress={stopTyping}>
                <Icon name={isRtlSet() ? 'ArrowsRightLong' : 'ArrowsLeftLong'} size={28} color="#FFFFFF" />
              </CameraButton>
            )}
          </View>
          <Text
            accessibilityRole="header"
            variant="label.large"
            color="#FFFFFF"
            textAlign="center"
            style={styles.title}
            testID={ScanQrTestID.title}
          >
            {strings('Camera.headerTitle')}
          </Text>
          <CameraButton
            label={strings('PointsOfInterest.close')}
            onPress={flow.close}
            testID={ScanQrTestID.backButton}
          >
            <Icon name="X" size={28} color="#FFFFFF" />
          </CameraButton>
        </View>
        <View style={styles.middle}>{isReady && !isTyping && <ScanAnimation rentState={rentState} />}</View>
        {isReady && isScanning && (
          <CodeInputArea
            keyboardOpened={isTyping}
            isLit={isLit}
            code={code}
            onToggleTorch={() => setLit(!isLit)}
            onEnterCode={() => setTyping(true)}
            onChangeText={type}
          />
        )}
      </KeyboardAvoidingView>
      {tutorial && (
        <RentalTutorialModal
          displayPreRentalTutorial
          rentalTutorialData={tutorial}
          onClose={flow.closeTutorial}
        />
      )}
    </View>
  );
}

export const QRCamera = withAddVehicleToGroupByCode(Scanner);

/** Milliseconds in which the rider sees that the code was read. */
const SEEN = 1000;

const sheet = StyleSheet.create(({ spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: '#000000' },
  picture: StyleSheet.absoluteFillObject,
  /** The ground behind the padlock, which is white, as may be the wall behind the vehicle. */
  dim: { ...StyleSheet.absoluteFillObject, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  overlay: { flex: 1, paddingTop: insets.top, paddingBottom: insets.bottom },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2'],
    paddingVertical: spacing['2.5'],
    paddingHorizontal: spacing['5'],
  },
  corner: { width: 44 },
  title: {
    flex: 1,
    textShadowColor: 'rgba(0, 0, 0, 0.75)',
    textShadowRadius: 6,
  },
  middle: { flex: 1, justifyContent: 'center', pointerEvents: 'none' },
}));
