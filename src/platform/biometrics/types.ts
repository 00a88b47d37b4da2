export interface BiometricPrompt {
  message: string;
  cancelLabel?: string;
  /** Text of the button that leads to the device's passcode, which always counts as well. */
  fallbackLabel?: string;
}
/** `code` in capitals: "USER_CANCEL", "NOT_ENROLLED", "LOCKOUT" … */
export type BiometricResult = { success: true } | { success: false; code: string };

/** Whether the device has a sensor. */
export type IsBiometricsAvailable = () => Promise<boolean>;
/** Whether the rider has set the sensor up. */
export type IsBiometricsEnrolled = () => Promise<boolean>;
export type ConfirmWithBiometrics = (prompt: BiometricPrompt) => Promise<BiometricResult>;
