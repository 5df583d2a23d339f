/*
 * Notes by name what the application saves, with the bytes that the fake `files` keeps under the
 * uri.
 */
import { files } from '../files/index.fake';
import type { Gallery } from './types';

interface Controls {
  permitted: boolean;
  /** What was saved, by name. */
  saved: Map<string, Uint8Array | undefined>;
  reset(): void;
}

export const gallery: Gallery & Controls = {
  permitted: true,
  saved: new Map(),
  askPermission: async () => gallery.permitted,
  async add(uri, filename) {
    // An unknown uri does not fail: the name is noted with undefined.
    gallery.saved.set(filename, files.kept.get(uri));
    return { filename, path: `DCIM/${filename}` };
  },
  reset() {
    gallery.permitted = true;
    gallery.saved.clear();
  },
};
