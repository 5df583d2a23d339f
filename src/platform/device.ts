/*
 * Passes requests for small phone facilities on to Expo and React Native, and keeps no state
 * between calls. A failure of an awaited library call reaches the caller as a rejected promise.
 */
import * as Clipboard from 'expo-clipboard';
import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { Alert, Linking, PermissionsAndroid, Platform, Vibration } from 'react-native';

import type { Device } from './device.types';

export const device: Device = {
  async openAddress(address) {
    await Linking.openURL(address);
  },
  async copyText(text) {
    await Clipboard.setStringAsync(text);
  },
  vibrate: (pattern) => Vibration.vibrate(pattern),
  showDialog: (title, message, buttons) => Alert.alert(title, message, buttons),
  async setSystemBars(navigationBarColor, dark) {
    // The style is the opposite of the theme, so that it stands out from the background: a dark
    // theme takes 'light'.
    NavigationBar.setStyle(dark ? 'light' : 'dark');
    // The bar itself is transparent: what shows through is the window's background.
    await setBackgroundColorAsync(navigationBarColor);
  },
  apiLevel: Number(Platform.Version),
  async askLocationPermission(reason) {
    // Without a `reason` the system's question comes with no explanation before it. Any answer but
    // 'granted', 'never_ask_again' included, counts as a refusal.
    const answer = await PermissionsAndroid.request(
      'android.permission.ACCESS_FINE_LOCATION',
      reason && {
        title: reason.title,
        message: reason.message,
        buttonPositive: reason.accept,
        buttonNegative: reason.refuse,
      },
    );
    return answer === 'granted';
  },
};
