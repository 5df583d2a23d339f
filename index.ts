import '@/platform/gesture_root';

import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';

import { push } from '@/platform/push';
import { App } from '@/shell/start/app';
import { appInfo } from '@/shell/start/app_info';
import { readFirstPicture } from '@/shell/start/first_picture';
import { loadOwnFonts } from '@/shell/start/fonts';

// The device's stores and the fonts take a while: they do so while the rest of the code is read.
loadOwnFonts();
void readFirstPicture();

try {
  push.installBackgroundHandler();
} catch (failure) {
  const message = failure instanceof Error ? failure.message : '';
  // eslint-disable-next-line no-console -- for whoever looks why no push arrives
  console.error('[FCM] push indisponible sur ce build :', message || failure);
}

const silence = () => {};
Object.assign(console, { log: silence, warn: silence, info: silence, debug: silence });

AppRegistry.registerComponent(appInfo.name, () => App);
// Expo's own start asks for the root under its fixed name.
registerRootComponent(App);
