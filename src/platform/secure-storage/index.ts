import * as SecureStore from 'expo-secure-store';
import { splitStorage } from './split';
import type { SecureStorage } from './types';

export type * from './types';

// Entries can be read while the phone is locked, so that a ride goes on in the background, and are never
// copied to another phone.
const options = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

export const secureStorage: SecureStorage = splitStorage({
  get: (key) => SecureStore.getItemAsync(key, options),
  set: (key, value) => SecureStore.setItemAsync(key, value, options),
  remove: (key) => SecureStore.deleteItemAsync(key, options),
});
