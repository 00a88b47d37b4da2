import '../browser/covered-screens';
import '../browser/keys';
import '../browser/touch-areas';
import '../browser/layouts';
import { useEffect, useLayoutEffect, useRef } from 'react';
import { callBy, findHeading, focusOn, keepFocus, MODAL } from '../browser/focus';
import { hasPage } from '../browser/page';
import { closeOffBelow } from './below';
import type {
  Announce,
  BesideScreen,
  GoInto,
  IsReducedMotion,
  IsScreenReaderOn,
  SubscribeScreenReader,
  UseFocusOutOfSight,
  UseLyingOver,
  WithoutFingers,
} from './types';

export type * from './types';

/**
 * Browsers don't tell whether a screen reader runs. Answering "on" would keep every short notice on the
 * screen for ever.
 */
export const isScreenReaderOn: IsScreenReaderOn = async () => false;
export const subscribeScreenReader: SubscribeScreenReader = () => () => {};

let region: HTMLElement | undefined;

export const announce: Announce = (text) => {
  if (!hasPage) return;
  if (!region) {
    region = document.createElement('div');
    region.setAttribute('aria-live', 'polite');
    region.style.cssText =
      'position:absolute;top:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap';
    document.body.append(region);
  }
  // Each text gets an element of its own, so that the same text is read again and several wait in turn.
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
      // A pressable view around this one would take the key as well.
      event.stopPropagation();
      operate();
    },
    onClick:
      operations.activate &&
      ((event: MouseEvent) => {
        // As with the keys: the click is for this view alone.
        event.stopPropagation();
        // A click with `detail` 0 comes from a screen reader or a keyboard, not from a finger or a mouse.
        if (event.detail === 0) operations.activate?.();
      }),
  };
  return props as object;
};

export const besideScreen: BesideScreen = (isAway) =>
  ({ inert: isAway, 'aria-hidden': isAway || undefined }) as object;

export const goInto: GoInto = ({ place, title }) => {
  const sheet = place.current as unknown as HTMLElement | null;
  if (!hasPage || !sheet) return;
  const heading = title?.current as unknown as HTMLElement | null | undefined;
  callBy(sheet, heading ?? findHeading(sheet));
  const { activeElement } = document;
  const dialog = activeElement?.closest(MODAL);
  if (sheet.contains(activeElement)) {
    if (heading?.textContent) announce(heading.textContent);
  } else if (!dialog || dialog.contains(sheet)) {
    focusOn(sheet);
    // A sheet that is still sliding in may not take the focus yet.
    keepFocus();
  }
};

const lock = {
  isClosed: (part: Element) => part.hasAttribute('inert'),
  turn: (part: Element, isClosed: boolean) => void part.toggleAttribute('inert', isClosed),
};

export const useLyingOver: UseLyingOver = (place, isModal) => {
  useLayoutEffect(() => {
    if (hasPage && isModal && place.current) return closeOffBelow(place.current as unknown as Element, lock);
  }, [place, isModal]);
  useEffect(() => keepFocus, []);
  return { role: 'dialog' };
};

export { keepFocus as followWithFocus };

/** Milliseconds that a sheet takes to come up. */
const SLIDE = 500;

export const useFocusOutOfSight: UseFocusOutOfSight = (place, pullUp) => {
  const latest = useRef(pullUp);
  useEffect(() => {
    latest.current = pullUp;
  });
  useEffect(() => {
    if (!hasPage) return;
    const look = ({ target }: FocusEvent) => {
      const sheet = place?.current as unknown as Element | null | undefined;
      const part = target as Element;
      // Only a keyboard's focus counts (`:focus-visible`): what a rider has tapped is in sight already.
      if (part === sheet || !sheet?.contains(part) || !part.matches(':focus-visible')) return;
      const { x, y, width, height } = part.getBoundingClientRect();
      if (part.contains(document.elementFromPoint(x + width / 2, y + height / 2))) return;
      latest.current();
      setTimeout(() => part.scrollIntoView({ block: 'center' }), SLIDE);
    };
    document.addEventListener('focusin', look);
    return () => document.removeEventListener('focusin', look);
  }, [place]);
};
