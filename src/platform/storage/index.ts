import Storage from 'expo-sqlite/kv-store';

import type { KeyValueStorage } from './types';

export const storage: KeyValueStorage = {
  get: (key) => Storage.getItemAsync(key),
  set: (key, value) => Storage.setItemAsync(key, value),
  async remove(...keys) {
    // The store's call for several keys opens a second connection, which fails at once beside any other write.
    await Promise.all(keys.map((key) => Storage.removeItemAsync(key)));
  },
  keys: () => Storage.getAllKeysAsync(),
};
