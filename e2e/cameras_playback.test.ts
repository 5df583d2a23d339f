import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { pause, signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('yesterday’s recordings play from a point of the timeline, and nothing streams once they are left', async () => {
  const { page } = await open(`/?route=CameraPlayback&params=${encodeURIComponent('{"vindex":101}')}`);
  await signIn(page);

  // The button shows today's date until the unit's days have come.
  await button(page, /^Play \d\d:/)
    .first()
    .waitFor();
  await button(page, /^\d\d \S+ \d{4}$/).click();
  const days = page.getByRole('dialog').getByRole('radio');
  await days.filter({ hasNotText: 'Today' }).first().click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await page.getByRole('slider', { name: 'Timeline' }).tap({ position: { x: 150, y: 30 } });
  await seeMovingPicture(page);
  const place = await page.getByText(/^\d+\/\d+$/).innerText();
  const [position = 0, count] = place.split('/').map(Number);
  assert.ok(position > 1, `${place} is not from the middle of the day`);

  await button(page, 'Next').click();
  await page.getByText(`${position + 1}/${count}`, { exact: true }).waitFor();
  await seeMovingPicture(page);
  await button(page, 'Stop').click();
  await relayCarries(page, 0);

  await button(page, /^Play from /).click();
  await relayCarries(page, 1);
  await button(page, 'Back').click();
  await relayCarries(page, 0);
});

/** The player starts anew when it learns of sound, so its frame is looked for again and again. */
async function seeMovingPicture(page: Page) {
  const video = page.frameLocator('iframe').locator('video');
  const hasRun = (element: HTMLVideoElement) => element.getVideoPlaybackQuality().totalVideoFrames > 15;
  await until('a moving picture', () => video.evaluate(hasRun).catch(() => false));
}

const relayCarries = (page: Page, count: number) =>
  until(`${count} streams on the relay`, async () => {
    const reply = await fetch(new URL('/video/api/streams?federated=true', page.url()));
    return ((await reply.json()) as { streams: unknown[] }).streams.length === count;
  });

async function until(what: string, isSo: () => Promise<boolean>) {
  for (const end = Date.now() + 40_000; Date.now() < end; await pause(100)) if (await isSo()) return;
  assert.fail(`Waited in vain for ${what}.`);
}
