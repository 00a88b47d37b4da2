// The tests know Fernwick's riders and prices, whichever operator's app is built in this terminal.
delete process.env.TENANT_FOLDER;

module.exports = {
  preset: 'jest-expo/android',
  roots: ['<rootDir>/src', '<rootDir>/sandbox', '<rootDir>/tests'],
  // Each start of the app in a test evaluates its modules anew.
  runtime: '<rootDir>/tests/runtime.js',
  // Motion runs without the phone's own threads.
  resolver: 'react-native-worklets/jest/resolver',
  setupFiles: ['<rootDir>/jest.setup.js'],
  moduleNameMapper: {
    // Tests run on the browser's forms of the phone's facilities.
    '^#/platform/([^/]+)$': '<rootDir>/src/platform/$1/index.web',
    '^#/(.*)$': '<rootDir>/src/$1',
    '^#tests/(.*)$': '<rootDir>/tests/$1',
    '^#assets/(.*)$': '<rootDir>/assets/$1',
    '^#tenant/(.*)$': '<rootDir>/tenants/fernwick/$1',
  },
  transform: {
    // The local operator runs on Node: translated for a phone's engine it would be many times slower.
    '/sandbox/.+\\.ts$': [
      'babel-jest',
      { caller: { name: 'metro', bundler: 'metro', platform: 'web', isServer: true, engine: 'node' } },
    ],
    ...require('jest-expo/android/jest-preset').transform,
  },
  // Everything that ships as modules goes through Babel; the few large CommonJS packages don't need to.
  transformIgnorePatterns: ['/node_modules/(typescript|maplibre-gl|playwright-core)/'],
  // The bundles are built at the same time, so a test may have to wait for its turn.
  testTimeout: 90_000,
};
