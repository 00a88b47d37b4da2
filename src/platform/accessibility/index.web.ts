import '../browser/covered-screens';
import '../browser/touch-areas';
import { useEffect, useRef } from 'react';
import type { ViewStyle } from 'react-native';
import { hasPage } from '../browser/page';
import type {
  Announce,
  BesideScreen,
  IsReducedMotion,
  IsScreenReaderOn,
  SubscribeScreenReader,
  UseFocusBelowScreen,
  WithoutFingers,
} from './types';

export type * from './types';

/** A browser never tells. "On" would keep every short notice on the screen for ever. */
export const isScreenReaderOn: IsScreenReaderOn = async () => false;
export const subscribeScreenReader: SubscribeScreenReader = () => () => {};

let region: HTMLElement | undefined;

export const announce: Announce = (text) => {
  if (!hasPage) return;
  if (!region) {
    region = document.createElement('div');
    region.setAttribute('aria-live', 'polite');
    region.style.cssText =
      'position:absolute;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap';
    document.body.append(region);
  }
  // A line of its own, so that the same text is read again and several wait in turn.
  const line = document.createElement('p');
  line.textContent = text;
  region.append(line);
  setTimeout(() => line.remove(), 10_000);
};

export const isReducedMotion: IsReducedMotion = async () =>
  hasPage && window.matchMedia('(prefers-reduced-motion: reduce)').matches;

const keys: Record<string, keyof Parameters<WithoutFingers>[0]> = {
  Enter: 'activate',
  ' ': 'activate',
  ArrowRight: 'increment',
  ArrowUp: 'increment',
  ArrowLeft: 'decrement',
  ArrowDown: 'decrement',
};

export const withoutFingers: WithoutFingers = (operations) => {
  const props = {
    tabIndex: 0,
    onKeyDownCapture(event: KeyboardEvent) {
      const operate = operations[keys[event.key] ?? 'activate'];
      if (!operate || !(event.key in keys)) return;
      event.preventDefault();
      // A pressable view would take the key as well.
      event.stopPropagation();
      operate();
    },
    // A click that no finger and no mouse has made.
    onClick: operations.activate && ((event: MouseEvent) => event.detail === 0 && operations.activate?.()),
  };
  return props as object;
};

/** Out of sight only once it has slid away. */
export const besideScreen: BesideScreen = (isAway) => ({
  'aria-hidden': isAway,
  style: {
    visibility: isAway ? 'hidden' : 'visible',
    transitionProperty: 'visibility',
    transitionDuration: '300ms',
  } as ViewStyle,
});

/** The bar, its handle and what holds that in the sheet. */
const STEPS_TO_SHEET = 4;
const EDGE = 24;

export const useFocusBelowScreen: UseFocusBelowScreen = (bar, pullUp) => {
  const latest = useRef(pullUp);
  useEffect(() => {
    latest.current = pullUp;
  });
  useEffect(() => {
    if (!hasPage) return;
    const look = ({ target }: FocusEvent) => {
      let sheet = bar.current as unknown as Element | null | undefined;
      for (let step = 0; step < STEPS_TO_SHEET; step++) sheet = sheet?.parentElement;
      const part = target as Element;
      if (sheet?.contains(part) && part.getBoundingClientRect().top > innerHeight - EDGE) latest.current();
    };
    document.addEventListener('focusin', look);
    return () => document.removeEventListener('focusin', look);
  }, [bar]);
};
