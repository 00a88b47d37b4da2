export type Permission = 'location' | 'camera' | 'photos' | 'bluetooth' | 'notifications' | 'calendar';
/** "denied" may still be asked; "blocked" can only be changed in the device's settings. */
export type PermissionState = 'granted' | 'denied' | 'blocked';

/** Reads the state of a permission and never opens a prompt. */
export type CheckPermission = (permission: Permission) => Promise<PermissionState>;

export interface PermissionReason {
  title: string;
  message: string;
  buttonNeutral?: string;
  buttonNegative?: string;
  buttonPositive?: string;
}
/** Asks the rider where that is still possible. The reason is shown first on devices that provide for it. */
export type RequestPermission = (
  permission: Permission,
  reason?: PermissionReason,
) => Promise<PermissionState>;
