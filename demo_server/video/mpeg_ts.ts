/*
 * Turns one stretch of pictures and sound into a run of fixed-size packets that can be read
 * without an earlier segment. Two tables go first, because a player learns from them which packet
 * numbers carry picture and sound. The frames follow in order of time, each wrapped with its own
 * time and then cut into packets. The packet counters live for one call and are kept per packet
 * number.
 */
import type { Picture, SoundPacket } from './camera';
import { readFilm } from './film';

/** Segments of an HLS stream: MPEG-TS, one programme of a picture and perhaps a sound. */
const PACKET = 188;
const TABLES = 0;
const PROGRAMME = 0x1000;
const VIDEO = 0x100;
const AUDIO = 0x101;
const H264 = 0x1b;
const AAC = 0x0f;
const UNIT_MARK = Buffer.from([0, 0, 0, 1]);
/** Begins every picture; some players look for it. */
const DELIMITER = Buffer.from([9, 0xf0]);

export function tsSegment(pictures: Picture[], sounds: SoundPacket[]): Buffer {
  const { sps, pps } = readFilm();
  const counters = new Map<number, number>();
  const packets: Buffer[] = [];
  // Only the first packet of a unit carries the start flag and the clock. The counter has four
  // bits, so 15 is followed by 0.
  const put = (pid: number, data: Buffer, clock?: number) => {
    for (let at = 0, first = true; at < data.length; first = false) {
      const made = packet(pid, data.subarray(at), first, counters.get(pid) ?? 0, first ? clock : undefined);
      counters.set(pid, ((counters.get(pid) ?? 0) + 1) & 15);
      packets.push(made.bytes);
      at += made.taken;
    }
  };
  put(TABLES, table(0, 1, [0, 1, 0xe0 | (PROGRAMME >> 8), PROGRAMME & 255]));
  const streams = [[H264, VIDEO], ...(sounds.length ? [[AAC, AUDIO]] : [])] as [number, number][];
  const listed = streams.flatMap(([kind, pid]) => [kind, 0xe0 | (pid >> 8), pid & 255, 0xf0, 0]);
  put(PROGRAMME, table(2, 1, [0xe0 | (VIDEO >> 8), VIDEO & 255, 0xf0, 0, ...listed]));

  const parts = [
    ...pictures.map(({ at, key, slices }) => ({
      at,
      pid: VIDEO,
      units: [DELIMITER, ...(key ? [sps, pps] : []), ...slices],
    })),
    ...sounds.map(({ at, bytes }) => ({ at, pid: AUDIO, units: [bytes] })),
  ].sort((a, b) => a.at - b.at);
  for (const { at, pid, units } of parts) {
    // Milliseconds become ticks of 90 kHz: 1000 ms give 90000.
    const clock = Math.round(at * 90);
    if (pid === VIDEO) put(pid, timed(0xe0, clock, Buffer.concat(units.flatMap((unit) => [UNIT_MARK, unit]))), clock);
    else put(pid, timed(0xc0, clock, Buffer.concat([soundHead(units[0]!.length), units[0]!])));
  }
  return Buffer.concat(packets);
}

/** 188 bytes; what the data does not fill is stuffing before it. */
function packet(pid: number, data: Buffer, first: boolean, counter: number, clock?: number) {
  const clockSize = clock === undefined ? 0 : 8;
  const taken = Math.min(data.length, PACKET - 4 - clockSize);
  // Ten bytes without a clock leave 174 to fill: a length byte of 173, a flags byte of 0 and 172
  // bytes of 0xff. With just one byte to fill, the length is 0 and there is no flags byte.
  const extra = PACKET - 4 - taken;
  const bytes = Buffer.alloc(PACKET, 0xff);
  bytes.set([0x47, (first ? 0x40 : 0) | (pid >> 8), pid & 255, (extra ? 0x30 : 0x10) | counter]);
  if (extra) bytes[4] = extra - 1;
  if (extra > 1) bytes[5] = clock === undefined ? 0 : 0x50;
  if (clock !== undefined) {
    // The clock has 33 bits, more than bitwise operators can hold, hence the division: the upper
    // 32 go into four bytes, the last into the top bit of the next.
    const base = clock % 2 ** 33;
    bytes.writeUInt32BE(Math.floor(base / 2), 6);
    bytes.set([((base % 2) << 7) | 0x7e, 0], 10);
  }
  data.copy(bytes, PACKET - taken, 0, taken);
  return { bytes, taken };
}

/** One frame with the time at which it is shown; a length of 0 means that it goes on until the next one. */
function timed(stream: number, clock: number, data: Buffer): Buffer {
  // Ahead of the programme's clock, so that there is time to decode.
  const time = (clock + 45_000) % 2 ** 33;
  const high = Math.floor(time / 2 ** 30);
  const low = time % 2 ** 30;
  // The 8 are the three header bytes after the size and the five of the time. Only video may leave
  // the size open, and a large picture would not fit into its 16 bits.
  const size = stream === 0xe0 ? 0 : data.length + 8;
  return Buffer.concat([
    Buffer.from([0, 0, 1, stream, size >> 8, size & 255, 0x80, 0x80, 5, 0x21 | (high << 1)]),
    Buffer.from([low >> 22, ((low >> 14) & 0xfe) | 1, (low >> 7) & 255, ((low << 1) & 0xfe) | 1]),
    data,
  ]);
}

function soundHead(length: number): Buffer {
  // The size includes the seven bytes of this header: 200 bytes of sound are announced as 207.
  const size = length + 7;
  return Buffer.from([0xff, 0xf1, 0x60, 0x40 | (size >> 11), (size >> 3) & 255, ((size & 7) << 5) | 0x1f, 0xfc]);
}

function table(id: number, programme: number, content: number[]): Buffer {
  // Counts what follows the size field: five header bytes, the content and the four of the
  // checksum.
  const size = content.length + 9;
  const body = Buffer.from([id, 0xb0 | (size >> 8), size & 255, 0, programme, 0xc1, 0, 0, ...content]);
  const sum = Buffer.alloc(4);
  sum.writeUInt32BE(checksum(body));
  return Buffer.concat([Buffer.from([0]), body, sum]);
}

function checksum(bytes: Buffer): number {
  // The first XOR makes this a signed 32-bit number, so a negative sum means that its top bit is
  // set. The final shift makes it unsigned again for writing.
  let sum = 0xffffffff;
  for (const byte of bytes) {
    sum ^= byte << 24;
    for (let bit = 0; bit < 8; bit++) sum = (sum << 1) ^ (sum < 0 ? 0x04c11db7 : 0);
  }
  return sum >>> 0;
}
