import '@/platform/gesture_root';

import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';

import { tokenStorage } from '@/core/credentials';
import { push } from '@/platform/push';
import { App } from '@/shell/start/app';
import { appInfo } from '@/shell/start/app_info';

// The device's stores take a while to open: they do so while the first picture is made.
for (const opened of [tokenStorage.getAccId(), tokenStorage.getSession()]) opened.catch(() => {});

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
