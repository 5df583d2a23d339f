import Storage from 'expo-sqlite/kv-store';

import type { KeyValueStorage } from './types';

export const storage: KeyValueStorage = {
  get: (key) => Storage.getItemAsync(key),
  set: (key, value) => Storage.setItemAsync(key, value),
  remove: (...keys) => Storage.multiRemove(keys),
};
