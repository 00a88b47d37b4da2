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
    theme: {
      loginLogo?: {
        width: number;
        height: number;
        marginHorizontal?: number;
        marginBottom?: number;
        marginTop?: number;
      };
      loginTextColor?: string;
      compactAuthButton?: boolean;
    };
    splash: { type: string; image: string; background: string };
    tenantSwitcherEnabled: boolean;
    /** Only builds for testing list them. */
    stagingTenants?: { code: string; name: string; note?: string }[];
  };
}
