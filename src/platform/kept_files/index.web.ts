import { createStore, del, get, set } from 'idb-keyval';

import type { KeptFiles } from './types';

/** A database of its own: the texts' one is read whole at times. */
const files = createStore('torvane-files', 'files');
const addresses = new Map<string, string>();

export const keptFiles: KeptFiles = {
  async keep(uri, folder, name) {
    const path = `/${folder}/${name}`;
    await set(path, await (await fetch(uri)).blob(), files);
    return path;
  },
  async addressOf(path) {
    const known = addresses.get(path);
    if (known) return known;
    const blob = await get<Blob>(path, files);
    if (!blob) return undefined;
    // Two may have asked at the same time; an address that nobody knows would keep the picture in memory.
    const address = addresses.get(path) ?? URL.createObjectURL(blob);
    addresses.set(path, address);
    return address;
  },
  async remove(path) {
    const address = addresses.get(path);
    if (address) URL.revokeObjectURL(address);
    addresses.delete(path);
    await del(path, files);
  },
};
