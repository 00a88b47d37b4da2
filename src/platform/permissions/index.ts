import { getCalendarPermissions, requestCalendarPermissions } from 'expo-calendar';
import { Camera } from 'expo-camera';
import { getMediaLibraryPermissionsAsync, requestMediaLibraryPermissionsAsync } from 'expo-image-picker';
import {
  getForegroundPermissionsAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
} from 'expo-location';
// biome-ignore lint/correctness/useReactNativePlatformComponents: only called on Android
import { type Permission as AndroidPermission, PermissionsAndroid, Platform } from 'react-native';
import { OneSignal } from 'react-native-onesignal';
import { showAlert } from '../alert';
import { pushService } from '../push/service';
import { storage } from '../storage';
import type {
  CheckPermission,
  Permission,
  PermissionReason,
  PermissionState,
  RequestPermission,
} from './types';

export type * from './types';

interface Answer {
  granted: boolean;
  canAskAgain: boolean;
  /** The rider refused before, and deserves to hear why the app asks again. */
  refused?: boolean;
}
interface Source {
  check(): Promise<Answer>;
  request(): Promise<Answer>;
}

const read = (answer: { granted: boolean; canAskAgain: boolean; status: string }): Answer => ({
  granted: answer.granted,
  canAskAgain: answer.canAskAgain,
  refused: answer.status === 'denied',
});

/**
 * Stored once a rider has refused the precise position in vain: a rough one doesn't find a vehicle. Android
 * may ask once more for the precise one and doesn't say when it has stopped to, so such a rider isn't asked
 * again, and finds the way to the settings instead.
 */
const ASKED_IN_VAIN = 'permissions.preciseLocationRefused';

async function readLocation(answer: LocationPermissionResponse, wasAsked = false): Promise<Answer> {
  // An iPhone gives its precise position back only in its settings.
  if (answer.granted && answer.ios?.accuracy === 'reduced')
    return { granted: false, canAskAgain: false, refused: true };
  if (!answer.granted || answer.android?.accuracy !== 'coarse') return read(answer);
  if (wasAsked) await storage.setItem(ASKED_IN_VAIN, 'true').catch(() => {});
  const isOver = wasAsked || (await storage.getItem(ASKED_IN_VAIN).catch(() => null)) !== null;
  return { granted: false, canAskAgain: !isOver, refused: true };
}

/** Android's own permissions, for facilities without a module of Expo's. */
function android(permissions: AndroidPermission[]): Source {
  return {
    check: async () => {
      const granted = await Promise.all(permissions.map((each) => PermissionsAndroid.check(each)));
      // Android tells only while asking whether it may ask again.
      return { granted: granted.every(Boolean), canAskAgain: true };
    },
    request: async () => {
      const answers = Object.values(await PermissionsAndroid.requestMultiple(permissions));
      return {
        granted: answers.every((answer) => answer === 'granted'),
        canAskAgain: !answers.includes('never_ask_again'),
      };
    },
  };
}

const alreadyGranted: Answer = { granted: true, canAskAgain: false };
const needsNone: Source = { check: async () => alreadyGranted, request: async () => alreadyGranted };

const apiLevel = Platform.OS === 'android' ? Number(Platform.Version) : 0;
const { BLUETOOTH_SCAN, BLUETOOTH_CONNECT, ACCESS_FINE_LOCATION, POST_NOTIFICATIONS } =
  PermissionsAndroid.PERMISSIONS;

const sources: Record<Permission, Source> = {
  location: {
    check: async () => readLocation(await getForegroundPermissionsAsync()),
    request: async () => readLocation(await requestForegroundPermissionsAsync(), true),
  },
  camera: {
    check: async () => read(await Camera.getCameraPermissionsAsync()),
    request: async () => read(await Camera.requestCameraPermissionsAsync()),
  },
  photos: {
    check: async () => read(await getMediaLibraryPermissionsAsync()),
    request: async () => read(await requestMediaLibraryPermissionsAsync()),
  },
  calendar: {
    check: async () => read(await getCalendarPermissions()),
    request: async () => read(await requestCalendarPermissions()),
  },
  bluetooth: bluetooth(),
  notifications: notifications(),
};

function bluetooth(): Source {
  // Apple's system asks by itself when the first lock is looked for.
  if (Platform.OS !== 'android') return needsNone;
  // Android counts the search for Bluetooth devices as a way to locate the phone, so it needs that permission
  // too.
  const nearby = apiLevel >= 31 ? [BLUETOOTH_SCAN, BLUETOOTH_CONNECT] : [];
  return android([...nearby, ACCESS_FINE_LOCATION]);
}

function notifications(): Source {
  if (Platform.OS === 'android') return apiLevel >= 33 ? android([POST_NOTIFICATIONS]) : needsNone;
  const answer = (ask: () => Promise<boolean>) => async (): Promise<Answer> => {
    // An operator without messages needs no permission for them.
    if (!pushService.isStarted) return alreadyGranted;
    return { granted: await ask(), canAskAgain: await OneSignal.Notifications.canRequestPermission() };
  };
  return {
    check: answer(() => OneSignal.Notifications.getPermissionAsync()),
    request: answer(() => OneSignal.Notifications.requestPermission(false)),
  };
}

const stateOf = ({ granted, canAskAgain }: Answer): PermissionState =>
  granted ? 'granted' : canAskAgain ? 'denied' : 'blocked';

export const checkPermission: CheckPermission = async (permission) =>
  stateOf(await sources[permission].check());

export const requestPermission: RequestPermission = async (permission, reason) => {
  const source = sources[permission];
  const before = await source.check();
  if (before.granted) return 'granted';
  if (before.refused && !before.canAskAgain) return 'blocked';
  if (reason && before.refused && !(await explain(reason))) return 'denied';
  return stateOf(await source.request());
};

const explain = (reason: PermissionReason) =>
  new Promise<boolean>((resolve) => {
    const { title, message, buttonNeutral, buttonNegative, buttonPositive = 'OK' } = reason;
    const later = [buttonNeutral, buttonNegative].filter((text) => text !== undefined);
    showAlert({
      title,
      message,
      buttons: [
        ...later.map((text) => ({ text, style: 'cancel' as const, onPress: () => resolve(false) })),
        { text: buttonPositive, onPress: () => resolve(true) },
      ],
    });
  });
