/** The link that opened the app, if one did. */
export type GetInitialLink = () => Promise<string | null>;
export type SubscribeLinks = (follow: (url: string) => void) => () => void;
export type CanOpenLink = (url: string) => Promise<boolean>;
/** Rejects when nothing on the device opens it. Also for "tel:", "mailto:", store pages and navigation apps. */
export type OpenLink = (url: string) => Promise<void>;
export type OpenAppSettings = () => Promise<void>;
