import type { RefObject } from 'react';
import type { Text, View, ViewProps } from 'react-native';

export type IsScreenReaderOn = () => Promise<boolean>;
export type SubscribeScreenReader = (report: (on: boolean) => void) => () => void;
/** Has a screen reader say the text, after what it is reading already. */
export type Announce = (text: string) => void;
export type IsReducedMotion = () => Promise<boolean>;

interface Operations {
  activate?(): void;
  increment?(): void;
  decrement?(): void;
}
/** Properties that make a view do for screen readers and keyboards what it does when fingers tap or drag it. */
export type WithoutFingers = (operations: Operations) => ViewProps;

/** Properties for a view that waits beside the screen: while away, it is neither read out nor reached by a keyboard. */
export type BesideScreen = (isAway: boolean) => ViewProps;
export interface Opened {
  place: RefObject<View | Text | null>;
  /** The text that names what has opened, where there is one. */
  title?: RefObject<Text | null>;
}
/** Takes the focus of screen readers and keyboards into something that has opened, and so tells its name. */
export type GoInto = (opened: Opened) => void;
/**
 * Properties for a view that lies over the rest of a screen until it is closed. `isModal` says whether the rest
 * can't be used meanwhile. Afterwards the focus is back where it was before.
 */
export type UseLyingOver = (place: RefObject<View | null>, isModal: boolean) => ViewProps;
/**
 * Moves the focus after a change of screens. Phones do this by themselves; in browsers, the focus goes back
 * to where it was on that screen, or to the heading of a new one.
 */
export type FollowWithFocus = () => void;
/** Pulls a sheet up when a keyboard moves on to a part of it that lies below the screen or behind its footer. */
export type UseFocusOutOfSight = (place: RefObject<View | null> | undefined, pullUp: () => void) => void;
