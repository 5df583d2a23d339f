/*
 * Cuts one second's picture out of an unpacked film, writes the caption over its top rows and
 * shrinks it by picking the nearest dot. The film is unpacked at the first call and kept for later
 * ones.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gunzipSync } from 'node:zlib';

import { pngOf } from '../web/pictures';
import { captionOf, type Camera } from './camera';
import { FILM, GROUP_MS } from './film';
import { writeText } from './letters';

/** The film's picture at each of its seconds, three bytes a pixel. */
let stills: Buffer | undefined;
const STILL = FILM.width * FILM.height * 3;
const CAPTION = FILM.captionRows * 16;

/** What a camera's film shows at a moment, as a PNG file. */
export function still(camera: Camera, at: number, width: number = FILM.width): Buffer {
  stills ??= gunzipSync(readFileSync(join(__dirname, 'road_stills.gz')));
  // Each channel runs one group ahead of the one before it, and the film starts over at its end.
  const second = Math.floor((at + camera.channel * GROUP_MS) / 1000) % (stills.length / STILL);
  // A copy, because the caption would otherwise be written into the kept film.
  const whole = Buffer.from(stills.subarray(second * STILL, (second + 1) * STILL));
  writeText(captionOf(camera, at), FILM.width, CAPTION).forEach((grey, dot) => whole.fill(grey, dot * 3, dot * 3 + 3));

  const scale = FILM.width / width;
  const height = Math.floor(FILM.height / scale);
  // Each row starts with a zero byte, PNG's mark for an unfiltered row.
  const rows = Buffer.alloc(height * (width * 3 + 1));
  for (let y = 0, to = 1; y < height; y++, to++)
    for (let x = 0; x < width; x++) {
      const from = (Math.floor(y * scale) * FILM.width + Math.floor(x * scale)) * 3;
      for (let part = 0; part < 3; part++) rows[to++] = whole[from + part]!;
    }
  return pngOf(rows, width, height);
}
