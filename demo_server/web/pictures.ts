/*
 * Draws a road scene from a name and a width and encodes it as PNG without any image library.
 * picture answers from memory where it can; otherwise draw paints from back to front into a buffer
 * of RGB rows, write puts the name on top, and pngOf wraps the rows into a file. All variation
 * comes from chance, fed with a seed made from the name.
 */
import { crc32, deflateSync } from 'node:zlib';

import { chance } from '../world/random';

/** Pictures made by code: a road as a vehicle's camera sees it, with its name written below. */
type Colour = readonly [red: number, green: number, blue: number];

const known = new Map<string, Buffer>();

export function picture(name: string, width: number): Buffer {
  const key = `${name}?${width}`;
  let png = known.get(key);
  if (!png) {
    // Looked at before adding, so the map holds 201 pictures at most and then starts again from
    // nothing.
    if (known.size > 200) known.clear();
    known.set(key, (png = draw(name, width)));
  }
  return png;
}

function draw(name: string, width: number): Buffer {
  const height = Math.round(width * 0.5625);
  // A 32-bit hash of the name: "a" gives 7 * 31 + 97 = 314. Math.imul and the "| 0" keep it a
  // whole number however long the name is.
  const seed = [...name].reduce((sum, letter) => (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0, 7);
  const night = chance(seed, 1) < 0.3;
  const sky: Colour = night ? [22, 28, 52] : [132 + chance(seed, 2) * 60, 186, 226];
  const ground: Colour = night ? [24, 40, 30] : [112, 150 + chance(seed, 3) * 30, 92];
  // Every row has one byte more than its pixels, the PNG filter type, which stays zero: 2881 bytes
  // for a width of 960.
  const pixels = Buffer.alloc(height * (width * 3 + 1));
  const set = (x: number, y: number, colour: Colour) => {
    // Without this, a box reaching over the right edge would go on in the next row.
    if (x < 0 || y < 0 || x >= width || y >= height) return;
    const at = y * (width * 3 + 1) + 1 + x * 3;
    colour.forEach((value, channel) => (pixels[at + channel] = value));
  };
  const box = (left: number, top: number, wide: number, high: number, colour: Colour) => {
    for (let y = Math.round(top); y < top + high; y++)
      for (let x = Math.round(left); x < left + wide; x++) set(x, y, colour);
  };
  const horizon = height * 0.42;
  const bend = (chance(seed, 4) - 0.5) * width * 0.5;
  for (let y = 0; y < height; y++) {
    // Runs from 0 at the horizon to 1 at the bottom edge. The road's half width grows with it from
    // 0.02 to 0.5 of the picture, and the bend fades out towards the viewer.
    const near = Math.max(0, (y - horizon) / (height - horizon));
    const middle = width / 2 + bend * (1 - near) ** 2;
    const half = width * (0.02 + 0.48 * near);
    // The quotient falls from 100 at the horizon to about 7.4 at the bottom, and even whole
    // numbers are painted; so the dashes grow longer as they come nearer.
    const dash = Math.floor(8 / (near + 0.08)) % 2 === 0;
    for (let x = 0; x < width; x++) {
      const away = Math.abs(x - middle);
      const road: Colour = away < half * 0.025 && dash ? [240, 236, 210] : [74, 76, 82];
      set(x, y, y < horizon ? sky : away < half ? road : ground);
    }
  }
  for (let i = 0; i < 9; i++) {
    const tall = height * (0.08 + 0.22 * chance(seed, 5, i));
    const shade = 90 + chance(seed, 6, i) * 90;
    box((width * i) / 9, horizon - tall, width / 10, tall, night ? [40, 44, 66] : [shade, shade - 8, shade - 20]);
  }
  const car = width * (0.08 + 0.08 * chance(seed, 7));
  const left = width * (0.42 + 0.12 * chance(seed, 8));
  box(left, height * 0.55, car, car * 0.7, [190, 40 + chance(seed, 9) * 120, 40]);
  box(left + car * 0.12, height * 0.55 + car * 0.08, car * 0.76, car * 0.24, [30, 36, 44]);
  box(0, height * 0.9, width, height * 0.1, [12, 14, 18]);
  write(name, width * 0.02, height * 0.925, Math.max(1, Math.round(height / 100)), box);
  return pngOf(pixels, width, height);
}

/** Digits and the few signs of a file name's date, three dots wide and five high. */
const GLYPHS: Record<string, readonly number[]> = {
  '0': [7, 5, 5, 5, 7],
  '1': [2, 6, 2, 2, 7],
  '2': [7, 1, 7, 4, 7],
  '3': [7, 1, 7, 1, 7],
  '4': [5, 5, 7, 1, 1],
  '5': [7, 4, 7, 1, 7],
  '6': [7, 4, 7, 5, 7],
  '7': [7, 1, 2, 2, 2],
  '8': [7, 5, 7, 5, 7],
  '9': [7, 5, 7, 1, 7],
  '-': [0, 0, 7, 0, 0],
  _: [0, 0, 0, 0, 7],
};

function write(
  text: string,
  left: number,
  top: number,
  dot: number,
  box: (left: number, top: number, wide: number, high: number, colour: Colour) => void,
) {
  let x = left;
  for (const letter of text) {
    const rows = GLYPHS[letter];
    // A sign without a glyph takes no room either: "home-1" is written as "-1".
    if (!rows) continue;
    // The highest of the three bits is the left dot: 5 sets the two outer ones, 2 the middle one.
    rows.forEach((bits, y) => {
      for (let column = 0; column < 3; column++)
        if (bits & (4 >> column)) box(x + column * dot, top + y * dot, dot, dot, [236, 240, 244]);
    });
    x += dot * 4;
  }
}

/** Each row of `pixels` is a zero and then three bytes a pixel. */
export function pngOf(pixels: Buffer, width: number, height: number): Buffer {
  const chunk = (type: string, data: Buffer) => {
    const body = Buffer.concat([Buffer.from(type), data]);
    const frame = Buffer.alloc(8);
    frame.writeUInt32BE(data.length, 0);
    // The checksum covers type and data, whereas the length counts the data alone.
    frame.writeUInt32BE(crc32(body), 4);
    return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)]);
  };
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  head.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]);
  return Buffer.concat([
    signature,
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}
