import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { dayText, midnight } from '../demo_server/world/clock';
import { signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const tab = (page: Page, name: string, selected?: boolean) => page.getByRole('tab', { name, selected });

test("an owner watches the clip of yesterday's collision warning, and leaves the cameras with one step back", async () => {
  const { page, errors } = await open(`/?${new URLSearchParams({ route: 'CameraAdas', params: '{"vindex":101}' })}`);
  await signIn(page);

  const yesterday = dayText(midnight(Date.now()) - 1);
  await button(page, /^\d\d \S+ \d{4}/).click();
  await page.getByRole('dialog').getByLabel('Date').fill(yesterday);
  await Promise.all([page.waitForResponse(new RegExp(`date1=${yesterday}`)), button(page, 'OK').click()]);
  // The day's first event ends the list; once it is drawn, all are.
  await button(page, /Vibration sensor check/).waitFor();
  await button(page, /Forward collision warning/)
    .last()
    .click();

  await page.getByText(new RegExp(`^${yesterday} `)).waitFor();
  await page.getByRole('dialog').getByLabel('Map', { exact: true }).waitFor();
  await button(page, /^Lire la video/).click();
  const player = await (await page.waitForSelector('iframe')).contentFrame();
  const seen = await player?.waitForFunction(() => {
    const video = document.querySelector('video');
    return video && video.currentTime > 1 && video.videoWidth;
  });
  assert.equal(await seen?.jsonValue(), 480);
  await button(page, 'Close').click();
  await page.locator('iframe').waitFor({ state: 'detached' });

  for (const name of ['Playback', 'Medias', 'ADAS/DMS', 'Live', 'ADAS/DMS', 'Medias', 'Live']) {
    await tab(page, name, false).click();
    await tab(page, name, true).waitFor();
  }
  await button(page, 'Back').click();
  await tab(page, 'Map').waitFor();
  assert.deepEqual(errors, []);
});
