import { AccessibilityInfo } from 'react-native';
import type { Announce, IsReducedMotion, IsScreenReaderOn, SubscribeScreenReader } from './types';

export type * from './types';

export const isScreenReaderOn: IsScreenReaderOn = () => AccessibilityInfo.isScreenReaderEnabled();

export const subscribeScreenReader: SubscribeScreenReader = (report) => {
  const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', report);
  return () => subscription.remove();
};

export const announce: Announce = (text) =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });

export const isReducedMotion: IsReducedMotion = () => AccessibilityInfo.isReduceMotionEnabled();
