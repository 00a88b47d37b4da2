import { Env, type Environment } from '#/foundation/device/env';

/**
 * The address of the operator's portal for companies. Each portal has a second one for builds that are being
 * tried.
 */
export function createBusinessManagementUrl(
  tenant: string,
  isProduction: boolean,
  { BUSINESS_PORTAL_URL, BUSINESS_PORTAL_DOMAIN }: Partial<Environment> = Env,
) {
  const environment = isProduction ? 'business' : 'business-staging';
  const portal = BUSINESS_PORTAL_URL ?? `https://${tenant}.${environment}.${BUSINESS_PORTAL_DOMAIN}`;
  return `${portal}/business-account/company/settings`;
}
