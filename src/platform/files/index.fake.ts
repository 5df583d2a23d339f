/*
 * Keeps files in two maps, so that tests can lay out what a server offers and see what was stored.
 * `download` takes bytes from `served` and puts them into `kept`, `write` goes straight to `kept`,
 * and the other methods look there by uri.
 */
import type { Files } from './types';

interface Controls {
  /** What lies at each address; any other address answers "not found". */
  served: Map<string, Uint8Array>;
  /** What lies in the cache folder, by uri. */
  kept: Map<string, Uint8Array>;
  reset(): void;
}

function kept(uri: string) {
  const bytes = files.kept.get(uri);
  if (!bytes) {
    throw new Error('There is no such file.');
  }
  return bytes;
}

/**
 * The uri follows from the name alone, so a second file of the same name replaces the first.
 */
function keep(bytes: Uint8Array, fileName: string) {
  const uri = `file:///cache/downloads/${fileName}`;
  files.kept.set(uri, bytes);
  return uri;
}

export const files: Files & Controls = {
  served: new Map(),
  kept: new Map(),
  async download(url, fileName, onProgress) {
    const bytes = files.served.get(url);
    if (!bytes) {
      throw new Error('The server answered with status 404.');
    }
    // Two reports, half and whole: 5 bytes give 2 of 5, then 5 of 5.
    onProgress?.({ downloaded: Math.floor(bytes.length / 2), total: bytes.length });
    onProgress?.({ downloaded: bytes.length, total: bytes.length });
    return keep(bytes, fileName);
  },
  write: async (content, fileName) =>
    keep(typeof content === 'string' ? new Uint8Array(Buffer.from(content, 'base64')) : content, fileName),
  size: async (uri) => kept(uri).length,
  // A slice stops at the end: of 5 bytes, 10 asked for from 3 give 2.
  read: async (uri, from, length) => kept(uri).slice(from, from + length),
  remove: async (uri) => void files.kept.delete(uri),
  reset() {
    files.served.clear();
    files.kept.clear();
  },
};
