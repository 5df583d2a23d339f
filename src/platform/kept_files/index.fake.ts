import type { KeptFiles } from './types';

interface Controls {
  /** What is kept: path and the address that it was copied from. */
  kept: Map<string, string>;
  /** Addresses that cannot be copied. */
  broken: Set<string>;
  reset(): void;
}

export const keptFiles: KeptFiles & Controls = {
  kept: new Map(),
  broken: new Set(),
  async keep(uri, folder, name) {
    if (keptFiles.broken.has(uri)) throw new Error('There is no such file.');
    const path = `/documents/${folder}/${name}`;
    keptFiles.kept.set(path, uri);
    return path;
  },
  addressOf: async (path) => (keptFiles.kept.has(path) ? `file://${path}` : undefined),
  remove: async (path) => void keptFiles.kept.delete(path),
  reset() {
    keptFiles.kept.clear();
    keptFiles.broken.clear();
  },
};
