import '../browser/covered-screens';
import '../browser/touch-areas';
import { hasPage } from '../browser/page';
import type {
  Announce,
  IsReducedMotion,
  IsScreenReaderOn,
  SubscribeScreenReader,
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
