import { inflateSync } from 'fflate';

import { files } from '@/platform/files';

import { packageNameIn } from './package_manifest';

/** A package is a zip archive: its end record points to the directory, whose entries point to their files. */
const END = 0x06054b50;
const END_SIZE = 22;
const LONGEST_COMMENT = 0xffff;
const ENTRY = 0x02014b50;
const ENTRY_SIZE = 46;
const FILE_SIZE = 30;
const DEFLATED = 8;

/** More than any real one; a made-up size must not fill the phone's memory. */
const LARGEST_PART = 16 * 1024 * 1024;

/**
 * The package name of a downloaded Android package, undefined for a file that is none. Only the parts that tell are
 * read: packages are larger than the memory that a cheap phone can spare.
 */
export async function packageNameOf(uri: string): Promise<string | undefined> {
  try {
    const manifest = await readEntry(uri, 'AndroidManifest.xml');
    return manifest && packageNameIn(manifest);
  } catch {
    return undefined;
  }
}

async function readEntry(uri: string, wanted: string) {
  const directory = await readDirectory(uri);
  for (let at = 0; directory && at < directory.byteLength;) {
    if (directory.getUint32(at, true) !== ENTRY) return undefined;
    const nameLength = directory.getUint16(at + 28, true);
    if (latin(directory, at + ENTRY_SIZE, nameLength) === wanted) {
      const isDeflated = directory.getUint16(at + 10, true) === DEFLATED;
      const packed = directory.getUint32(at + 20, true);
      const unpacked = directory.getUint32(at + 24, true);
      const file = directory.getUint32(at + 42, true);
      const head = await readPart(uri, file, FILE_SIZE);
      const start = file + FILE_SIZE + head.getUint16(26, true) + head.getUint16(28, true);
      const content = bytesOf(await readPart(uri, start, packed));
      if (unpacked > LARGEST_PART) return undefined;
      return isDeflated ? inflateSync(content, { out: new Uint8Array(unpacked) }) : content;
    }
    at += ENTRY_SIZE + nameLength + directory.getUint16(at + 30, true) + directory.getUint16(at + 32, true);
  }
  return undefined;
}

async function readDirectory(uri: string) {
  const size = await files.size(uri);
  const length = Math.min(size, END_SIZE + LONGEST_COMMENT);
  const tail = await readPart(uri, size - length, length);
  for (let at = length - END_SIZE; at >= 0; at--) {
    if (tail.getUint32(at, true) === END) {
      return readPart(uri, tail.getUint32(at + 16, true), tail.getUint32(at + 12, true));
    }
  }
  return undefined;
}

async function readPart(uri: string, from: number, length: number) {
  if (length > LARGEST_PART) throw new RangeError('No package has a part of this size.');
  const bytes = await files.read(uri, from, length);
  return new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
}

const bytesOf = (view: DataView) => new Uint8Array(view.buffer, view.byteOffset, view.byteLength);

const latin = (view: DataView, start: number, length: number) =>
  String.fromCharCode(...bytesOf(view).subarray(start, start + length));
