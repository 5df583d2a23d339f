import type { Picture, SoundPacket } from './camera';
import { readFilm } from './film';

/** A picture's units as files keep them, each behind its length. */
export function withLengths(slices: Buffer[]): Buffer {
  return Buffer.concat(
    slices.flatMap((slice) => {
      const length = Buffer.alloc(4);
      length.writeUInt32BE(slice.length);
      return [length, slice];
    }),
  );
}

/** What a decoder must know before the first picture, as FLV and MP4 files carry it. */
export function decoderRecord(): Buffer {
  const { sps, pps } = readFilm();
  const size = (unit: Buffer) => [unit.length >> 8, unit.length & 255];
  return Buffer.from([1, sps[1]!, sps[2]!, sps[3]!, 0xff, 0xe1, ...size(sps), ...sps, 1, ...size(pps), ...pps]);
}

/** AAC of low complexity, 16 kHz, one channel. */
export const SOUND_RECORD = Buffer.from([0x14, 0x08]);

const SOUND_TAG = 8;
const VIDEO_TAG = 9;
const AAC = 0xaf;

function tag(type: number, time: number, head: number[], body: Buffer): Buffer {
  const size = head.length + body.length;
  const at = Math.max(0, Math.round(time));
  const start = Buffer.alloc(11);
  start[0] = type;
  start.writeUIntBE(size, 1, 3);
  start.writeUIntBE(at & 0xffffff, 4, 3);
  start[7] = (at >> 24) & 255;
  const end = Buffer.alloc(4);
  end.writeUInt32BE(size + 11);
  return Buffer.concat([start, Buffer.from(head), body, end]);
}

export function flvStart(sound: boolean): Buffer {
  return Buffer.concat([
    Buffer.from([...Buffer.from('FLV'), 1, sound ? 5 : 1, 0, 0, 0, 9, 0, 0, 0, 0]),
    tag(VIDEO_TAG, 0, [0x17, 0, 0, 0, 0], decoderRecord()),
    ...(sound ? [tag(SOUND_TAG, 0, [AAC, 0], SOUND_RECORD)] : []),
  ]);
}

/** Pictures and sound in the order of their time, which counts from `start`. */
export function flvTags(pictures: Picture[], sounds: SoundPacket[], start: number): Buffer {
  const tags = [
    ...pictures.map(({ at, key, slices }) => {
      const head = [key ? 0x17 : 0x27, 1, 0, 0, 0];
      return { at, bytes: tag(VIDEO_TAG, at - start, head, withLengths(slices)) };
    }),
    ...sounds.map(({ at, bytes }) => ({ at, bytes: tag(SOUND_TAG, at - start, [AAC, 1], bytes) })),
  ];
  return Buffer.concat(tags.sort((a, b) => a.at - b.at).map(({ bytes }) => bytes));
}
