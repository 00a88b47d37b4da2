/**
 * The link that opened the app, if one did: a whole address, or in a browser what follows the app's own
 * address ("bookings?code=1").
 */
export type GetInitialLink = () => Promise<string | null>;
export type SubscribeLinks = (follow: (url: string) => void) => () => void;
export type CanOpenLink = (url: string) => Promise<boolean>;
/**
 * Opens an address; rejects when nothing on the device opens it. Also takes "tel:", "mailto:", store pages
 * and navigation apps: "google.navigation:", "geo:" and "market:" lead to what the device has in their place.
 * `leadsBack`: the page is one of a bank or provider and ends with a link into the app.
 */
export type OpenLink = (url: string, options?: { leadsBack?: boolean }) => Promise<void>;
/** Opens this app's page in the system's settings. */
export type OpenAppSettings = () => Promise<void>;
/** Opens the first page of the system's settings, or the nearest that an app may open. */
export type OpenDeviceSettings = () => Promise<void>;
/** An app that leads a rider on foot. `canOpenLink` says by `test` whether the device has it. */
export interface NavigationApp {
  name: string;
  test: string;
  directions(latitude: number, longitude: number): string;
}
/** The navigation apps that this kind of device can have. */
export type ListNavigationApps = () => NavigationApp[];
