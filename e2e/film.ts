/** What the cameras see in journeys: one picture at a time, out of those that come with the libraries. */
import { closeSync, mkdtempSync, openSync, readFileSync, writeFileSync, writeSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Page } from 'playwright-core';
import encodeQR from 'qr';

import { root } from '../tools/lib.mjs';

type Box = [x: number, y: number, width: number, height: number];

export interface Sight {
  /** In the folder of the packages `human` and `face-api`. */
  picture: string;
  /** The part of it that shows, in its pixels, and where that lies on the film of 320 × 240. */
  from: Box;
  to: Box;
}

/** An empty film for a browser to begin with. */
export function makeFilm() {
  const film = path.join(mkdtempSync(path.join(tmpdir(), 'film-')), 'film.mjpeg');
  writeFileSync(film, '');
  return film;
}

/** The browser keeps the film open and repeats its one picture: written over in place, the next one shows at once. */
export async function putBeforeCamera(film: string, page: Page, { picture, from, to }: Sight) {
  const source = readFileSync(path.join(root, 'node_modules/@vladmandic', picture)).toString('base64');
  await draw(film, page, `data:image/jpeg;base64,${source}`, [...from, ...to]);
}

/** The same with a QR code. */
export function putCodeBeforeCamera(film: string, page: Page, code: string) {
  const source = Buffer.from(encodeQR(code, 'svg')).toString('base64');
  return draw(film, page, `data:image/svg+xml;base64,${source}`, [50, 10, 220, 220]);
}

async function draw(film: string, page: Page, source: string, place: readonly number[]) {
  const shot = await page.evaluate<string>(`(async () => {
    const picture = new Image();
    picture.src = '${source}';
    await picture.decode();
    const frame = document.createElement('canvas');
    frame.width = 320;
    frame.height = 240;
    const pen = frame.getContext('2d');
    pen.fillStyle = 'white';
    pen.fillRect(0, 0, 320, 240);
    pen.drawImage(picture, ${place.join()});
    return frame.toDataURL('image/jpeg', 0.9).split(',')[1];
  })()`);
  const file = openSync(film, 'r+');
  writeSync(file, ofSameLength(Buffer.from(shot, 'base64')), 0, null, 0);
  closeSync(file);
}

/** A comment fills the picture up. */
function ofSameLength(jpeg: Buffer) {
  const comment = Buffer.alloc(40_000 - jpeg.length);
  comment.writeUInt16BE(0xfffe, 0);
  comment.writeUInt16BE(comment.length - 2, 2);
  return Buffer.concat([jpeg.subarray(0, 2), comment, jpeg.subarray(2)]);
}
