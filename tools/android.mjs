/** npm run android: builds the package with the Android SDK and runs it on a connected phone or emulator. */
import { existsSync, rmSync } from 'node:fs';
import path from 'node:path';
import { bin, buildKey, digest, giveUp, giveUpBuild, install, makeEmbeddedPages, once, root, run } from './lib.mjs';

const { ANDROID_HOME, ANDROID_SDK_ROOT, APP_FLAVOR, GOOGLE_MAPS_KEY, GOOGLE_SERVICES_FILE } = process.env;
if (!existsSync(ANDROID_HOME || ANDROID_SDK_ROOT || '')) {
  giveUp('The Android SDK is missing: install Android Studio and set ANDROID_HOME to its SDK folder.');
}
if (!GOOGLE_MAPS_KEY) {
  console.log('The maps will stay empty: get a key for the "Maps SDK for Android" and set GOOGLE_MAPS_KEY to it.');
}
await install();
await makeEmbeddedPages();
// Expo would go on with the project that the last flavour and the last settings made.
const made = digest(['app.config.ts', 'package-lock.json', 'src/assets/images', 'src/assets/fonts', 'public/embedded']);
const settings = JSON.stringify([APP_FLAVOR, GOOGLE_MAPS_KEY, GOOGLE_SERVICES_FILE]);
await once('android', made + settings, 'android', async () => {
  const { code, output } = await run(bin('expo'), ['prebuild', '--platform', 'android', '--clean', '--no-install']);
  if (code !== 0) giveUpBuild(output);
});
// Gradle only looks whether scripts have changed: after other settings or texts it would pack the last bundle again.
await once('android-bundle', buildKey(), 'android', async () =>
  rmSync(path.join(root, 'android/app/build/generated/assets'), { recursive: true, force: true }),
);
const { code } = await run(bin('expo'), ['run:android', '--variant', 'release'], { show: true });
process.exit(code);
