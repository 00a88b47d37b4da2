import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { Platform } from 'react-native';
import type { GetDeviceInfo } from './types';

export type * from './types';

export const getDeviceInfo: GetDeviceInfo = () => ({
  name: Device.deviceName ?? Device.modelName ?? '',
  model: Device.modelName ?? '',
  os: Platform.OS === 'ios' ? 'ios' : 'android',
  osVersion: Device.osVersion ?? '',
  apiLevel: Device.platformApiLevel,
  appName: Application.applicationName ?? '',
  applicationId: Application.applicationId ?? '',
  binaryVersion: Application.nativeApplicationVersion ?? '',
  buildNumber: Application.nativeBuildVersion ?? '',
});
