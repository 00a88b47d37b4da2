import { useSyncExternalStore } from 'react';
import { hasPage } from '../browser/page';
import type { Appearance, SetAppearance, UseAppearance } from './types';

export type * from './types';

const prefersDark = hasPage ? window.matchMedia('(prefers-color-scheme: dark)') : null;
const listeners = new Set<() => void>();
let chosen: Appearance | undefined;

const tellAll = () => {
  for (const listener of listeners) listener();
};
prefersDark?.addEventListener('change', tellAll);

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => listeners.delete(listener);
};
const read = () => chosen ?? (prefersDark && (prefersDark.matches ? 'dark' : 'light'));

export const useAppearance: UseAppearance = () => useSyncExternalStore(subscribe, read);

export const setAppearance: SetAppearance = (appearance) => {
  chosen = appearance;
  tellAll();
};
