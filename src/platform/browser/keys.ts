import { hasPage } from './page';

const CHOICES = ['radio', 'checkbox', 'switch', 'tab'].map((role) => `div[role=${role}]`).join();
/** Links within texts. Those that are a view of their own know the key already. */
const LINKS = 'span[role=link], div[role=link][dir]';
const STOPS =
  ':is(a[href], button, input, select, textarea, [tabindex="0"]):not([disabled], [tabindex="-1"])';

/** Makes room at which a keyboard can stop, and so scroll, of texts and lists without any button. */
function stopAtScrolling() {
  for (const part of document.querySelectorAll<HTMLElement>('div:not([tabindex])')) {
    const { scrollWidth, clientWidth, scrollHeight, clientHeight } = part;
    if (scrollWidth <= clientWidth && scrollHeight <= clientHeight) continue;
    if (part.querySelector(STOPS) || part.closest('[aria-hidden=true]')) continue;
    if (/auto|scroll/.test(getComputedStyle(part).overflow)) part.tabIndex = 0;
  }
}

/**
 * Lets the space key press the app's switches, tabs and other choices, and Enter its links within texts; browsers
 * do that only for buttons and addresses.
 */
if (hasPage) {
  document.addEventListener('keydown', (event) => {
    // Not all browsers do so by themselves.
    if (event.key === 'Tab') stopAtScrolling();
    const part = event.target as HTMLElement;
    const pressed = { ' ': CHOICES, Enter: LINKS }[event.key];
    if (!pressed || event.defaultPrevented || !part.matches(pressed)) return;
    // Without this the page would scroll.
    event.preventDefault();
    if (!event.repeat) part.click();
  });
}
