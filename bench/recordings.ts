/** A day of 1440 recordings, in Chromium: a slide along its timeline stalls no frame, and asks the unit to play once. */
import type { Browser, Page } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';
import { judge } from './_live_fleet';

/** Its unit records round the clock. */
const VEHICLE = 113;
const MOVES = 60;

async function measure(browser: Browser, server: DemoServer) {
  const address = new URL(server.url);
  address.searchParams.set('route', 'CameraPlayback');
  address.searchParams.set('params', JSON.stringify({ vindex: VEHICLE }));
  const { page } = await openApp(browser, String(address));
  await signIn(page);
  await openFullDay(page);

  let requests = 0;
  page.on('request', (request) => {
    if (request.postData()?.includes('play_history')) requests += 1;
  });
  await slide(page);
  await page.getByRole('button', { name: 'Stop', exact: true }).waitFor();
  judge('play requests for one slide', requests, 1);

  await judgeFrames(page, 'sliding along 1440 recordings under a playback', () => slide(page));
  const stop = async () => {
    await page.getByRole('radio', { name: /^CH1/ }).click();
    await pause(1000);
  };
  await judgeFrames(page, 'sliding along them and starting one', () => slide(page), { before: stop });
}

/** Whatever the hour, one of the past days has all its minutes, even where the clocks were changed on another. */
async function openFullDay(page: Page) {
  const files = page.getByRole('group', { name: /^Files:/ });
  for (const ago of [1, 2]) {
    await files.waitFor();
    await page.getByRole('button', { name: /^\d\d \S+ \d{4}$/ }).click();
    await page.getByRole('dialog').getByRole('radio').nth(ago).click();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    if ((await files.getAttribute('aria-label')) === 'Files: 1440') return pause(1000);
  }
  throw new Error('No day has 1440 recordings.');
}

async function slide(page: Page) {
  const { x, y, width, height } = (await page.getByRole('slider').boundingBox())!;
  await page.mouse.move(x + 12, y + height / 2);
  await page.mouse.down();
  for (let move = 1; move <= MOVES; move++) {
    await page.mouse.move(x + 12 + ((width - 40) * move) / MOVES, y + height / 2);
    await pause(16);
  }
  await page.mouse.up();
  await pause(500);
}

inBrowser(measure);
