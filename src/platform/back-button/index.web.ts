import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import { followBrowserButton } from './browser-button';
import type { SubscribeBackButton } from './types';

export type * from './types';

const handlers: (() => boolean)[] = [];
const openModal = () => (hasPage ? [...document.querySelectorAll('[aria-modal="true"]')].at(-1) : undefined);

/** An open modal takes the press, as it does on a phone: it knows the key. */
function goBack() {
  const modal = openModal();
  if (!modal) return handlers.toReversed().some((handler) => handler());
  const key = { key: 'Escape', bubbles: true, cancelable: true };
  modal.dispatchEvent(new KeyboardEvent('keydown', key));
  document.dispatchEvent(new KeyboardEvent('keyup', key));
  return true;
}
handles.goBack = goBack;

if (hasPage) {
  document.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || event.defaultPrevented) return;
    if (openModal()) return;
    if (goBack()) event.preventDefault();
  });
  followBrowserButton(goBack);
}

export const subscribeBackButton: SubscribeBackButton = (handler) => {
  // Each subscription gets a function of its own, so that the same handler may be subscribed twice.
  const entry = () => handler();
  handlers.push(entry);
  return () => {
    const index = handlers.indexOf(entry);
    if (index >= 0) handlers.splice(index, 1);
  };
};
