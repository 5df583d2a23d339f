/*
 * Keeps files as Blobs, each under an object URL that serves as its uri. `download` and `write`
 * register their results through `keep`, and `blob` finds them again for `size` and `read`. File
 * names play no part, so two files of one name stand side by side until `remove`.
 */
import type { Files } from './types';

/** A page has no folder of its own: files live in the browser's memory as long as the page. */
const blobs = new Map<string, Blob>();

function blob(uri: string) {
  const found = blobs.get(uri);
  if (!found) {
    throw new Error('There is no such file.');
  }
  return found;
}

function keep(whole: Blob) {
  const uri = URL.createObjectURL(whole);
  blobs.set(uri, whole);
  return uri;
}

/**
 * `atob` gives one character for each byte, with a code from 0 to 255.
 */
const bytesOf = (base64: string) => Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));

export const files: Files = {
  async download(url, _fileName, onProgress) {
    // A browser's cache stores whole addresses in the clear.
    const response = await fetch(url, { cache: 'no-store' });
    if (!response.ok || !response.body) throw new Error(`The server answered with status ${response.status}.`);
    // A missing or unreadable length comes out as 0 or NaN, and both turn into undefined: total
    // unknown.
    const total = Number(response.headers.get('Content-Length')) || undefined;
    const reader = response.body.getReader();
    const parts: Uint8Array<ArrayBuffer>[] = [];
    let downloaded = 0;
    // Read piece by piece for the sake of progress: pieces of 3 and 4 bytes report 3, then 7.
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value);
      downloaded += part.value.length;
      onProgress?.({ downloaded, total });
    }
    return keep(new Blob(parts, { type: response.headers.get('Content-Type') ?? '' }));
  },
  write: async (content) => keep(new Blob([typeof content === 'string' ? bytesOf(content) : content])),
  size: async (uri) => blob(uri).size,
  read: async (uri, from, length) =>
    new Uint8Array(
      await blob(uri)
        .slice(from, from + length)
        .arrayBuffer(),
    ),
  async remove(uri) {
    // The URL alone would keep the Blob in memory, so both have to go.
    URL.revokeObjectURL(uri);
    blobs.delete(uri);
  },
};
