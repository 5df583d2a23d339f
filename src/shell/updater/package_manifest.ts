/**
 * The manifest of an Android package is XML in a binary form: chunks that each begin with a type, the length of their
 * head and their whole length. Texts stand together in a pool and are named by their place in it.
 */
const POOL = 0x0001;
const XML = 0x0003;
const START_ELEMENT = 0x0102;

const UTF8 = 0x100;
const TEXT_VALUE = 3;
const NONE = 0xffffffff;

/** The package name that a binary manifest declares. Fails on bytes that are none. */
export function packageNameIn(manifest: Uint8Array): string | undefined {
  const view = new DataView(manifest.buffer, manifest.byteOffset, manifest.byteLength);
  if (view.getUint16(0, true) !== XML) return undefined;
  let textAt: (place: number) => string = () => '';
  let at = view.getUint16(2, true);
  while (at < view.byteLength) {
    const type = view.getUint16(at, true);
    const length = view.getUint32(at + 4, true);
    if (type === POOL) textAt = readPool(view, at);
    // The first element is the one that names the package.
    if (type === START_ELEMENT) return packageAttribute(view, at + view.getUint16(at + 2, true), textAt);
    if (length < 8) return undefined;
    at += length;
  }
  return undefined;
}

function packageAttribute(view: DataView, element: number, textAt: (place: number) => string) {
  if (textAt(view.getUint32(element + 4, true)) !== 'manifest') return undefined;
  const first = element + view.getUint16(element + 8, true);
  const size = view.getUint16(element + 10, true);
  const count = view.getUint16(element + 12, true);
  for (let attribute = first; attribute < first + size * count; attribute += size) {
    const isOwn = view.getUint32(attribute, true) === NONE;
    if (!isOwn || textAt(view.getUint32(attribute + 4, true)) !== 'package') continue;
    return view.getUint8(attribute + 15) === TEXT_VALUE ? textAt(view.getUint32(attribute + 16, true)) : undefined;
  }
  return undefined;
}

function readPool(view: DataView, pool: number) {
  const count = view.getUint32(pool + 8, true);
  const isUtf8 = (view.getUint32(pool + 16, true) & UTF8) !== 0;
  const texts = pool + view.getUint32(pool + 20, true);
  const offsets = pool + view.getUint16(pool + 2, true);
  return (place: number) => {
    if (place >= count) return '';
    const start = texts + view.getUint32(offsets + place * 4, true);
    return isUtf8 ? narrowText(view, start) : wideText(view, start);
  };
}

/** Names of packages and elements are plain letters, one byte each. */
function narrowText(view: DataView, start: number) {
  // Its length stands there twice, in characters and in bytes; a long one takes two bytes each time.
  let at = start + (view.getUint8(start) & 0x80 ? 2 : 1);
  const first = view.getUint8(at++);
  const length = first & 0x80 ? ((first & 0x7f) << 8) | view.getUint8(at++) : first;
  return characters(length, (place) => view.getUint8(at + place));
}

function wideText(view: DataView, start: number) {
  const length = view.getUint16(start, true);
  return characters(length, (place) => view.getUint16(start + 2 + place * 2, true));
}

const characters = (length: number, at: (place: number) => number) =>
  Array.from({ length }, (_, place) => String.fromCharCode(at(place))).join('');
