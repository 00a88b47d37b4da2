import { AccessibilityInfo } from 'react-native';
import type {
  Announce,
  BesideScreen,
  FollowWithFocus,
  GoInto,
  IsReducedMotion,
  IsScreenReaderOn,
  SubscribeScreenReader,
  UseFocusOutOfSight,
  UseLyingOver,
  WithoutFingers,
} from './types';

export type * from './types';

export const isScreenReaderOn: IsScreenReaderOn = () => AccessibilityInfo.isScreenReaderEnabled();

export const subscribeScreenReader: SubscribeScreenReader = (report) => {
  const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', report);
  return () => subscription.remove();
};

export const announce: Announce = (text) =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });

export const isReducedMotion: IsReducedMotion = () => AccessibilityInfo.isReduceMotionEnabled();

export const withoutFingers: WithoutFingers = (operations) => ({
  accessibilityActions: Object.keys(operations).map((name) => ({ name })),
  onAccessibilityAction: ({ nativeEvent: { actionName } }) =>
    operations[actionName as keyof typeof operations]?.(),
  onAccessibilityTap: operations.activate,
});

export const besideScreen: BesideScreen = (isAway) => ({ 'aria-hidden': isAway });

/** A sheet takes this many milliseconds to slide in; until then a screen reader doesn't find it. */
const SLIDE = 500;

export const goInto: GoInto = ({ title }) =>
  void setTimeout(
    () => title?.current && AccessibilityInfo.sendAccessibilityEvent(title.current, 'focus'),
    SLIDE,
  );

export const useLyingOver: UseLyingOver = (_, isModal) => ({ accessibilityViewIsModal: isModal });

export const followWithFocus: FollowWithFocus = () => {};

/** Phones need nothing here: their screen readers find a sheet's handle first, and pull it up by that. */
export const useFocusOutOfSight: UseFocusOutOfSight = () => {};
