import { useState } from 'react';
import { Network } from '#/backend/network';
import { getBasicTenantInfo } from '#/backend/network/addresses';
import { path } from '#/backend/network/path';
import { clearUserCredentials } from '#/foundation/actions/credentials';
import { ACTIVE_TENANT, ACTIVE_TENANT_IS_PROD } from '#/foundation/constants';
import { refreshTenantTag } from '#/foundation/crash-reports';
import type { TenantEntry } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { reach } from '#/foundation/workflow/reach';
import { showAlert } from '#/platform/alert';
import { restartApp } from '#/platform/app-state';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { isProductionTenantCode } from './codes';

declare module '#/foundation/workflow/reach' {
  interface Reach {
    /**
     * Stops the app's writing to storage. Resolves once nothing is written any more, with the function that
     * resumes it.
     */
    pausePersistence(): Promise<() => void>;
  }
}

/**
 * Deletes all that the app has stored under the last operator: it would open the next one's app with the old
 * rider, or lead back to the old one.
 */
async function forgetEverything() {
  dispatch(clearUserCredentials());
  await secureStorage.clear();
  await storage.clear();
}

/** Moves the app to the operator with this code; false when there is none. */
async function moveTo(code: string) {
  const isProduction = isProductionTenantCode(code);
  const { data } = await Network.customRequest<Partial<TenantEntry> | null>(
    'get',
    getBasicTenantInfo(isProduction, path`?code=${code}`),
  );
  if (!data?.uuid) return false;

  const resumePersistence = await reach('pausePersistence')();
  try {
    await forgetEverything();
    await storage.setItem(ACTIVE_TENANT, data.uuid);
    await storage.setItem(ACTIVE_TENANT_IS_PROD, JSON.stringify(isProduction));
    await refreshTenantTag();
    return true;
  } catch (error) {
    resumePersistence();
    throw error;
  }
}

/** Moves the app to another operator and tells how that goes. */
export function useSwitchTenant() {
  const [isSwitching, setIsSwitching] = useState(false);

  const switchTenant = async (code: string) => {
    if (isSwitching) return;
    setIsSwitching(true);
    if (await moveTo(code).catch(() => false)) {
      showAlert({ title: 'Success', message: 'You have switched to a new tenant' });
      restartApp();
      return;
    }
    setIsSwitching(false);
    showAlert({ title: 'Invalid code', message: 'Please enter a valid code' });
  };

  return { isSwitching, switchTenant };
}
