const leftOut = require('./tenants/left-out');

module.exports = {
  dependencies: Object.fromEntries(
    leftOut.map((name) => [name, { platforms: { android: null, ios: null } }]),
  ),
};
