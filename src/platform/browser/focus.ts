import { hasPage } from './page';

export const MODAL = '[aria-modal="true"]';
/** A closed menu stays in the page, and some browsers leave the focus in it. */
const CLOSED_MENU = '[role=navigation][inert]';

/** Where the focus has been, the latest first. */
let visited: HTMLElement[] = [];
const REMEMBERED = 30;

if (hasPage) {
  // A button that is busy can't hold the focus.
  const busy = new MutationObserver(([{ target }]) => {
    if (document.activeElement === document.body) (target as HTMLElement).focus({ preventScroll: true });
  });
  // Dialogs stand beside the app, and some go together with the button that has opened them.
  new MutationObserver(keepFocus).observe(document.body, { childList: true });
  // A busy phone takes its time to bring back what a sheet has covered.
  new MutationObserver(keepFocus).observe(document.body, { subtree: true, attributeFilter: ['inert'] });
  document.addEventListener('focusin', ({ target }) => {
    busy.disconnect();
    busy.observe(target as Node, { attributeFilter: ['disabled'] });
    const dialog = (target as Element).closest(MODAL);
    if (dialog) callBy(dialog, findHeading(dialog));
    const before = visited.filter((part) => part !== target && part.isConnected);
    visited = [target as HTMLElement, ...before].slice(0, REMEMBERED);
  });
}

const isInPage = (part: Element) => part.getClientRects().length > 0;
const canBeReached = (part: Element) =>
  isInPage(part) && getComputedStyle(part).visibility === 'visible' && !part.closest('[inert]');

export const findHeading = (place: ParentNode) =>
  [...place.querySelectorAll<HTMLElement>('h1, h2, [role=heading]')].find(canBeReached);

let names = 0;

/** Names a place by its heading, or else one that has no name yet by its first text. */
export function callBy(place: Element, heading: HTMLElement | undefined) {
  const texts = place.getAttribute('aria-label') ? [] : place.querySelectorAll<HTMLElement>('[dir=auto]');
  const title = heading?.textContent
    ? heading
    : [...texts].find((part) => part.textContent && canBeReached(part));
  if (!title) return;
  title.id ||= `name-${++names}`;
  place.setAttribute('aria-labelledby', title.id);
  // The name outlives a title that goes while the place stays.
  place.setAttribute('aria-label', title.textContent);
}

/**
 * Focuses a part of the page, also one that is no control: that is only read out, and the next control comes
 * after it.
 */
export function focusOn(part: HTMLElement) {
  if (part.tabIndex < 0 && !part.hasAttribute('tabindex')) {
    part.tabIndex = -1;
    part.style.outline = 'none';
  }
  part.focus({ preventScroll: true });
}

/** Milliseconds that a screen may take to go. What lay below it may take half of that to come back. */
const PATIENCE = 1000;
const PACE = 100;
let end = 0;

function findWay() {
  const front = [...document.querySelectorAll(MODAL)].at(-1) ?? document;
  const last = visited.find((part) => isInPage(part) && !part.closest(CLOSED_MENU) && front.contains(part));
  if (last && !canBeReached(last) && Date.now() < end - PATIENCE / 2) return;
  // A field doesn't get the focus back: it would open the keyboard.
  return last && canBeReached(last) && !last.matches('input, textarea') ? last : findHeading(front);
}

function look() {
  // What a dialog shows may come after the focus.
  for (const dialog of document.querySelectorAll('[role=dialog]:not([aria-label])'))
    callBy(dialog, findHeading(dialog));
  const { activeElement } = document;
  const isLost = !activeElement || activeElement === document.body || !isInPage(activeElement);
  if (isLost || activeElement.closest(CLOSED_MENU)) {
    const next = findWay();
    if (next) focusOn(next);
  }
  if (Date.now() < end) setTimeout(look, PACE);
}

/**
 * Puts the focus back where it was before when its holder has gone with a screen or sheet, else on the
 * heading of what has come.
 */
export function keepFocus() {
  if (!hasPage) return;
  const isLooking = Date.now() < end;
  end = Date.now() + PATIENCE;
  if (!isLooking) setTimeout(look, PACE);
}
