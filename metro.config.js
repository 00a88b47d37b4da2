const { createHash } = require('node:crypto');
const { join } = require('node:path');
const { getConfig } = require('expo/config');
const { getDefaultConfig } = require('expo/metro-config');

const leftOut = require('./tenants/left-out');

const config = getDefaultConfig(__dirname);
// The local operator and the browser journeys run on Node and never reach a bundle.
config.resolver.blockList = [
  config.resolver.blockList,
  /\/(sandbox|e2e)\/(?!gallery(\/|$)).*/,
  /\/\.local\/.*/,
]
  .flat()
  .filter(Boolean);

// The program that plays animations in a browser.
config.resolver.assetExts.push('wasm');

// Each build holds the pictures of its own operator.
const tenant = join(__dirname, 'tenants', process.env.TENANT_FOLDER ?? 'fernwick');
// The browser's build for the journeys shows the design system as well.
const root = join(__dirname, 'index.ts');
const gallery = process.env.E2E_TEST_RUN === 'true' && join(__dirname, 'e2e/gallery/entry.tsx');
// Imports that wait for their first use look like `require`, for which these packages have a second copy.
const asImports = /^(@reduxjs\/toolkit|@sentry\/core|redux|redux-thunk|reselect)(\/|$)/;
// Folders of this package's own lead to copies for browsers of long ago, which are larger and slower.
const ofToday = {
  '@reduxjs/toolkit/query': 'rtk-query.modern.mjs',
  '@reduxjs/toolkit/query/react': 'react/rtk-query-react.modern.mjs',
};
config.resolver.resolveRequest = (context, name, platform) => {
  if (name in ofToday)
    return {
      type: 'sourceFile',
      filePath: join(__dirname, 'node_modules/@reduxjs/toolkit/dist/query', ofToday[name]),
    };
  // This library films what a browser shows. Crash reports from phones bring it along and can't use it.
  const isUseless = name.startsWith('@sentry-internal/replay');
  if (isUseless || leftOut.includes(name)) return { type: 'empty' };
  const isRoot = name === '#/app/App' && context.originModulePath === root;
  const wanted = isRoot && platform === 'web' && gallery ? gallery : name;
  const asked = asImports.test(name) ? { ...context, isESMImport: true } : context;
  return context.resolveRequest(asked, wanted.replace(/^#tenant(?=\/)/, tenant), platform);
};

// Phones run a module when something of it is first used. So screens cost nothing until they open, and the service
// of a company whose key this build lacks never wakes. Browsers fetch the program in parts, and begin early.
config.transformer.getTransformOptions = async (_, { platform }) => ({
  transform: { experimentalImportSupport: true, inlineRequires: platform !== 'web' },
});

// Bundles for the browser hold the build's settings. Without this, changed ones would come from the cache.
const settings = JSON.stringify(getConfig(__dirname, { skipPlugins: true }).exp.extra);
config.cacheVersion = createHash('sha256').update(settings).digest('hex');

module.exports = config;
