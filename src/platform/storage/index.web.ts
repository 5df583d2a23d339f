import { delMany, getMany, set } from 'idb-keyval';

import type { KeyValueStorage } from './types';

let keys: string[] = [];
let texts: Promise<(string | undefined)[]> | undefined;

/** What is asked for in one go is read in one go: a start asks for twenty texts, and each reading has its price. */
function read(key: string): Promise<string | undefined> {
  texts ??= Promise.resolve().then(() => {
    const asked = keys;
    keys = [];
    texts = undefined;
    return getMany<string>(asked);
  });
  const place = keys.push(key) - 1;
  return texts.then((found) => found[place]);
}

export const storage: KeyValueStorage = {
  get: async (key) => (await read(key)) ?? null,
  set: (key, value) => set(key, value),
  remove: (...asked) => delMany(asked),
};
