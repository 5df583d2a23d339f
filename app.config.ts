import type { ExpoConfig } from 'expo/config';

/** One setting, APP_FLAVOR, picks the build: "fleet" (everybody) or "guard" (patrols only). */
const FLAVORS = {
  fleet: { name: 'Torvane', slug: 'torvane', package: 'com.torvane.fleet' },
  guard: { name: 'Torvane Patrova', slug: 'torvane-patrova', package: 'com.torvane.patrova' },
};

const chosen: string = process.env.APP_FLAVOR || 'fleet';
if (chosen !== 'fleet' && chosen !== 'guard') {
  throw new Error(`APP_FLAVOR is "${chosen}"; it takes "fleet" or "guard".`);
}
const flavor = FLAVORS[chosen];

const config: ExpoConfig = {
  name: flavor.name,
  slug: flavor.slug,
  version: '1.0.0',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  android: {
    package: flavor.package,
    versionCode: 1,
    permissions: ['POST_NOTIFICATIONS', 'ACCESS_FINE_LOCATION', 'REQUEST_INSTALL_PACKAGES', 'VIBRATE'],
    config: { googleMaps: { apiKey: process.env.GOOGLE_MAPS_KEY ?? '' } },
    ...(process.env.GOOGLE_SERVICES_FILE ? { googleServicesFile: process.env.GOOGLE_SERVICES_FILE } : {}),
  },
  web: { bundler: 'metro', output: 'single' },
  plugins: [
    'expo-asset',
    'expo-font',
    'expo-localization',
    'expo-notifications',
    'expo-secure-store',
    'expo-sqlite',
    'expo-video',
  ],
  experiments: { reactCompiler: true },
  extra: { flavor: chosen, applicationId: flavor.package },
};

export default config;
