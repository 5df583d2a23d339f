/*
 * Serves the built application from a folder and keeps what it has read in memory, plain and,
 * where it pays, compressed. For each request the returned function decodes the path, has load
 * find the file, and falls back to index.html for a route.
 */
import { readFileSync, statSync } from 'node:fs';
import { extname, join, normalize, sep } from 'node:path';
import { gzipSync } from 'node:zlib';

import type { DemoReply } from '../types';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
};
/**
 * The other pictures, sound, video and woff2 are compressed already and would gain next to
 * nothing.
 */
const PACKED = /^(text|application|image\/svg|font\/ttf)/;

interface Kept {
  changed: number;
  plain: Buffer;
  packed?: Buffer;
}

/** The built application. Names with a fingerprint may be kept for ever, the page itself is asked for each time. */
export function webFiles(folder: string) {
  const kept = new Map<string, Kept>();
  const load = (file: string): Kept | undefined => {
    const info = statSync(file, { throwIfNoEntry: false });
    if (!info?.isFile()) return undefined;
    let entry = kept.get(file);
    // Also true when nothing is kept yet; a rebuilt file is therefore read again without a
    // restart.
    if (entry?.changed !== info.mtimeMs) {
      const plain = readFileSync(file);
      const packed = PACKED.test(TYPES[extname(file)] ?? '') ? gzipSync(plain) : undefined;
      kept.set(file, (entry = { changed: info.mtimeMs, plain, packed }));
    }
    return entry;
  };
  return (address: string, gzip: boolean): DemoReply | undefined => {
    const path = decoded(address);
    const file = normalize(join(folder, path));
    // Compared after decoding and normalizing, when ".." is resolved. The separator keeps a
    // neighbour such as "app-old" from passing as part of "app"; `folder` must come without one at
    // its end.
    const inside = file.startsWith(normalize(folder) + sep);
    const found = inside ? load(file) : undefined;
    // A route of the application opens the page; a missing file is an error and must look like one.
    if (!found && extname(path)) return undefined;
    const name = found ? file : join(folder, 'index.html');
    const entry = found ?? load(name);
    if (!entry) return { status: 404, body: `There is no built application in ${folder}. "npm start" builds it.` };
    // Twelve or more hex digits between a dot or hyphen and a dot, as in "main-0123456789ab.js".
    const lasting = /[.-][0-9a-f]{12,}\./.test(name);
    const packed = gzip ? entry.packed : undefined;
    return {
      status: 200,
      type: TYPES[extname(name)] ?? 'application/octet-stream',
      body: packed ?? entry.plain,
      headers: {
        'Cache-Control': lasting ? 'public, max-age=31536000, immutable' : 'no-cache',
        Vary: 'Accept-Encoding',
        ...(packed ? { 'Content-Encoding': 'gzip' } : {}),
      },
    };
  };
}

function decoded(address: string): string {
  try {
    return decodeURIComponent(address);
  } catch {
    // A malformed escape such as "%zz" makes decodeURIComponent throw; the address is then looked
    // up as it came.
    return address;
  }
}
