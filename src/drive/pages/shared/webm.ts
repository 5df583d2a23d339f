/**
 * Cuts clips out of a film that a browser's recorder delivers in pieces. WebM is a row of elements, each an id, a size and
 * a content: a head, then clusters that each begin with a whole picture and say when. A piece can end anywhere, even
 * within an id, and only the first one holds the head.
 */
const CLUSTER = 0x1f43b675;
const CLUSTER_TIME = 0xe7;
const BLOCK = 0xa3;
const INFO = 0x1549a966;
const DURATION = [0x44, 0x89, 0x88];

interface Element {
  id: number;
  /** Where its content begins and ends; a live film's clusters don't say where they end. */
  start: number;
  end: number;
}

function number(bytes: Uint8Array, from: number, length: number) {
  let value = 0;
  for (let at = from; at < from + length; at += 1) value = value * 256 + (bytes[at] ?? 0);
  return value;
}

/** The zeros before a number's first bit say how many bytes follow. */
const lengthAt = (bytes: Uint8Array, at: number) => Math.clz32(bytes[at] ?? 0) - 23;

/** Undefined where the film breaks off, or is none. */
function elementAt(bytes: Uint8Array, at: number): Element | undefined {
  const idLength = lengthAt(bytes, at);
  const sizeAt = at + idLength;
  const sizeLength = lengthAt(bytes, sizeAt);
  if (idLength > 4 || sizeLength > 8) return undefined;
  const size = number(bytes, sizeAt, sizeLength) - 2 ** (7 * sizeLength);
  const start = sizeAt + sizeLength;
  const isOpen = size >= 2 ** (7 * sizeLength) - 1;
  return { id: number(bytes, at, idLength), start, end: isOpen ? Infinity : start + size };
}

function find(bytes: Uint8Array, id: number) {
  for (let at = bytes.indexOf(id >>> 24); at >= 0; at = bytes.indexOf(id >>> 24, at + 1)) {
    if (number(bytes, at, 4) === id) return at;
  }
  return -1;
}

function joined(pieces: readonly Uint8Array[]) {
  const whole = new Uint8Array(pieces.reduce((sum, piece) => sum + piece.length, 0));
  let at = 0;
  for (const piece of pieces) {
    whole.set(piece, at);
    at += piece.length;
  }
  return whole;
}

/** What every clip begins with, from the beginning of a film; undefined while it hasn't all come. */
export function headOf(film: Uint8Array) {
  const end = find(film, CLUSTER);
  return end < 0 ? undefined : film.slice(0, end);
}

/** Players that aren't told how long a film is show no length and can't go to a place in it. */
function withDuration(head: Uint8Array, milliseconds: number) {
  const info = find(head, INFO);
  const size = head[info + 4] ?? 0;
  const added = DURATION.length + 8;
  // A size of one byte holds up to 126.
  if (info < 0 || size < 0x80 || size + added > 0xfe) return head;
  const duration = new Uint8Array(added);
  duration.set(DURATION);
  new DataView(duration.buffer).setFloat64(DURATION.length, milliseconds);
  return joined([head.slice(0, info + 4), Uint8Array.of(size + added), duration, head.slice(info + 5)]);
}

/**
 * A film of its own from a stretch out of the middle of another: it begins with the first whole picture there, at time 0,
 * and ends with the last whole block. The stretch itself is changed.
 */
export function clipOf(head: Uint8Array, film: Uint8Array) {
  const begin = find(film, CLUSTER);
  if (begin < 0) throw new Error('There is no whole picture yet.');
  let end = begin;
  let firstTime: number | undefined;
  let clusterTime = 0;
  let last = 0;
  let frame = 0;
  for (let at = begin; at < film.length;) {
    const element = elementAt(film, at);
    if (element?.id === CLUSTER) {
      at = element.start;
      continue;
    }
    if (!element || element.end > film.length) break;
    if (element.id === CLUSTER_TIME) {
      const time = number(film, element.start, element.end - element.start);
      firstTime ??= time;
      clusterTime = time - firstTime;
      let rest = clusterTime;
      for (let byte = element.end - 1; byte >= element.start; byte -= 1) {
        film[byte] = rest % 256;
        rest = Math.floor(rest / 256);
      }
    }
    if (element.id === BLOCK) {
      // Behind the number of its track stands the time since its cluster's.
      const time = clusterTime + number(film, element.start + 1, 2);
      frame = time - last;
      last = time;
    }
    at = element.end;
    end = at;
  }
  return joined([withDuration(head, last + frame), film.subarray(begin, end)]);
}
