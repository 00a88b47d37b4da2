import type { TenantBuild } from '../build';

/**
 * The build of the operator "Fernwick". Another operator copies this folder, changes it, and builds with TENANT_FOLDER
 * set to the new folder's name.
 *
 * Keys of outside services stay out of the repository: they come from the build machine's environment.
 */
const tenant: TenantBuild = {
  name: 'Fernwick',
  slug: 'fernwick',
  scheme: 'fernwick',
  applicationId: 'app.fernwick.rider',
  colors: { primary: '#0E7C66', night: '#12A386' },
  extra: {
    tenant: '7d0c7a52-3f0e-4d57-9c1c-2f6c0f2b8a11',
    production: true,
    clientName: 'fernwick',
    mainVersion: '1.0',
    buildVersionName: '1.0.0',
    deepLinkUrl: 'https://go.fernwick.example/app/',
    deepLinkHost: 'rider',
    theme: {
      loginLogo: { width: 64, height: 64, marginHorizontal: 30 },
      loginTextColor: 'WHITE',
      compactAuthButton: false,
    },
    splash: { type: 'SPLASH_DEFAULT_BACKGROUND', image: 'logoLight', background: '#0E7C66' },
    tenantSwitcherEnabled: true,
  },
};

export default tenant;
