import { hasPage } from './page';

const CHOICES = ['radio', 'checkbox', 'switch', 'tab'].map((role) => `div[role=${role}]`).join();

/**
 * Lets the space key press the app's switches, tabs and other choices; browsers do that only for its buttons.
 */
if (hasPage) {
  document.addEventListener('keydown', (event) => {
    const part = event.target as HTMLElement;
    if (event.key !== ' ' || event.defaultPrevented || !part.matches(CHOICES)) return;
    // Without this the page would scroll.
    event.preventDefault();
    if (!event.repeat) part.click();
  });
}
