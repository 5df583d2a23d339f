/*
 * Checks the helpers of the driving screen with a still picture of people as the camera's view.
 * `drive` brings a page to the point where a vehicle is chosen, and each journey then switches on
 * the helpers it needs. The recording journeys catch the download and hand it to `played`, which
 * runs `PLAY` inside the page, so the browser's own player judges the film.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';
import type { Download, Page } from 'playwright-core';

import { makeFilm, putBeforeCamera, type Sight } from './film';
import { pause, signIn, useDemonstration } from './harness';

/** In place of the road. */
const PEOPLE: Sight = { picture: 'face-api/demo/sample1.jpg', from: [0, 0, 1920, 1280], to: [0, 0, 320, 240] };
const film = makeFilm();
const open = useDemonstration(film);

async function drive() {
  const { page, errors } = await open('/?route=Drive', { deviceScaleFactor: 1 });
  await putBeforeCamera(film, page, PEOPLE);
  await signIn(page);
  await page.getByRole('button', { name: /^My vehicle/ }).click();
  await page.getByPlaceholder('Search...').fill('LT 101');
  await page.getByRole('button', { name: /^LT 101 AA/ }).click();
  return { page, errors };
}

const helper = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });

/** What a player makes of a film: its length, and where it is after a jump and after a second of playing. */
const PLAY = `async (source) => {
  const video = document.createElement('video');
  video.muted = true;
  video.src = source;
  const heard = (name) => new Promise((done, fail) => {
    video.addEventListener(name, done, { once: true });
    video.addEventListener('error', () => fail(new Error(video.error.message)), { once: true });
  });
  await heard('loadeddata');
  const found = { begin: video.currentTime, length: video.duration };
  video.currentTime = found.length - 1;
  await heard('seeked');
  video.play();
  await heard('ended');
  return { ...found, end: video.currentTime };
}`;

/**
 * `path` waits until the download is complete. The film then goes into the page as a data URL,
 * which needs no server, and `PLAY` is called there as a function written out in text.
 */
async function played(page: Page, file: Download) {
  const clip = readFileSync(await file.path()).toString('base64');
  return page.evaluate<{ begin: number; length: number; end: number }>(`(${PLAY})('data:video/webm;base64,${clip}')`);
}

test('a few seconds of the road, recorded by hand, are a film that plays', async () => {
  const { page, errors } = await drive();
  await helper(page, 'Camera').click();
  // Taken before the press, and `most` after the download, so the film can't rightly last longer
  // than the time between them.
  const from = Date.now();
  await helper(page, 'Record').click();
  await pause(5000);
  // Waiting starts before the press on Close, since a download that began earlier than the wait
  // would be missed.
  const saved = page.waitForEvent('download');
  // What is under way when the camera is closed is kept as well.
  await page.getByRole('button', { name: 'Close' }).click();
  const file = await saved;
  const most = (Date.now() - from) / 1000;
  const { begin, length, end } = await played(page, file);
  assert.equal(begin, 0);
  assert.ok(length > 3 && length < most, `it lasts ${length} s of ${most}`);
  // `PLAY` jumps to a second before the stated length, so a duration that doesn't fit the pictures
  // shows up here as another end.
  assert.equal(end, length);
  assert.deepEqual(errors, []);
  await page.close();
});

test('the black box gives a film of an incident that plays, long after it was switched on', async () => {
  const { page, errors } = await drive();
  await helper(page, 'Black box').click();
  // Twice the seconds that it keeps of what was before, so that the film's beginning is gone.
  await pause(20_000);
  const saved = page.waitForEvent('download');
  await page.request.get(new URL('/demo/push?line=ALARM|300|LT 101 AA CAM|now|Port', page.url()).href);
  const file = await saved;
  assert.match(file.suggestedFilename(), /^torvane_bb_IMPACT_\d+\.webm$/);
  const { begin, length, end } = await played(page, file);
  assert.equal(begin, 0);
  // The ten seconds from before the incident would not be enough: more than 17 needs about 7
  // seconds recorded after it as well.
  assert.ok(length > 17 && length < 28, `it lasts ${length} s`);
  assert.equal(end, length);
  assert.deepEqual(errors, []);
  await page.close();
});

test('people on the road are found and shown over the map', async () => {
  const { page, errors } = await drive();
  await helper(page, 'Object detection').click();
  await page.getByText('Piéton').first().waitFor({ timeout: 60_000 });
  assert.deepEqual(errors, []);
  await page.close();
});
