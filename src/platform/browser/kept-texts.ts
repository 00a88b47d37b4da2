import { hasPage } from './page';

let isLeaving = false;
/** Keeps the rest of this page's run from writing: another tab may have written something newer. */
export const stopKeeping = () => {
  isLeaving = true;
};

/** Texts of one kind, told apart from everything else on the same origin by their prefix. */
export function keptTexts(area: 'localStorage' | 'sessionStorage', prefix: string) {
  const store = openStore(area);
  return {
    getItem: async (key: string) => store.getItem(prefix + key),
    async setItem(key: string, value: string) {
      if (!isLeaving) store.setItem(prefix + key, value);
    },
    async removeItem(key: string) {
      if (!isLeaving) store.removeItem(prefix + key);
    },
    clear: async () => {
      for (const key of store.keys()) if (key.startsWith(prefix)) store.removeItem(key);
    },
    followOthers(key: string, report: (text: string | null) => void) {
      if (!hasPage) return;
      window.addEventListener('storage', (event) => {
        if (event.key === prefix + key) report(event.newValue);
      });
      // "Back" shows a page as it was left. It has heard nothing of what others have written meanwhile.
      window.addEventListener('pageshow', ({ persisted }) => {
        if (persisted) report(store.getItem(prefix + key));
      });
    },
  };
}

interface TextStore {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
  keys(): string[];
}

function openStore(area: 'localStorage' | 'sessionStorage'): TextStore {
  try {
    // A browser that blocks site data throws as soon as the store is touched.
    const store = hasPage ? window[area] : undefined;
    if (store) {
      store.getItem('');
      return {
        getItem: (key) => store.getItem(key),
        setItem: (key, value) => store.setItem(key, value),
        removeItem: (key) => store.removeItem(key),
        keys: () => Object.keys(store),
      };
    }
  } catch {}
  const memory = new Map<string, string>();
  return {
    getItem: (key) => memory.get(key) ?? null,
    setItem: (key, value) => void memory.set(key, value),
    removeItem: (key) => void memory.delete(key),
    keys: () => [...memory.keys()],
  };
}
