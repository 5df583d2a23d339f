import Constants from 'expo-constants';
import * as Notifications from 'expo-notifications';

import type { Push } from './types';

export const push: Push = {
  askPermission: async () => (await Notifications.requestPermissionsAsync()).granted,
  getToken: async () => String((await Notifications.getDevicePushTokenAsync()).data ?? ''),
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
