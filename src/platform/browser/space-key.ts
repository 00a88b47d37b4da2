import { hasPage } from './page';

const CHOICES = ['radio', 'checkbox', 'switch', 'tab'].map((role) => `div[role=${role}]`).join();

/** By the space key, browsers press their own choices, and the app's controls only buttons. */
if (hasPage) {
  document.addEventListener('keydown', (event) => {
    const part = event.target as HTMLElement;
    if (event.key !== ' ' || event.defaultPrevented || !part.matches(CHOICES)) return;
    // Else the page would scroll.
    event.preventDefault();
    if (!event.repeat) part.click();
  });
}
