/*
 * Asks Android for the camera through askInTurn; "denied" and "never_ask_again" both come out as
 * false.
 */
import { PermissionsAndroid } from 'react-native';

import { askInTurn } from '../permissions/in_turn';
import type { AskCameraPermission } from './types';

export const askCameraPermission: AskCameraPermission = async () =>
  (await askInTurn(() => PermissionsAndroid.request('android.permission.CAMERA'))) === 'granted';
