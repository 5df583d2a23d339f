import { Asset } from 'expo-media-library';
import { PermissionsAndroid, Platform } from 'react-native';

import { askInTurn } from '../permissions/in_turn';
import type { Gallery } from './types';

/** Android 10 could do without the permission, but the library writes there as on the older ones. */
const LAST_TO_ASK = 29;

export const gallery: Gallery = {
  async askPermission({ title, message, accept, refuse }) {
    if (Number(Platform.Version) > LAST_TO_ASK) return true;
    const reason = { title, message, buttonPositive: accept, buttonNegative: refuse };
    const ask = () => PermissionsAndroid.request('android.permission.WRITE_EXTERNAL_STORAGE', reason);
    return (await askInTurn(ask)) === 'granted';
  },
  async add(uri, filename) {
    const asset = await Asset.create(uri);
    // The copy is made, whether or not the system says where.
    const path = await asset
      .getUri()
      .then((stored) => decodeURIComponent(stored.replace('file://', '')))
      .catch(() => '');
    return { filename: path.split('/').pop() || filename, path };
  },
};
