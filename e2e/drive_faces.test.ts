import assert from 'node:assert/strict';
import { closeSync, mkdtempSync, openSync, readFileSync, writeFileSync, writeSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { root } from '../tools/lib.mjs';
import { answer, signIn, useDemonstration } from './harness';

/** Somebody in a picture that comes with the libraries, in its pixels, and where he stands on the film. */
interface Person {
  picture: string;
  from: [x: number, y: number, width: number, height: number];
  to: [x: number, y: number, width: number, height: number];
}

/** Rows of portraits, the first of them all of the same man. */
const portrait = (row: number, column: number): Person => ({
  picture: 'human/assets/screenshot-facematch.jpg',
  from: [1 + column * 106.5, 284 + row * 112.65, 104, 104],
  to: [60, 20, 200, 200],
});
const DRIVER = portrait(0, 0);
const DRIVER_ELSEWHERE = portrait(0, 11);
const STRANGER = portrait(5, 5);
const ASLEEP: Person = { picture: 'face-api/demo/sample1.jpg', from: [630, 304, 605, 454], to: [0, 0, 320, 240] };

const film = path.join(mkdtempSync(path.join(tmpdir(), 'film-')), 'face.mjpeg');
writeFileSync(film, '');

/** The browser keeps the film open and repeats its one picture: written over in place, the next one shows at once. */
async function putBeforeCamera(page: Page, { picture, from, to }: Person) {
  const source = readFileSync(path.join(root, 'node_modules/@vladmandic', picture)).toString('base64');
  const shot = await page.evaluate<string>(`(async () => {
    const picture = new Image();
    picture.src = 'data:image/jpeg;base64,${source}';
    await picture.decode();
    const frame = document.createElement('canvas');
    frame.width = 320;
    frame.height = 240;
    frame.getContext('2d').drawImage(picture, ${[...from, ...to].join()});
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

const open = useDemonstration(film);

test('a driver is known by his face on another day, and a stranger is not', async () => {
  const { page, errors } = await open('/?route=DriverId');
  await putBeforeCamera(page, DRIVER);
  await signIn(page);
  await page.getByRole('button', { name: 'Enroll a new driver' }).click();
  await page.getByPlaceholder('Driver name').fill('Marc Petit');
  await page.getByPlaceholder('ID (numeric)').fill('12');
  await page.getByRole('button', { name: 'Capture & save' }).click({ timeout: 120_000 });
  await answer(page, 'Marc Petit (ID 12) registered', 'OK');

  await putBeforeCamera(page, DRIVER_ELSEWHERE);
  await page.getByText(/^Similarity \d+% · stable$/).waitFor({ timeout: 30_000 });
  await putBeforeCamera(page, STRANGER);
  await page.getByText(/^Similarity \d+% · low$/).waitFor({ timeout: 30_000 });
  await page.getByText('Unknown').waitFor();
  assert.deepEqual(errors, []);
});

test('a driver whose eyes stay closed is woken', async () => {
  const { page, errors } = await open('/?route=Drive');
  await putBeforeCamera(page, ASLEEP);
  await page.evaluate('navigator.vibrate = (pattern) => (window.felt = [...(window.felt ?? []), pattern.join()])');
  await signIn(page);
  await page.getByRole('button', { name: /^My vehicle/ }).click();
  await page.getByPlaceholder('Search...').fill('LT 101');
  await page.getByRole('button', { name: /^LT 101 AA/ }).click();
  await page.getByRole('switch', { name: 'Fatigue detection' }).click();
  await page.waitForFunction(`window.felt?.includes('0,0,500,200,500,200,500')`, undefined, { timeout: 120_000 });
  assert.deepEqual(errors, []);
});
