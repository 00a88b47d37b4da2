import type { Environment } from '../src/foundation/device/env';

/** What one operator's build is made of. `extra` reaches the running app, its names in capitals. */
export interface TenantBuild {
  name: string;
  slug: string;
  scheme: string;
  applicationId: string;
  colors: { primary: string; background: string };
  extra: {
    tenant: string;
    production: boolean;
    clientName: string;
    mainVersion: string;
    buildVersionName?: string;
    deepLinkUrl: string;
    deepLinkHost: string;
    theme: Environment['THEME'];
    splash: Environment['SPLASH'];
    tenantSwitcherEnabled: boolean;
    /** Only builds for testing list them. */
    stagingTenants?: Environment['STAGING_TENANTS'];
  };
}
