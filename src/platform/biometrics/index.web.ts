import { openDialog } from '../browser/dialog';
import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type {
  BiometricResult,
  ConfirmWithBiometrics,
  IsBiometricsAvailable,
  IsBiometricsEnrolled,
} from './types';

export type * from './types';

export const isBiometricsAvailable: IsBiometricsAvailable = async () => handles.biometrics !== 'none';
export const isBiometricsEnrolled: IsBiometricsEnrolled = async () => handles.biometrics === 'enrolled';

/**
 * A dialog stands in for the sensor: whoever sits before the screen says whether the face or finger is right.
 */
export const confirmWithBiometrics: ConfirmWithBiometrics = ({ message, cancelLabel = 'Cancel' }) =>
  new Promise((resolve) => {
    const answer = (result: BiometricResult) => () => resolve(result);
    if (!hasPage) return resolve({ success: true });
    openDialog({
      role: 'dialog',
      title: message,
      message: 'In place of the sensor for face or fingerprint.',
      buttons: [
        { text: cancelLabel, style: 'cancel', press: answer({ success: false, code: 'USER_CANCEL' }) },
        { text: 'Someone else', press: answer({ success: false, code: 'AUTHENTICATION_FAILED' }) },
        { text: 'It is me', press: answer({ success: true }) },
      ],
    });
  });
