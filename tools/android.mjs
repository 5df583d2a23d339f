/** npm run android: builds the package with the Android SDK and runs it on a connected phone or emulator. */
import { bin, checkNode, giveUp, install, run } from './lib.mjs';

checkNode();
if (!process.env.ANDROID_HOME && !process.env.ANDROID_SDK_ROOT) {
  giveUp('The Android SDK is missing: install Android Studio and set ANDROID_HOME to its SDK folder.');
}
await install();
const flavor = process.env.APP_FLAVOR || 'fleet';
const { code } = await run(bin('expo'), ['run:android', '--variant', 'release'], {
  show: true,
  env: { APP_FLAVOR: flavor, EXPO_PUBLIC_APP_FLAVOR: flavor },
});
process.exit(code);
