import 'tsx/cjs';
import { join } from 'node:path';
import type { ExpoConfig } from 'expo/config';
import type { TenantBuild } from './tenants/build';
import { nativeSettings } from './tenants/native';

const folder = process.env.TENANT_FOLDER ?? 'fernwick';
const tenant: TenantBuild = require(`./tenants/${folder}/tenant.ts`).default;

/** Addresses and keys differ by machine, not by operator; each is named after its variable. */
const fromMachine = {
  tenantDirectoryUrl: process.env.TENANT_DIRECTORY_URL,
  tenantDirectoryUrlStaging: process.env.TENANT_DIRECTORY_URL_STAGING ?? process.env.TENANT_DIRECTORY_URL,
  authServiceUrl: process.env.AUTH_SERVICE_URL,
  authServiceUrlStaging: process.env.AUTH_SERVICE_URL_STAGING ?? process.env.AUTH_SERVICE_URL,
  coreServiceDomain: process.env.CORE_SERVICE_DOMAIN,
  routeServiceUrl: process.env.ROUTE_SERVICE_URL,
  mapServiceUrl: process.env.MAP_SERVICE_URL,
  businessPortalDomain: process.env.BUSINESS_PORTAL_DOMAIN,
  businessPortalUrl: process.env.BUSINESS_PORTAL_URL,
  awsPublicAssetsBaseUrl: process.env.PUBLIC_ASSETS_URL,
  apiSigningSecret: process.env.API_SIGNING_SECRET,
  mapboxPublicAccessToken: process.env.MAPBOX_PUBLIC_ACCESS_TOKEN,
  sentryDsn: process.env.SENTRY_DSN,
  amplitudeApiKey: process.env.AMPLITUDE_API_KEY,
  amplitudeExperimentDeploymentKey: process.env.AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY,
  brazeEndpoint: process.env.BRAZE_ENDPOINT,
  iosBrazeApiKey: process.env.IOS_BRAZE_API_KEY,
  appsFlyerDevKey: process.env.APPS_FLYER_DEV_KEY,
  iosAppId: process.env.IOS_APP_ID,
  usercentricsSettingsId: process.env.USERCENTRICS_SETTINGS_ID,
  buildCommit: process.env.BUILD_COMMIT,
  e2eTestRun: process.env.E2E_TEST_RUN === 'true' || undefined,
};

const native = nativeSettings(tenant, folder, Object.values(fromMachine));

/** What a phone or a browser shows before the app runs. */
const launcher = join('tenants', folder, 'assets/launcher');

/** Web addresses below this one open the app. */
const links = new URL(tenant.extra.deepLinkUrl);

const config: ExpoConfig = {
  name: tenant.name,
  slug: tenant.slug,
  // The second is the address that payment providers send the rider back to.
  scheme: [tenant.scheme, `${tenant.extra.clientName}.${tenant.extra.deepLinkHost}`],
  version: tenant.extra.buildVersionName ?? '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'ios', 'web'],
  icon: join(launcher, 'icon.png'),
  plugins: native.plugins,
  android: {
    ...native.android,
    package: tenant.applicationId,
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: [{ scheme: 'https', host: links.host, pathPrefix: links.pathname }],
      },
    ],
  },
  ios: {
    ...native.ios,
    bundleIdentifier: tenant.applicationId,
    supportsTablet: false,
    associatedDomains: [`applinks:${links.host}`],
  },
  web: { bundler: 'metro', output: 'single', favicon: join(launcher, 'favicon.png') },
  extra: { applicationId: tenant.applicationId, ...tenant.extra, ...fromMachine, ...native.extra },
};

export default native.complete(config);
