import { all, call, put, take } from 'typed-redux-saga';
import { KeychainStorage } from '#/backend/credentials';
import { clearUserCredentials, setUserCredentials } from '#/foundation/actions/credentials';
import { ACTIVE_TENANT } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { storage } from '#/platform/storage';

/**
 * Deletes tokens without an operator that they belong to, as after the phone's storage was emptied: they must
 * never go to the operator that comes next.
 */
export function* tenantGuard$() {
  try {
    const { tenant, loaded } = yield* all({
      tenant: call(storage.getItem, ACTIVE_TENANT),
      loaded: take(setUserCredentials),
    });
    if (tenant || !loaded.payload.accessToken) return;
    yield* put(clearUserCredentials());
    yield* call(KeychainStorage.clearAll);
  } catch (error) {
    captureException(error, 'tenant guard', { title: 'TenantGuardError', fingerprint: ['tenant-guard'] });
  }
}
