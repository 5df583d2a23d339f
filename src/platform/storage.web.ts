import { delMany, get, set } from 'idb-keyval';

import type { KeyValueStorage } from './storage.types';

export const storage: KeyValueStorage = {
  get: async (key) => (await get<string>(key)) ?? null,
  set: (key, value) => set(key, value),
  remove: (...keys) => delMany(keys),
};
