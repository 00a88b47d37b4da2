import { combineReducers, type Store } from '@reduxjs/toolkit';
import { createTransform, type PersistConfig, persistReducer, persistStore } from 'redux-persist';
import { connectReach } from '#/foundation/reach';
import type { RootState } from '#/foundation/store';
import { storage } from '#/platform/storage';
import { slices } from './slices';

/** Reads what was stored, and from then on writes what changes. */
export function startPersistence(store: Store) {
  const persistor = persistStore(store);
  connectReach({
    async pausePersistence() {
      persistor.pause();
      await persistor.flush();
      return () => persistor.persist();
    },
  });
  return persistor;
}

/**
 * redux-persist reads the one record "root" and hands it to the reducers in one action. That is all that is
 * asked of it: `auth`, `map` and `openPurchases` rebuild themselves from what was stored. It has had no release for years,
 * and needs none for this.
 */
export const createRootReducer = () => persistReducer<RootState>(config, combineReducers(slices));

const config: PersistConfig<RootState> = {
  key: 'root',
  storage,
  whitelist: ['auth', 'map', 'openPurchases'] satisfies (keyof RootState)[],
  stateReconciler: false,
  // Milliseconds between two steps of writing: the map changes often and weighs a lot.
  throttle: 500,
  transforms: [leaveOut('auth', 'tutorials'), leaveOut('map', 'getAllVehicles')],
};

/** Members that come fresh with each start. Some phones can't read back a record of several megabytes. */
function leaveOut<Slice extends 'auth' | 'map'>(slice: Slice, member: keyof RootState[Slice]) {
  return createTransform(
    (state: RootState[Slice]) => ({ ...state, [member]: undefined }),
    (stored) => stored,
    { whitelist: [slice] },
  );
}
