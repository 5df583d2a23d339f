/*
 * Lays a clip out in memory as nested boxes, each a length, a four-letter name and its content.
 * The index comes first and has to state where the media data behind it begins, so it is built
 * twice: once to measure it, once with the real position. Frames and then sound packets lie back
 * to back in the last box, and the tables in the index find them by count, size and one start per
 * track.
 */
import type { Picture, SoundPacket } from './camera';
import { FILM, SOUND } from './film';
import { decoderRecord, SOUND_RECORD, withLengths } from './flv';

/** A whole clip as an MP4 file: all pictures, then all sound, described at the beginning so that it plays while it loads. */
export function mp4File(pictures: Picture[], sounds: SoundPacket[]): Buffer {
  // In milliseconds, since mvhd declares 1000 units a second. The media inside a track count in
  // their own scale, where a picture lasts 1000 units and a sound packet 1024.
  const duration = (pictures.length * 1000) / FILM.rate;
  const frames = pictures.map(({ slices }) => withLengths(slices));
  const packets = sounds.map(({ bytes }) => bytes);
  // The stss table numbers samples from 1, so a key picture at index 0 is listed as 1.
  const keys = pictures.flatMap(({ key }, index) => (key ? [index + 1] : []));
  const head = (offset: number) => {
    const soundAt = offset + frames.reduce((sum, { length }) => sum + length, 0);
    return Buffer.concat([
      box('ftyp', 'isom', u32(512), 'isomiso2avc1mp41'),
      box(
        'moov',
        full('mvhd', 0, u32(0, 0, 1000, duration, 0x10000), u16(0x100, 0), u32(0, 0), MATRIX, u32(0, 0, 0, 0, 0, 0, 3)),
        track(1, duration, FILM.width, FILM.height, [
          media(FILM.rate * 1000, pictures.length * 1000, 'vide', full('vmhd', 1, u32(0, 0)), [
            full('stsd', 0, u32(1), videoEntry()),
            ...samples(frames, 1000, offset),
            full('stss', 0, u32(keys.length, ...keys)),
          ]),
        ]),
        ...(packets.length
          ? [
              track(2, duration, 0, 0, [
                media(SOUND.rate, packets.length * 1024, 'soun', full('smhd', 0, u32(0)), [
                  full('stsd', 0, u32(1), soundEntry()),
                  ...samples(packets, 1024, soundAt),
                ]),
              ]),
            ]
          : []),
      ),
    ]);
  };
  // Measuring with 0 works because an offset takes four bytes whatever its value. The 8 are the
  // length and name of the mdat box, which stand before the first frame.
  const start = head(0).length + 8;
  return Buffer.concat([head(start), box('mdat', ...frames, ...packets)]);
}

const MATRIX = u32(0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000);

function track(id: number, duration: number, width: number, height: number, content: Buffer[]) {
  const sound = width ? 0 : 0x100;
  const sides = u32(width * 65536, height * 65536);
  return box('trak', full('tkhd', 7, u32(0, 0, id, 0, duration, 0, 0), u16(0, 0, sound, 0), MATRIX, sides), ...content);
}

function media(scale: number, duration: number, kind: string, header: Buffer, content: Buffer[]) {
  const place = box('dinf', full('dref', 0, u32(1), full('url ', 1)));
  return box(
    'mdia',
    full('mdhd', 0, u32(0, 0, scale, duration), u16(0x55c4, 0)),
    full('hdlr', 0, u32(0), kind, u32(0, 0, 0), '\0'),
    box('minf', header, place, box('stbl', ...content)),
  );
}

/** All samples last equally long and lie in one piece. */
function samples(parts: Buffer[], each: number, offset: number): Buffer[] {
  // One chunk holds every sample, so stco needs a single offset; the data must be joined in the
  // same order as these sizes.
  return [
    full('stts', 0, u32(1, parts.length, each)),
    full('stsc', 0, u32(1, 1, parts.length, 1)),
    full('stsz', 0, u32(0, parts.length, ...parts.map(({ length }) => length))),
    full('stco', 0, u32(1, offset)),
  ];
}

function videoEntry() {
  const size = u16(FILM.width, FILM.height);
  const dots = u32(0x480000, 0x480000, 0);
  const name = Buffer.alloc(32);
  const start = [u32(0), u16(0, 1), u32(0, 0, 0, 0), size, dots, u16(1), name, u16(24, 0xffff)];
  return box('avc1', ...start, box('avcC', decoderRecord()));
}

function soundEntry() {
  const config = part(5, SOUND_RECORD);
  const decoder = part(4, Buffer.from([0x40, 0x15, 0, 0, 0]), u32(32_000, 16_000), config);
  const stream = part(3, u16(1), Buffer.from([0]), decoder, part(6, Buffer.from([2])));
  return box('mp4a', u32(0), u16(0, 1), u32(0, 0), u16(1, 16, 0, 0), u32(SOUND.rate * 65536), full('esds', 0, stream));
}

/**
 * The length gets one byte, of which MPEG-4 uses seven bits, so a body must stay below 128 bytes;
 * the largest here has 25.
 */
function part(kind: number, ...content: Buffer[]) {
  const body = Buffer.concat(content);
  return Buffer.concat([Buffer.from([kind, body.length]), body]);
}

function box(name: string, ...content: (Buffer | string)[]): Buffer {
  const body = Buffer.concat(content.map((one) => (typeof one === 'string' ? Buffer.from(one) : one)));
  return Buffer.concat([u32(body.length + 8), Buffer.from(name), body]);
}

const full = (name: string, flags: number, ...content: (Buffer | string)[]) => box(name, u32(flags), ...content);

function u32(...values: number[]): Buffer {
  const bytes = Buffer.alloc(values.length * 4);
  // The shift drops a fraction, which the clip's duration may have, and keeps the value within 32
  // bits.
  values.forEach((value, index) => bytes.writeUInt32BE(value >>> 0, index * 4));
  return bytes;
}

function u16(...values: number[]): Buffer {
  const bytes = Buffer.alloc(values.length * 2);
  values.forEach((value, index) => bytes.writeUInt16BE(value, index * 2));
  return bytes;
}
