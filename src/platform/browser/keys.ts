import { hasPage } from './page';

const CHOICES = ['radio', 'checkbox', 'switch', 'tab'].map((role) => `div[role=${role}]`).join();
/** Links within texts. Those that are a view of their own know the key already. */
const LINKS = 'span[role=link], div[role=link][dir]';

/**
 * Lets the space key press the app's switches, tabs and other choices, and Enter its links within texts; browsers
 * do that only for buttons and addresses.
 */
if (hasPage) {
  document.addEventListener('keydown', (event) => {
    const part = event.target as HTMLElement;
    const pressed = { ' ': CHOICES, Enter: LINKS }[event.key];
    if (!pressed || event.defaultPrevented || !part.matches(pressed)) return;
    // Without this the page would scroll.
    event.preventDefault();
    if (!event.repeat) part.click();
  });
}
