import type { RefObject } from 'react';
import type { View, ViewProps } from 'react-native';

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

/** For what waits beside the screen: neither read out nor reached by a keyboard while it is away. */
export type BesideScreen = (isAway: boolean) => ViewProps;
/** Pulls a sheet up when a keyboard moves on to a part of it that lies below the screen. `bar` is that of its handle. */
export type UseFocusBelowScreen = (bar: RefObject<View | null>, pullUp: () => void) => void;
