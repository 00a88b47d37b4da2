export type IsScreenReaderOn = () => Promise<boolean>;
export type SubscribeScreenReader = (report: (on: boolean) => void) => () => void;
/** Read out after what is being read. */
export type Announce = (text: string) => void;
export type IsReducedMotion = () => Promise<boolean>;
