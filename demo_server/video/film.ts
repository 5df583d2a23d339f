import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The road film and the engine's sound, cut into pictures and packets; both repeat without a seam. */
export const FILM = { width: 480, height: 272, rate: 15, group: 30, captionRows: 2 } as const;
/** Milliseconds of a group of pictures, which can be decoded without those before it. */
export const GROUP_MS = (FILM.group / FILM.rate) * 1000;
export const SOUND = { rate: 16_000, packetMs: 64 } as const;

export interface Film {
  sps: Buffer;
  pps: Buffer;
  /** The slices of each picture, from top to bottom. */
  pictures: Buffer[][];
  sound: Buffer[];
}

const file = (name: string) => readFileSync(join(__dirname, name));

let film: Film | undefined;

/** Read when the first video is asked for. */
export function readFilm(): Film {
  return (film ??= { ...readPictures(file('road.h264')), sound: readSound(file('engine.aac')) });
}

const enum Unit {
  Slice = 1,
  KeySlice = 5,
  Sequence = 7,
  Picture = 8,
}

export const unitType = (unit: Buffer) => unit[0]! & 31;

function readPictures(bytes: Buffer): Omit<Film, 'sound'> {
  const units: Buffer[] = [];
  const mark = Buffer.from([0, 0, 1]);
  for (let at = bytes.indexOf(mark); at >= 0;) {
    const next = bytes.indexOf(mark, at + 3);
    let end = next < 0 ? bytes.length : next;
    while (bytes[end - 1] === 0) end--;
    units.push(bytes.subarray(at + 3, end));
    at = next;
  }
  const [sps, pps] = [Unit.Sequence, Unit.Picture].map((type) => units.find((unit) => unitType(unit) === type));
  if (!sps || !pps) throw new Error('The film has no parameter sets');
  const pictures: Buffer[][] = [];
  for (const unit of units) {
    if (unitType(unit) !== Unit.Slice && unitType(unit) !== Unit.KeySlice) continue;
    // The first block of a picture has the number 0, which is written as a single 1.
    if (unit[1]! & 128) pictures.push([]);
    pictures.at(-1)?.push(unit);
  }
  return { sps, pps, pictures };
}

/** The packets of the second half: the first ones only lead in. */
function readSound(bytes: Buffer): Buffer[] {
  const packets: Buffer[] = [];
  for (let at = 0; at + 7 <= bytes.length;) {
    const size = ((bytes[at + 3]! & 3) << 11) | (bytes[at + 4]! << 3) | (bytes[at + 5]! >> 5);
    packets.push(bytes.subarray(at + 7, at + size));
    at += size;
  }
  return packets.slice(125, 250);
}
