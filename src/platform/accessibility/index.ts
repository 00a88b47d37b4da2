import { useLayoutEffect } from 'react';
import { AccessibilityInfo, type View } from 'react-native';
import { closeOffBelow } from './below';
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

/** Marks what waits beside the screen: of its properties, an element tells only its id. */
const AWAY = 'beside-screen';

export const besideScreen: BesideScreen = (isAway) => ({
  'aria-hidden': isAway,
  id: isAway ? AWAY : undefined,
});

/** A sheet takes this many milliseconds to slide in; until then a screen reader doesn't find it. */
const SLIDE = 500;

export const goInto: GoInto = ({ title }) =>
  void setTimeout(
    () => title?.current && AccessibilityInfo.sendAccessibilityEvent(title.current, 'focus'),
    SLIDE,
  );

const closed = new WeakSet<Element>();

/** Android reads out what lies below, unless each part of it is closed off. */
const lock = {
  isClosed: (part: Element) => closed.has(part) || part.id === AWAY,
  turn(part: Element, isClosed: boolean) {
    if (isClosed) closed.add(part);
    else closed.delete(part);
    const isHidden = isClosed || part.id === AWAY;
    (part as unknown as View).setNativeProps({
      importantForAccessibility: isHidden ? 'no-hide-descendants' : 'auto',
    });
  },
};

export const useLyingOver: UseLyingOver = (place, isModal) => {
  useLayoutEffect(() => {
    if (isModal && place.current) return closeOffBelow(place.current as unknown as Element, lock);
  }, [place, isModal]);
  return { accessibilityViewIsModal: isModal };
};

export const followWithFocus: FollowWithFocus = () => {};

/** Phones need nothing here: their screen readers find a sheet's handle first, and pull it up by that. */
export const useFocusOutOfSight: UseFocusOutOfSight = () => {};
