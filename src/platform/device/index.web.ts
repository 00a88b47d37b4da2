import Constants from 'expo-constants';
import type { GetDeviceInfo } from './types';

export type * from './types';

export const getDeviceInfo: GetDeviceInfo = () => {
  const build = Constants.expoConfig;
  return {
    name: 'Browser',
    model: 'Browser',
    os: 'web',
    osVersion: '0',
    apiLevel: null,
    appName: build?.name ?? '',
    // Browsers aren't told of the phones' parts of the build.
    applicationId: build?.android?.package ?? build?.extra?.applicationId ?? '',
    binaryVersion: build?.version ?? '',
    buildNumber: '1',
  };
};
