const { default: tenant } = require('./tenants/fernwick/tenant');

// Tests run as this operator's build, with the settings that a build machine would add.
globalThis.expo.modules.ExponentConstants = {
  manifest: {
    extra: {
      ...tenant.extra,
      awsPublicAssetsBaseUrl: 'https://assets.example/',
      apiSigningSecret: 'test-secret',
      tenantDirectoryUrl: 'https://directory.example',
      tenantDirectoryUrlStaging: 'https://staging-directory.example',
    },
  },
};
