export type IsScreenReaderOn = () => Promise<boolean>;
export type SubscribeScreenReader = (report: (on: boolean) => void) => () => void;
export type Announce = (text: string) => void;
export type IsReducedMotion = () => Promise<boolean>;
