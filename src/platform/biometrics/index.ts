import * as LocalAuthentication from 'expo-local-authentication';
import type { ConfirmWithBiometrics, IsBiometricsAvailable, IsBiometricsEnrolled } from './types';

export type * from './types';

export const isBiometricsAvailable: IsBiometricsAvailable = () => LocalAuthentication.hasHardwareAsync();
export const isBiometricsEnrolled: IsBiometricsEnrolled = () => LocalAuthentication.isEnrolledAsync();

export const confirmWithBiometrics: ConfirmWithBiometrics = async ({
  message,
  cancelLabel,
  fallbackLabel,
}) => {
  const result = await LocalAuthentication.authenticateAsync({
    promptMessage: message,
    cancelLabel,
    fallbackLabel,
    disableDeviceFallback: false,
  });
  return result.success ? { success: true } : { success: false, code: result.error.toUpperCase() };
};
