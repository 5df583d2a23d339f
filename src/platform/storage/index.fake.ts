import type { KeyValueStorage } from './types';

const entries = new Map<string, string>();

function working() {
  if (storage.failing) {
    throw new Error('The storage does not work.');
  }
  return entries;
}

export const storage: KeyValueStorage & { entries: Map<string, string>; failing: boolean; reset(): void } = {
  entries,
  /** While set, every operation fails. */
  failing: false,
  get: async (key) => working().get(key) ?? null,
  set: async (key, value) => void working().set(key, value),
  remove: async (...keys) => keys.forEach((key) => working().delete(key)),
  keys: async () => [...working().keys()],
  reset() {
    entries.clear();
    storage.failing = false;
  },
};
