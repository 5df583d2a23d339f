import * as Clipboard from 'expo-clipboard';
import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import {
  Alert,
  Linking,
  PermissionsAndroid,
  Platform,
  TurboModuleRegistry,
  Vibration,
  type TurboModule,
} from 'react-native';

import { askInTurn } from '../permissions/in_turn';
import type { Device, PermissionReason } from './types';

const EXACT = 'android.permission.ACCESS_FINE_LOCATION';
const ROUGH = 'android.permission.ACCESS_COARSE_LOCATION';

/** The library asks for several permissions at once without a reason, and keeps to itself when one is due. */
const permissions = TurboModuleRegistry.get<
  TurboModule & { shouldShowRequestPermissionRationale(permission: string): Promise<boolean> }
>('PermissionsAndroid');

export const device: Device = {
  async openAddress(address) {
    await Linking.openURL(address);
  },
  async copyText(text) {
    await Clipboard.setStringAsync(text);
  },
  vibrate: (pattern) => Vibration.vibrate(pattern),
  async setSystemBars(navigationBarColor, dark) {
    NavigationBar.setStyle(dark ? 'light' : 'dark');
    // The bar itself is transparent: what shows through is the window's background.
    await setBackgroundColorAsync(navigationBarColor);
  },
  apiLevel: Number(Platform.Version),
  async askLocationPermission(reason) {
    if (reason && (await permissions?.shouldShowRequestPermissionRationale(EXACT))) await explain(reason);
    // Android 12 ignores a question for the exact position alone; the user may grant the rough one, which will do.
    const answers = await askInTurn(() => PermissionsAndroid.requestMultiple([EXACT, ROUGH]));
    return answers[EXACT] === 'granted' || answers[ROUGH] === 'granted';
  },
};

/** The system asks after either answer, and after a second refusal never again. */
const explain = ({ title, message, accept, refuse }: PermissionReason) =>
  new Promise<void>((done) => {
    const buttons = [refuse, accept].map((text) => ({ text, onPress: () => done() }));
    Alert.alert(title, message, buttons, { cancelable: true, onDismiss: done });
  });
