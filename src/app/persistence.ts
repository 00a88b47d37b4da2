import { combineReducers, type Store } from '@reduxjs/toolkit';
import {
  createTransform,
  type PersistConfig,
  type Persistor,
  persistReducer,
  persistStore,
} from 'redux-persist';
import { STORED_STATE } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
import { connectReach } from '#/foundation/workflow/reach';
import { storage } from '#/platform/storage';
import { joinOpen, keepOpen } from './open-record';
import { slices } from './slices';

/** Reads what was stored, and from then on writes what changes. */
export function startPersistence(store: Store) {
  const persistor = persistStore(store);
  writeInTime(store, persistor);
  let stopOpen = keepOpen(store);
  connectReach({
    async pausePersistence() {
      persistor.pause();
      await Promise.all([persistor.flush(), stopOpen()]);
      return () => {
        persistor.persist();
        stopOpen = keepOpen(store);
      };
    },
  });
  return persistor;
}

/** Milliseconds until a change is written at the latest. */
const LONGEST_WAIT = 2000;

/**
 * Writes changes after a while at the latest. By itself redux-persist waits until nothing more changes.
 * During a start on a slow line that takes many seconds, and an app that ends before would not know its rider
 * the next time.
 */
function writeInTime(store: Store<RootState>, persistor: Persistor) {
  let isDue = false;
  let written = store.getState();
  const write = () => {
    written = store.getState();
    persistor.flush();
  };
  store.subscribe(() => {
    const state = store.getState();
    // An app that ends as a ride's summary opens would open it again, or never.
    if (state.map.untoldRides !== written.map.untoldRides) write();
    if (isDue || kept.every((slice) => state[slice] === written[slice])) return;
    isDue = true;
    setTimeout(() => {
      isDue = false;
      write();
    }, LONGEST_WAIT);
  });
}

/**
 * redux-persist reads the one record "root" and hands it to the reducers in one action. That is all that is
 * asked of it: `auth` and `map` rebuild themselves from what was stored, and so does what is open, which joins them on
 * the way. It has had no release for years, and needs none for this.
 */
export const createRootReducer = () => persistReducer<RootState>(config, combineReducers(slices));

const kept = ['auth', 'map'] as const satisfies (keyof RootState)[];

const config: PersistConfig<RootState> = {
  key: STORED_STATE,
  keyPrefix: '',
  storage: {
    getItem: async (key: string) => joinOpen(await storage.getItem(key)),
    setItem: (key: string, text: string) => storage.setItem(key, text),
    removeItem: (key: string) => storage.removeItem(key),
  },
  whitelist: [...kept],
  stateReconciler: false,
  // Milliseconds between two steps of writing: the map changes often and weighs a lot.
  throttle: 500,
  transforms: [leaveOut('auth', 'tutorials'), leaveOut('map', 'getAllVehicles')],
};

/**
 * Leaves out a member that comes fresh with each start: some phones can't read back a record of several
 * megabytes.
 */
function leaveOut<Slice extends 'auth' | 'map'>(slice: Slice, member: keyof RootState[Slice]) {
  return createTransform(
    (state: RootState[Slice]) => ({ ...state, [member]: undefined }),
    (stored) => stored,
    { whitelist: [slice] },
  );
}
