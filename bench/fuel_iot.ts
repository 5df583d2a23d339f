/** The tank graph of a fleet of 500 over 91 days, and live events on a slow server, in Chromium. */
import type { Browser } from 'playwright-core';

import { dayText } from '../demo_server/world/clock';
import { DAY } from '../demo_server/world/days';
import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { inBrowser } from './_in_browser';
import { judge } from './_live_fleet';

const DAYS = 91;
const GRAPH = 1000;
const SLOW = 20_000;
const MINUTE = 60_000;

const rowsOf = (vehicles: number) =>
  Array.from({ length: DAYS * vehicles }, (_, index) => {
    const [day, vehicle] = [Math.floor(index / vehicles), index % vehicles];
    const level = 20 + ((day * 7 + vehicle * 3) % 70);
    return {
      stat_date: dayText(Date.now() - (DAYS - 1 - day) * DAY),
      vindex: vehicle + 1,
      tag: `LT ${vehicle + 1}`,
      ...{ level_start: level + 6, level_end: level, level_min: level - 2, level_max: level + 8 },
      ...{ total_refill: day % 6 ? 0 : 42.5, total_consumption: 11.3, total_loss: 0 },
    };
  });

async function measureGraph(browser: Browser, server: DemoServer, vehicles: number) {
  const { page } = await openApp(browser, `${server.url}/?route=TankGraph`);
  const json = JSON.stringify({ success: true, rows: rowsOf(vehicles) });
  let best = Infinity;
  await page.route(/task=daily_stats/, (route) => route.fulfill({ contentType: 'application/json', body: json }));
  await signIn(page);
  await pause(5000);
  for (let round = 0; round < 3; round++) {
    // From the press on: the answer of these sizes is there at once.
    best = Math.min(
      best,
      await page.evaluate(
        async (chip) => {
          const choice = [...document.querySelectorAll('[role=radio]')].find((one) => one.textContent === chip);
          const begun = performance.now();
          (choice as HTMLElement).click();
          const chart = () => document.querySelector('[role=img][aria-label^="Level"] svg');
          await new Promise<void>((done) => {
            let isGone = false;
            const look = () => {
              isGone ||= !chart();
              if (isGone && chart()) done();
              else requestAnimationFrame(look);
            };
            look();
          });
          return performance.now() - begun;
        },
        round % 2 ? '30 d' : '90 d',
      ),
    );
    await pause(1500);
  }
  judge(`the tank graph of ${DAYS * vehicles} rows shows`, best, GRAPH, ' ms');
  await page.context().close();
}

async function measureEvents(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=IotEvents`);
  let out = 0;
  let most = 0;
  await page.route(/task=events/, async (route) => {
    most = Math.max(most, ++out);
    await pause(SLOW);
    out--;
    await route.fulfill({ json: { success: true, rows: [] } }).catch(() => undefined);
  });
  await signIn(page);
  await pause(MINUTE);
  if (!most) throw new Error('No events are asked for.');
  judge('requests for live events under way at once, of 20 s each', most, 1, '');
}

inBrowser(async (browser, server) => {
  await measureGraph(browser, server, 1);
  await measureGraph(browser, server, 500);
  await measureEvents(browser, server);
});
