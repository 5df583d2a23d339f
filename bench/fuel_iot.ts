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
      level_start: level + 6,
      level_end: level,
      level_min: level - 2,
      level_max: level + 8,
      total_refill: day % 6 ? 0 : 42.5,
      total_consumption: 11.3,
      total_loss: 0,
    };
  });

async function measureGraph(browser: Browser, server: DemoServer, vehicles: number) {
  const { page } = await openApp(browser, `${server.url}/?route=TankGraph`);
  const body = JSON.stringify({ success: true, rows: rowsOf(vehicles) });
  /** The answer waits here, so that only what comes after it is measured. */
  let send: (() => Promise<void>) | undefined;
  await page.route(/task=daily_stats/, (route) => {
    send = () => route.fulfill({ contentType: 'application/json', body });
  });
  const chart = page.getByRole('img', { name: /^Level/ });
  await signIn(page);
  let best = Infinity;
  for (const period of ['90 d', '7 d', '90 d']) {
    await page.getByRole('radio', { name: period }).click();
    await pause(3000);
    if (await chart.count()) throw new Error('The graph shows before its answer.');
    const begun = performance.now();
    await send!();
    await chart.waitFor();
    best = Math.min(best, performance.now() - begun);
  }
  judge(`the tank graph of ${DAYS * vehicles} rows shows after its answer`, best, GRAPH, ' ms');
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
