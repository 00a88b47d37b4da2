import { Env } from '#/foundation/device/env';
import type { TenantInfo } from '#/foundation/records';

export const SIGN_IN_AUTH = '/sign-in-email';
export const SIGN_IN_WITH_PHONE = '/sign-in-phone-number';
export const SIGN_IN_WITH_EMAIL_OTP = '/sign-in-email-code';
export const LOGIN_SOCIAL = '/social-login';
export const SMART_STATIONS = '/smart-stations';

const AUTH_PATHS = [SIGN_IN_AUTH, SIGN_IN_WITH_PHONE, SIGN_IN_WITH_EMAIL_OTP, LOGIN_SOCIAL];

/** Address of the route planner; it ends in "?", and the caller appends its query. */
export const ROUTE_SERVICE = `${Env.ROUTE_SERVICE_URL ?? 'https://graphhopper.com'}/api/1/route?`;
export const ADDRESS_SERVICE = `${Env.MAP_SERVICE_URL ?? 'https://api.mapbox.com'}/search/searchbox/v1`;
export const GEOCODING_SERVICE = `${Env.MAP_SERVICE_URL ?? 'https://api.mapbox.com'}/geocoding/v5/mapbox.places`;

/** The addresses of an operator's services when its directory entry doesn't name them. */
export const getBackendUrl = (tenantUuid: string) => `https://${tenantUuid}.${Env.CORE_SERVICE_DOMAIN}`;
export const getBaseAuthService = (isProduction: boolean) =>
  (isProduction ? Env.AUTH_SERVICE_URL : Env.AUTH_SERVICE_URL_STAGING) ?? '';

/**
 * Address of the operator's directory entry. The suffix is a query that names the operator by uuid or code.
 */
export const getBasicTenantInfo = (isProduction: boolean, suffix: string) => {
  const directory = isProduction ? Env.TENANT_DIRECTORY_URL : Env.TENANT_DIRECTORY_URL_STAGING;
  return `${directory ?? ''}/v1/tenants/user-api/tenants${suffix}`;
};

export const getBaseAuthUrl = (isProduction: boolean, tenantUuid: string, authUrl?: string | null) =>
  `${authUrl || getBaseAuthService(isProduction)}/api/${tenantUuid}`;
export const coreAddress = ({ uuid, data }: TenantInfo) => data.coreUrl || getBackendUrl(uuid);
export const coreBase = (tenant: TenantInfo) => `${coreAddress(tenant)}/front`;

/**
 * Finds the service for a path. Sign-in paths count only as they stand: with anything behind them they belong
 * to the core service.
 */
export function baseFor(path: string, tenant: TenantInfo) {
  if (path.startsWith(SMART_STATIONS)) return coreAddress(tenant);
  if (!AUTH_PATHS.includes(path)) return coreBase(tenant);
  return getBaseAuthUrl(tenant.isProduction, tenant.uuid, tenant.data.authUrl);
}
