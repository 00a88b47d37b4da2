import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import { followBrowserButton } from './browser-button';
import type { SubscribeBackButton } from './types';

export type * from './types';

const handlers: (() => boolean)[] = [];
const goBack = () => handlers.toReversed().some((handler) => handler());
handles.goBack = goBack;

if (hasPage) {
  document.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || event.defaultPrevented) return;
    // An open modal takes the key itself, as it does on a phone.
    if (document.querySelector('[aria-modal="true"]')) return;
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
