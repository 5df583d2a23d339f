/** The 5000 uploads of one vehicle, in Chromium: opening them as the device has kept them holds up no frame. */
import type { Browser } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';

const VEHICLE = 5_000_007;

async function measure(browser: Browser, server: DemoServer) {
  const params = encodeURIComponent(JSON.stringify({ vindex: VEHICLE }));
  const { page } = await openApp(browser, `${server.url}/?route=CameraFiles&params=${params}`);
  const count = page.getByText('5000', { exact: true });
  const tab = (name: string) => page.getByRole('tab', { name });
  await signIn(page, 'large');
  await count.waitFor({ timeout: 60_000 });
  await pause(3000);
  // From here on the server gives no listing, so that only what the device kept can show.
  await page.route(/\/files\/list\//, (route) => route.abort());

  const leave = async () => {
    await tab('ADAS/DMS').click();
    await count.waitFor({ state: 'detached' });
    await pause(1500);
  };
  const openAgain = async () => {
    await tab('Medias').click();
    await count.waitFor();
    await pause(1000);
  };
  await judgeFrames(page, 'opening 5000 kept files as a list', openAgain, { before: leave });
  await page.getByRole('radio', { name: 'Grid' }).click();
  await judgeFrames(page, 'opening them as a grid', openAgain, { before: leave });
}

inBrowser(measure);
