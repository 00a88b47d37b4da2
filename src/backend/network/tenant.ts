import { logoutUser, setTenantFeatures } from '#/foundation/actions/auth';
import { ACTIVE_TENANT, ACTIVE_TENANT_IS_PROD, TENANT_BASIC_INFO } from '#/foundation/constants';
import { captureException, refreshTenantTag } from '#/foundation/crash-reports';
import { profileConfig } from '#/foundation/device/env';
import { isFailure } from '#/foundation/failure';
import type { TenantEntry, TenantFeature, TenantInfo } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { withoutNulls } from '#/foundation/without-nulls';
import { storage } from '#/platform/storage';
import { coreAddress, getBaseAuthService, getBasicTenantInfo } from './addresses';
import { isStrayText } from './answers';
import { exchange, REQUEST_TIMEOUT } from './exchange';
import { nameProgram } from './identification';
import { path } from './path';

let active: TenantInfo | null = null;
let starting: Promise<TenantInfo | null> | null = null;

/**
 * The operator that the app serves, with the addresses of its services. Every request asks for it; the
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

/**
 * Milliseconds that the directory and the two services each have to answer, when the app knows an older
 * answer.
 */
const PATIENCE = 10_000;

async function bootstrapTenantInfo(): Promise<TenantInfo | null> {
  const isProduction = await chosenEnvironment();
  const entry = parse<TenantEntry>(await storage.getItem(TENANT_BASIC_INFO));
  const stored = entry?.uuid ? entry : null;
  const known = stored && { uuid: stored.uuid, data: stored, isProduction };
  const uuid = (await storage.getItem(ACTIVE_TENANT)) || profileConfig.tenant;
  try {
    const timeout = stored ? PATIENCE : REQUEST_TIMEOUT;
    const data = await askDirectory(uuid, isProduction, timeout);
    const isGone = !data && uuid !== profileConfig.tenant;
    if (isGone && !(known && (await areServicesThere(known, timeout)))) {
      await forgetOperator();
      return await bootstrapTenantInfo();
    }
    // An entry without addresses is that of a new operator, whose services stand where the build says, or a
    // fault when the app knows addresses already.
    const isWhole = Boolean(data?.authUrl && data.coreUrl);
    if (data && (isWhole || !stored) && (await areServicesThere({ uuid, data, isProduction }, timeout))) {
      await keep({
        [TENANT_BASIC_INFO]: JSON.stringify(data),
        [ACTIVE_TENANT]: uuid,
        [ACTIVE_TENANT_IS_PROD]: JSON.stringify(isProduction),
      });
      await refreshTenantTag();
      return { uuid, data, isProduction };
    }
  } catch (error) {
    captureException(error, 'Error fetching tenant info from network', {
      title: 'TenantInfoFetchError',
      fingerprint: ['tenant-info-fetch', '{{ default }}'],
    });
  }
  return known;
}

/** The build's own comes next, and must get nothing of a rider whom it doesn't know. */
async function forgetOperator() {
  if (getState().auth.isAuthorized) dispatch(logoutUser());
  for (const key of [ACTIVE_TENANT, ACTIVE_TENANT_IS_PROD, TENANT_BASIC_INFO]) await storage.removeItem(key);
}

/**
 * Whether the app serves riders or testers. The build decides until a choice is stored; a stored "false" is a
 * choice.
 */
async function chosenEnvironment(): Promise<boolean> {
  const stored = parse<boolean>(await storage.getItem(ACTIVE_TENANT_IS_PROD));
  if (stored !== null) return stored;
  const isProduction = Boolean(profileConfig.production);
  await keep({ [ACTIVE_TENANT_IS_PROD]: JSON.stringify(isProduction) });
  return isProduction;
}

/**
 * Stores the operator. On a phone without room the app runs all the same, and asks again at its next start.
 */
async function keep(texts: Record<string, string>) {
  try {
    for (const [key, text] of Object.entries(texts)) await storage.setItem(key, text);
  } catch (error) {
    captureException(error, 'The operator could not be kept', {
      title: 'TenantInfoStorageError',
      fingerprint: ['tenant-info-storage'],
    });
  }
}

/** Null when there is no such operator. */
async function askDirectory(
  uuid: string,
  isProduction: boolean,
  timeout: number,
): Promise<TenantEntry | null> {
  const url = getBasicTenantInfo(isProduction, path`?uuid=${uuid}`);
  try {
    const { data } = await exchange<TenantEntry | null>({ url, headers: nameProgram(), timeout });
    if (isStrayText(data)) throw new Error('The directory answered with a text');
    return data || null;
  } catch (error) {
    if (isFailure(error) && error.status === 404) return null;
    throw error;
  }
}

async function areServicesThere(tenant: TenantInfo, timeout: number) {
  const authAddress = tenant.data.authUrl || getBaseAuthService(tenant.isProduction);
  return (
    (await checkIfUrlResponseIsValid(authAddress, timeout)) &&
    (await checkIfUrlResponseIsValid(coreAddress(tenant), timeout))
  );
}

/**
 * Whether a service answers. Any status counts, "not found" and "not allowed" too, but that of a gateway
 * without a service behind it.
 */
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

/** Reads a stored value; an unreadable one counts as never stored. */
function parse<Value>(text: string | null): Value | null {
  try {
    return text === null ? null : withoutNulls(JSON.parse(text));
  } catch {
    return null;
  }
}
