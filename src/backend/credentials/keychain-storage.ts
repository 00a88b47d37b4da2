import { captureException } from '#/foundation/crash-reports';
import { secureStorage } from '#/platform/secure-storage';

/** Where each part of the credentials lies in secure storage. */
export const AUTH_CONFIG = {
  token: 'TOKEN',
  refreshToken: 'REFRESHTOKEN',
  expires: 'EXPIRES',
  expiresRefresh: 'EXPIRESREFRESH',
} as const;

/** Reports a failure of secure storage by the name of its key, never with a value. */
async function guarded<Result>(
  operation: string,
  key: string | null,
  work: Promise<Result>,
  otherwise: Result,
) {
  try {
    return await work;
  } catch (error) {
    captureException(error, `[KeychainStorage.${operation}] failed${key ? ` for the key ${key}` : ''}`, {
      title: 'KeychainError',
      fingerprint: ['keychain-error', operation],
      ...(key && { tags: { keychainKey: key } }),
    });
    return otherwise;
  }
}

const done = () => true;

/** The one way to secure storage. Nothing here ever fails towards its caller. */
export const KeychainStorage = {
  setItem: (key: string, value: string) =>
    guarded('setItem', key, secureStorage.setItem(key, value).then(done), false),
  getItem: (key: string) => guarded('getItem', key, secureStorage.getItem(key), null),
  removeItem: (key: string) => guarded('removeItem', key, secureStorage.removeItem(key).then(done), false),
  clearAll: () => guarded('clearAll', null, secureStorage.clear(), undefined),
};
