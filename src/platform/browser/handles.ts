import type { Map as MapEngine } from 'maplibre-gl';
import type { EventProperties, Variant } from '../analytics/types';
import type { CalendarEvent } from '../calendar/types';
import type { CrashScope } from '../crash-reports/types';
import type { DevicePosition } from '../location/types';
import type { BoltPlace } from '../locks/virtual/bolt';
import type { Permission, PermissionState } from '../permissions/types';
import type { PushClick } from '../push/types';
import type { ShareRequest } from '../share/types';

/** "away" is out of reach, "breaks off" obeys and is gone before it has said so. */
export type LockTrouble = 'away' | 'slow' | 'jammed' | 'silent' | 'breaks off';

/**
 * What a journey, a unit test or the browser's console may read and set, as `window.riderApp`. A page that
 * needs something before the app starts sets the object itself, with only the members that it cares for.
 */
interface RiderApp {
  /** Answers to the app's requests for permission, in place of the browser's own. */
  permissions: Partial<Record<Permission, PermissionState>>;
  /** Where the rider stands; "none" while the device finds no position. Unset: the browser's own position. */
  position?: DevicePosition | 'none';
  /** Every address that left the app, newest last. */
  openedLinks: string[];
  /** Hands the running app a link, as the system would. */
  followLink(url: string): void;
  /** Hands the running app a link as the attribution service would. */
  followAttributedLink(value: string): void;
  /** Events by destination: "product", "messaging", "attribution". Those in brackets are no events. */
  analytics: { destination: string; event: string; properties?: EventProperties }[];
  /** Variants by flag that the next fetch brings. */
  experiments: Record<string, Variant>;
  crashReports: ({ error: unknown } & CrashScope)[];
  /** Everything that the rider shared. */
  shared: ShareRequest[];
  calendarEvents: CalendarEvent[];
  /** The device's sensor for face or fingerprint. */
  biometrics: 'enrolled' | 'not-enrolled' | 'none';
  /** The account that a sign-in provider offers first, and in unit tests takes. */
  socialAccount: string;
  /** What the rider does with a payment sheet in unit tests, or what becomes of it: "lost" takes the card and says no word. */
  paymentSheet: 'pay' | 'bank' | 'fail' | 'lost' | 'cancel';
  /** How the locks stand that the app has spoken to, by name. */
  locks: Record<string, BoltPlace>;
  /** What all locks around the rider suffer from. */
  lockTrouble: LockTrouble | null;
  /** Holds a QR code before the open camera. */
  showCode(text: string): void;
  /** The engine of the map on the page. */
  map?: MapEngine;
  /** The system's "back"; false when nobody used it. */
  goBack(): boolean;
  push: {
    click(click: PushClick): void;
    /** Plays a message that arrives; true when the app showed it. */
    receive(message: { title?: string; body?: string }): boolean;
    allow(allowed: boolean): void;
  };
}

declare global {
  var riderApp: Partial<RiderApp> | undefined;
}

const nothing = () => {};

export const handles: RiderApp = {
  permissions: {},
  openedLinks: [],
  followLink: nothing,
  followAttributedLink: nothing,
  analytics: [],
  experiments: {},
  crashReports: [],
  shared: [],
  calendarEvents: [],
  biometrics: 'enrolled',
  socialAccount: 'new.rider@example.com',
  paymentSheet: 'pay',
  locks: {},
  lockTrouble: null,
  showCode: nothing,
  goBack: () => false,
  push: { click: nothing, receive: () => false, allow: nothing },
  ...globalThis.riderApp,
};
globalThis.riderApp = handles;
