import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { pause, signIn, useDemonstration } from './harness';

const open = useDemonstration();

const SESSION = /\/api\/whep\/\d+\/\d+\/[\w-]+$/;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('an owner watches a vehicle’s four cameras, then one, and the unit stops sending when they leave', async () => {
  const { page, errors } = await open(`/?route=VehicleDetail&params=${encodeURIComponent('{"vindex":106}')}`);
  // The maps never arrive: drawn without a graphics card, they hold up a busy machine's page for many seconds.
  await page.route(/maplibre-gl-/, () => {});
  const forgotten: string[] = [];
  // The relay has forgotten a player's session when the stop gets there before the player's own goodbye.
  page.on('console', (message) => {
    if (message.text().includes('404') && SESSION.test(message.location().url)) forgotten.push(message.text());
  });
  await signIn(page);
  assert.equal(await streamsListed(page), 0);
  await button(page, 'Camera').last().click();

  for (const channel of [1, 2, 3, 4]) await page.getByRole('radio', { name: `CH${channel}, Live` }).waitFor();
  await until('four pictures move', async () => (await movingPictures(page)) === 4);
  assert.notEqual(await streamsListed(page), 0);

  await button(page, 'Enlarge CH2').click();
  await page.getByRole('radio', { name: 'CH2, Live', checked: true }).waitFor();
  await until('one picture moves', async () => (await movingPictures(page)) === 1);

  await button(page, 'Back').click();
  await until('the relay lists nothing', async () => (await streamsListed(page)) === 0);
  assert.deepEqual(errors, forgotten);
});

async function streamsListed(page: Page) {
  const reply = await page.request.get(new URL('/video/api/streams', page.url()).href);
  const { streams } = (await reply.json()) as { streams: object };
  return Object.keys(streams).length;
}

/** A picture plays in a frame of its own, or over WebRTC in the page itself. */
async function movingPictures(page: Page) {
  const moves = async () => {
    const video = document.querySelector('video');
    const before = video?.getVideoPlaybackQuality().totalVideoFrames ?? 0;
    await new Promise((done) => setTimeout(done, 1000));
    return before > 0 && video !== null && video.getVideoPlaybackQuality().totalVideoFrames > before;
  };
  // A frame may go while it is asked.
  const seen = await Promise.all(page.frames().map((frame) => frame.evaluate(moves).catch(() => false)));
  return seen.filter(Boolean).length;
}

async function until(what: string, holds: () => Promise<boolean>) {
  for (const end = Date.now() + 60_000; !(await holds()); await pause(100)) assert.ok(Date.now() < end, what);
}
