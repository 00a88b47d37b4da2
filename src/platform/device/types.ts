export interface DeviceInfo {
  /** The name that the owner gave the device, or its model. */
  name: string;
  model: string;
  os: 'android' | 'ios' | 'web';
  osVersion: string;
  apiLevel: number | null;
  appName: string;
  applicationId: string;
  /** Version of the installed program. */
  binaryVersion: string;
  buildNumber: string;
}
export type GetDeviceInfo = () => DeviceInfo;
