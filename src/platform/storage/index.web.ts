import { delMany, getMany, keys as storedKeys, set } from 'idb-keyval';

import type { KeyValueStorage } from './types';

let keys: string[] = [];
let texts: Promise<unknown[]> | undefined;

/** What is asked for in one go is read in one go: a start asks for twenty texts, and each reading has its price. */
function read(key: string): Promise<unknown> {
  texts ??= Promise.resolve().then(() => {
    const asked = keys;
    keys = [];
    texts = undefined;
    return getMany<unknown>(asked);
  });
  const place = keys.push(key) - 1;
  return texts.then((found) => found[place]);
}

export const storage: KeyValueStorage = {
  async get(key) {
    // The database takes any value, from any page of this address.
    const value = await read(key);
    return typeof value === 'string' ? value : null;
  },
  set: (key, value) => set(key, value),
  remove: (...asked) => delMany(asked),
  keys: async () => (await storedKeys()).filter((key) => typeof key === 'string'),
};
