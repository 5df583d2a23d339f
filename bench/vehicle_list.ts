/**
 * The list of 3000 vehicles on a slow processor, in Chromium: the fleet that the device kept shows at once, and neither
 * scrolling nor searching stalls while the vehicles move.
 */
import type { Browser, Page } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';
import { judge } from './_live_fleet';

/** From the moment that the storage is asked for the fleet and there is a list to show it in. */
const FIRST_SHOWING = 300;
const SLOWER = 6;
/** At full speed this is two frames. */
const STALL = 200;
const SEARCH = 'Search...';

async function measure(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, 'about:blank');
  await page.addInitScript(takeTimes);
  await page.goto(`${server.url}/?route=Vehicles`);
  await signIn(page, 'large');
  await page.getByPlaceholder(SEARCH).waitFor();
  await pause(5000);
  // From here on the server gives no fleet, so that only what the device kept can show.
  await page.route(/LocateGroups/, (route) => route.abort());
  await measureFirstShowing(page);

  await measureStalls(page, 'scrolling', async () => {
    await page.mouse.move(180, 500);
    for (let turn = 0; turn < 60; turn++) {
      await page.mouse.wheel(0, 120);
      await pause(100);
    }
  });
  await measureStalls(page, 'searching', async () => {
    const field = page.getByPlaceholder(SEARCH);
    await field.pressSequentially('port 12', { delay: 250 });
    for (let letter = 0; letter < 7; letter++) await field.press('Backspace', { delay: 200 });
    await pause(1000);
  });
}

interface Times {
  asked: number;
  ready: number;
  shown: number;
}

/** The best of five openings counts, the one that other programs disturbed least. */
async function measureFirstShowing(page: Page) {
  let best = Infinity;
  for (let opening = 0; opening < 5; opening++) {
    await page.reload();
    await page.waitForFunction(() => (window as unknown as { times: Times }).times.shown > 0);
    const { asked, ready, shown } = await page.evaluate(() => (window as unknown as { times: Times }).times);
    best = Math.min(best, shown - Math.max(asked, ready));
  }
  judge('the stored fleet shows after it is asked for', best, FIRST_SHOWING, ' ms');
}

/** Runs in the page: when its storage is asked for the fleet, when there is a list, and when a vehicle stands in it. */
function takeTimes() {
  const times: Times = { asked: 0, ready: 0, shown: 0 };
  Object.assign(window, { times });
  const store = IDBObjectStore.prototype;
  const { get } = store;
  store.get = function (key) {
    if (String(key).startsWith('torvane_vehicles_')) times.asked ||= performance.now();
    return get.call(this, key);
  };
  new MutationObserver(() => {
    if (document.querySelector('input[placeholder]')) times.ready ||= performance.now();
    if (!times.shown && document.body?.innerText.includes('km/h')) times.shown = performance.now();
  }).observe(document, { subtree: true, childList: true });
}

const measureStalls = (page: Page, what: string, work: () => Promise<void>) =>
  judgeFrames(page, what, work, { slower: SLOWER, limit: STALL });

inBrowser(measure);
