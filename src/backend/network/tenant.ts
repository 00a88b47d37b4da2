import { setTenantFeatures } from '#/foundation/actions/auth';
import { ACTIVE_TENANT, ACTIVE_TENANT_IS_PROD, TENANT_BASIC_INFO } from '#/foundation/constants';
import { captureException, refreshTenantTag } from '#/foundation/crash-reports';
import { profileConfig } from '#/foundation/env';
import { isFailure } from '#/foundation/failure';
import type { TenantEntry, TenantFeature, TenantInfo } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { storage } from '#/platform/storage';
import { getBasicTenantInfo } from './addresses';
import { exchange, SHARED_REQUEST_TIMEOUT } from './exchange';
import { nameProgram } from './identification';
import { path } from './path';

let active: TenantInfo | null = null;
let starting: Promise<TenantInfo | null> | null = null;

/**
 * The operator that the app serves, and where its services stand. Asked before every request; the
 * directory is asked once for each start of the app, or again while nobody knows the operator.
 */
export async function getTenantInfo(): Promise<TenantInfo | null> {
  if (!active) {
    starting ??= bootstrapTenantInfo().finally(() => {
      starting = null;
    });
    active = await starting;
  }
  publishFeatures(active?.data.features);
  return active;
}

/** Milliseconds for each of the three questions when the app knows an older answer. */
const PATIENCE = 10_000;

async function bootstrapTenantInfo(): Promise<TenantInfo | null> {
  const isProduction = await chosenEnvironment();
  const stored = parse<TenantEntry>(await storage.getItem(TENANT_BASIC_INFO));
  const uuid = (await storage.getItem(ACTIVE_TENANT)) || profileConfig.tenant;
  try {
    const timeout = stored ? PATIENCE : SHARED_REQUEST_TIMEOUT;
    const data = await askDirectory(uuid, isProduction, timeout);
    if (data) {
      await storage.setItem(TENANT_BASIC_INFO, JSON.stringify(data));
      await storage.setItem(ACTIVE_TENANT, uuid);
      await storage.setItem(ACTIVE_TENANT_IS_PROD, JSON.stringify(isProduction));
      await refreshTenantTag();
      return { uuid, data, isProduction };
    }
  } catch (error) {
    captureException(error, 'Error fetching tenant info from network', {
      title: 'TenantInfoFetchError',
      fingerprint: ['tenant-info-fetch', '{{ default }}'],
    });
  }
  return stored && { uuid: stored.uuid, data: stored, isProduction };
}

/** The build decides until a choice is stored; a stored "false" is a choice. */
async function chosenEnvironment(): Promise<boolean> {
  const stored = parse<boolean>(await storage.getItem(ACTIVE_TENANT_IS_PROD));
  if (stored !== null) return stored;
  const isProduction = Boolean(profileConfig.production);
  await storage.setItem(ACTIVE_TENANT_IS_PROD, JSON.stringify(isProduction));
  return isProduction;
}

/** The directory's entry, or null when one of the two services behind it can't be reached. */
async function askDirectory(
  uuid: string,
  isProduction: boolean,
  timeout: number,
): Promise<TenantEntry | null> {
  const { data } = await exchange<TenantEntry>({
    url: getBasicTenantInfo(isProduction, path`?uuid=${uuid}`),
    headers: nameProgram(),
    timeout,
  });
  if (!data.authUrl || !data.coreUrl) return null;
  const isAuthThere = await checkIfUrlResponseIsValid(data.authUrl, timeout);
  const isCoreThere = await checkIfUrlResponseIsValid(data.coreUrl, timeout);
  return isAuthThere && isCoreThere ? data : null;
}

/** Any status counts, "not found" and "not allowed" too; only a gateway without a service behind it doesn't. */
const checkIfUrlResponseIsValid = (url: string, timeout: number) =>
  exchange({ url, timeout }).then(
    () => true,
    (error) => isFailure(error) && error.status !== null && error.status !== 504,
  );

const noFeatures: TenantFeature[] = [];

function publishFeatures(features: unknown) {
  const list = Array.isArray(features) ? features : noFeatures;
  if (getState().auth.tenantFeatures !== list) dispatch(setTenantFeatures(list));
}

/** Unreadable counts as never stored. */
function parse<Value>(text: string | null): Value | null {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null;
  }
}
