import type { DevicePosition } from '../location/types';
import type { Permission, PermissionState } from '../permissions/types';

/**
 * What a journey, a unit test or the browser's console may read and set, as `window.riderApp`. A page that
 * needs something before the app starts sets the object itself, with only the members that it cares for.
 */
export interface RiderApp {
  /** Answers in place of the browser's own. */
  permissions: Partial<Record<Permission, PermissionState>>;
  /** Where the rider stands; "none" while the device finds no position. Unset: the browser's own position. */
  position?: DevicePosition | 'none';
  /** Every address that left the app, newest last. */
  openedLinks: string[];
  /** Hands the running app a link, as the system would. */
  followLink(url: string): void;
}

declare global {
  var riderApp: RiderApp | undefined;
}

export const handles: RiderApp = Object.assign(
  {
    permissions: {},
    openedLinks: [],
    followLink: () => {},
  } satisfies RiderApp,
  globalThis.riderApp,
);
globalThis.riderApp = handles;
