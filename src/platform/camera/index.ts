import { PermissionsAndroid } from 'react-native';

import type { AskCameraPermission } from './types';

export const askCameraPermission: AskCameraPermission = async () =>
  (await PermissionsAndroid.request('android.permission.CAMERA')) === 'granted';
