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
    applicationId: build?.android?.package ?? '',
    binaryVersion: build?.version ?? '',
    buildNumber: '1',
  };
};
