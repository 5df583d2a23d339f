import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withDangerousMod } from 'expo/config-plugins';
import { cpSync, existsSync } from 'node:fs';

/** Raise both with each update: phones take none whose code isn't higher. docs/releasing.md says how to give it out. */
const version = { name: '1.0.0', code: 1 };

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
// The code is told by a variable of its own, which every build of this configuration then agrees with.
process.env.EXPO_PUBLIC_APP_FLAVOR = chosen;

for (const [name, value] of Object.entries(process.env)) {
  if (
    value &&
    /^EXPO_PUBLIC_.*((MAIN|STYLE|DASHCAM|STORAGE)_SERVER|SITE|PAGE)$/.test(name) &&
    !/^https?:\/\/\w/.test(value)
  ) {
    throw new Error(`${name} is "${value}"; it takes an address such as https://fleet.example.`);
  }
}
/** The pictures that tools/fonts/images.mjs makes for each build. */
const picture = (name: string) => `./src/assets/images/${name.replace('*', chosen)}.png`;

/** In the package, so that the first picture has its pictograms; a browser loads them as files. */
function embeddedFont(fontFamily: string) {
  const file = fontFamily === 'CenturyGothic' ? 'century_gothic' : fontFamily;
  return { fontFamily, fontDefinitions: [{ path: `./src/assets/fonts/${file}.ttf`, weight: 400 }] };
}

/** What the configuration has no field for. */
function withOwnManifest(config: ExpoConfig) {
  return withAndroidManifest(config, (draft) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(draft.modResults).$;
    // Camera servers stream over plain HTTP too, and so does the demo server.
    application['android:usesCleartextTraffic'] = 'true';
    // Screens run from left to right in every language; the plug-in below tells only React Native's own views.
    application['android:supportsRtl'] = 'false';
    return draft;
  });
}

/** The pages that see are in the fleet's package only. A browser loads the same files from the server. */
function withEmbeddedPages(config: ExpoConfig) {
  if (chosen !== 'fleet') return config;
  return withDangerousMod(config, [
    'android',
    (draft) => {
      const { projectRoot, platformProjectRoot } = draft.modRequest;
      const pages = `${projectRoot}/public/embedded`;
      if (!existsSync(pages)) throw new Error('The embedded pages are missing: run "node tools/embedded.mjs" first.');
      cpSync(pages, `${platformProjectRoot}/app/src/main/assets/embedded`, { recursive: true });
      return draft;
    },
  ]);
}

const googleServicesFile = process.env.GOOGLE_SERVICES_FILE;
if (googleServicesFile && !existsSync(googleServicesFile)) {
  throw new Error(`GOOGLE_SERVICES_FILE names ${googleServicesFile}, where no file is: correct it or unset it.`);
}

const config: ExpoConfig = {
  name: flavor.name,
  slug: flavor.slug,
  version: version.name,
  // Cameras and drives let the phone be turned, and lock it again when they close.
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  icon: picture('icon_*'),
  android: {
    package: flavor.package,
    versionCode: version.code,
    // What is stored belongs to this installation: its push token, and texts whose secrets no backup holds.
    allowBackup: false,
    adaptiveIcon: {
      foregroundImage: picture('icon_*_front'),
      backgroundImage: picture('icon_*_back'),
      monochromeImage: picture('icon_*_front'),
    },
    permissions: [
      'POST_NOTIFICATIONS',
      'ACCESS_COARSE_LOCATION',
      'ACCESS_FINE_LOCATION',
      'REQUEST_INSTALL_PACKAGES',
      'VIBRATE',
      // Codes of checkpoints and photos, calls and voice notes, tags of checkpoints.
      'CAMERA',
      'RECORD_AUDIO',
      'MODIFY_AUDIO_SETTINGS',
      'NFC',
      // The driving assistant feels a pothole only in many readings a second.
      ...(chosen === 'fleet' ? ['HIGH_SAMPLING_RATE_SENSORS'] : []),
    ],
    // Only the developer's menu draws over other applications, and the debug build asks for that itself.
    // Clips are only put into the gallery: nothing there is read.
    // The accelerometer's library asks for steps and the like, which nothing here reads.
    blockedPermissions: [
      'android.permission.ACTIVITY_RECOGNITION',
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
    ],
    // The map's library ends the whole application where a package names no key at all.
    config: { googleMaps: { apiKey: process.env.GOOGLE_MAPS_KEY || 'none' } },
    ...(googleServicesFile ? { googleServicesFile } : {}),
  },
  web: { bundler: 'metro', output: 'single', favicon: picture('favicon_*') },
  plugins: [
    'expo-asset',
    ['expo-font', { android: { fonts: ['icomoon', 'logomoon', 'CenturyGothic'].map(embeddedFont) } }],
    // Nothing sounds or is recorded in the background, which would take a service of its own.
    ['expo-audio', { enableBackgroundPlayback: false }],
    ['expo-localization', { supportsRTL: false }],
    ['expo-media-library', { granularPermissions: [] }],
    ['expo-navigation-bar', { enforceContrast: false }],
    ['expo-notifications', { icon: picture('icon_*_notification'), color: '#1d5df1' }],
    'expo-secure-store',
    ['expo-splash-screen', { image: picture('icon_*_front'), imageWidth: 200, backgroundColor: '#123f88' }],
    'expo-sqlite',
    'expo-video',
  ],
  experiments: { reactCompiler: true },
  extra: { flavor: chosen, applicationId: flavor.package, hasPush: Boolean(googleServicesFile) },
};

export default withEmbeddedPages(withOwnManifest(config));
