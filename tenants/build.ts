import type { Environment } from '../src/foundation/device/env';

/** The settings of one operator's build. Those in `extra` reach the running app, their names in capitals. */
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
    /** Operators that testers can move to; only in builds for testing. */
    stagingTenants?: Environment['STAGING_TENANTS'];
  };
}
