import type { ViewProps } from 'react-native';

export type IsScreenReaderOn = () => Promise<boolean>;
export type SubscribeScreenReader = (report: (on: boolean) => void) => () => void;
/** Read out after what is being read. */
export type Announce = (text: string) => void;
export type IsReducedMotion = () => Promise<boolean>;

interface Operations {
  activate?(): void;
  increment?(): void;
  decrement?(): void;
}
/** What a view that fingers tap or drag does for a screen reader or a keyboard. */
export type WithoutFingers = (operations: Operations) => ViewProps;
