import type { Store } from '@reduxjs/toolkit';
import { credentialsLoaded } from '#/backend/credentials';
import { STORED_OPEN } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
import { deepEqual } from '#/foundation/values';
import { storage } from '#/platform/storage';

// Payments and changes of which nobody knows whether they have worked outlive the app, or the rider would pay again.
// The tabs of a browser share what is stored. So they lie in a record of their own, to which each tab brings only what
// has changed with it: one that knows nothing of another's payment would make it forgotten.

const open = ['openPurchases', 'openChanges'] as const;
type Entries = Record<string, unknown>;
type Open = Partial<Record<(typeof open)[number], Entries>>;

/** The record; null where there is none that can be read. */
async function read(): Promise<Open | null> {
  try {
    return JSON.parse((await storage.getItem(STORED_OPEN)) ?? 'null');
  } catch {
    return null;
  }
}

/** What is open, joined to the rest of what was stored. An older version of the app has kept it there. */
export async function joinOpen(root: string | null) {
  const record = await read();
  if (!record) return root;
  const texts = open.map((slice) => [slice, JSON.stringify(record[slice] ?? {})]);
  const joined = JSON.stringify(Object.fromEntries(texts));
  // The rest weighs a lot, and is read only once.
  return root?.endsWith('}') ? `${root.slice(0, -1)},${joined.slice(1)}` : joined;
}

/** Brings the entries that have changed in this tab to those that are stored. */
function bring(stored: Entries = {}, before: Entries = {}, now: Entries = {}) {
  const brought = { ...stored };
  for (const name of Object.keys({ ...before, ...now })) {
    if (deepEqual(before[name], now[name])) continue;
    if (now[name]) brought[name] = now[name];
    else delete brought[name];
  }
  return brought;
}

/**
 * Writes what is open as soon as it changes: an app that ends while it pays would do the same again. The returned
 * function ends that, once all is written.
 */
export function keepOpen(store: Store<RootState>) {
  let seen = store.getState();
  let written = seen;
  let writing = Promise.resolve();

  async function write() {
    const state = store.getState();
    await credentialsLoaded();
    const stored = await read();
    // Who has signed out is forgotten, whatever other tabs have stored.
    const others = store.getState().credentials.refreshToken ? stored : null;
    const record = open.map((slice) => [slice, bring(others?.[slice], written[slice], state[slice])]);
    await storage.setItem(STORED_OPEN, JSON.stringify(Object.fromEntries(record)));
    written = state;
  }
  const stop = store.subscribe(() => {
    const state = store.getState();
    if (open.every((slice) => state[slice] === seen[slice])) return;
    seen = state;
    // What a full phone had no space for is written with the next change.
    writing = writing.then(write).catch(() => {});
  });
  return () => {
    stop();
    return writing;
  };
}
