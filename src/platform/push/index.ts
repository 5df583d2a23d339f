import { requireNativeModule } from 'expo';
import Constants from 'expo-constants';
import * as Notifications from 'expo-notifications';

import { notifications } from '../notifications';
import type { Push } from './types';

interface TokenManager {
  getDevicePushTokenAsync(): Promise<string>;
}

export const push: Push = {
  askPermission: () => notifications.askPermission(),
  // The library's own function keeps its first failure and gives it to every later try.
  getToken: async () => requireNativeModule<TokenManager>('ExpoPushTokenManager').getDevicePushTokenAsync(),
  deleteToken: () => Notifications.unregisterForNotificationsAsync(),
  onTokenRenewed(listener) {
    const subscription = Notifications.addPushTokenListener(({ data }) => listener(String(data)));
    return () => subscription.remove();
  },
  installBackgroundHandler() {
    // The library's own service takes messages in the background; a handler here would only wake the application.
    if (Constants.expoConfig?.extra?.hasPush !== true) {
      throw new Error('This build has no push service.');
    }
  },
};
