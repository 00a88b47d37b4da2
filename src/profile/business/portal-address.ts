import { Env, type Environment } from '#/foundation/device/env';

/** Each operator has a portal of its own, and each portal a second one for builds that are being tried. */
export function createBusinessManagementUrl(
  tenant: string,
  isProduction: boolean,
  { BUSINESS_PORTAL_URL, BUSINESS_PORTAL_DOMAIN }: Partial<Environment> = Env,
) {
  const environment = isProduction ? 'business' : 'business-staging';
  const portal = BUSINESS_PORTAL_URL ?? `https://${tenant}.${environment}.${BUSINESS_PORTAL_DOMAIN}`;
  return `${portal}/business-account/company/settings`;
}
