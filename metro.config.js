const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
config.resolver.assetExts.push('lottie');
// The local operator and the browser journeys run on Node and never reach a bundle.
config.resolver.blockList = [config.resolver.blockList, /\/(sandbox|e2e)\/.*/, /\/\.local\/.*/]
  .flat()
  .filter(Boolean);

module.exports = config;
