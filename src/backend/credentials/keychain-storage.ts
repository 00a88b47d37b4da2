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

/** The keys that this run has used. */
const used = new Set<string>();
/** What the phone couldn't delete: that needs room on many, and a full one has none. To the app it is gone. */
const undeleted = new Set<string>();

/** The one way to secure storage. Nothing here ever fails towards its caller. */
export const KeychainStorage = {
  async setItem(key: string, value: string) {
    used.add(key);
    // From here on a new text may stand there, which must not be deleted in place of the old one.
    const wasOld = undeleted.delete(key);
    const isKept = await guarded('setItem', key, secureStorage.setItem(key, value).then(done), false);
    if (isKept) undeleted.delete(key);
    else if (wasOld) undeleted.add(key);
    return isKept;
  },
  async getItem(key: string) {
    used.add(key);
    return undeleted.has(key) ? null : guarded('getItem', key, secureStorage.getItem(key), null);
  },
  async removeItem(key: string) {
    const isGone = await guarded('removeItem', key, secureStorage.removeItem(key).then(done), false);
    if (isGone) undeleted.delete(key);
    else undeleted.add(key);
    return isGone;
  },
  async clearAll() {
    const isGone = await guarded('clearAll', null, secureStorage.clear().then(done), false);
    for (const key of used) {
      if (isGone) undeleted.delete(key);
      else undeleted.add(key);
    }
  },
  /** Tries again to delete what the phone couldn't. True when nothing is left. */
  async deleteRest() {
    for (const key of [...undeleted]) {
      try {
        const isThere = await secureStorage.hasItem(key);
        // Somebody may have signed in meanwhile, whose tokens stay.
        if (!undeleted.has(key)) continue;
        if (isThere) await secureStorage.removeItem(key);
        undeleted.delete(key);
      } catch {}
    }
    return undeleted.size === 0;
  },
};
