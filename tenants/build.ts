import type { Environment } from '../src/foundation/device/env';

/** The settings of one operator's build. Those in `extra` reach the running app, their names in capitals. */
export interface TenantBuild {
  /** The name under the icon, on the logo and in what the phone asks riders. */
  name: string;
  /** The name in small letters, for addresses. */
  slug: string;
  /** Links that begin with "scheme://" open the app. */
  scheme: string;
  /** The app's id in the stores. It can never change. */
  applicationId: string;
  /** The operator's colour, and the lighter one that takes its place by night. */
  colors: { primary: string; night: string };
  extra: {
    /** The operator's id in the directory, which tells the app where its backend stands. */
    tenant: string;
    /** Whether the directory of real operators has it, or that of those still being set up. */
    production: boolean;
    clientName: string;
    mainVersion: string;
    buildVersionName?: string;
    /** Web addresses below this one open the app, once their host names it. */
    deepLinkUrl: string;
    /** Payment providers send riders back to the app by "clientName.deepLinkHost://". */
    deepLinkHost: string;
    theme: Environment['THEME'];
    /**
     * What shows until the first settings are there: on `background`, the picture of that name in src/design/images.ts.
     * With the type "SPLASH_BACKGROUND_IMAGE" it fills the screen.
     */
    splash: Environment['SPLASH'];
    /** Gives the sign-in page a button "T", by which testers move to other operators. Riders shouldn't have it. */
    tenantSwitcherEnabled: boolean;
    /** Operators that testers can move to; only in builds for testing. */
    stagingTenants?: Environment['STAGING_TENANTS'];
  };
}
