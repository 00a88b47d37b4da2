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
    // The build's entries for phones are missing in a browser; `extra` holds the id there.
    applicationId: build?.android?.package ?? build?.extra?.applicationId ?? '',
    binaryVersion: build?.version ?? '',
    buildNumber: '1',
  };
};
