// The demonstration's own hour, and not UTC: times taken for each other's show.
process.env.TZ = 'Africa/Douala';

module.exports = {
  preset: 'jest-expo/android',
  testEnvironment: './tools/test_environment.js',
  // A platform leaf's stand-in for tests lies beside it as index.fake.ts and is taken first.
  moduleFileExtensions: ['fake.ts', 'fake.tsx', 'ts', 'tsx', 'js', 'jsx', 'json', 'node'],
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/src/$1',
    // The package's own entry is written in a module syntax that Jest does not read.
    '^supercluster$': '<rootDir>/node_modules/supercluster/dist/supercluster.js',
  },
  testPathIgnorePatterns: ['/node_modules/', '/dist/', '/.cache/', '/e2e/', '/bench/'],
  // The first test of a fresh checkout waits for its modules to be translated.
  testTimeout: 30_000,
  modulePathIgnorePatterns: ['/dist/', '/.cache/'],
};
