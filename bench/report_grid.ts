/** A report's table of 40 columns that holds 2000 rows already, in Chromium. */
import type { Browser, Page } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';

const HELD = 2000;
/**
 * If the starts go up by this much, ten slices, from 0 to 1800, fill the table to HELD, and the
 * one from 2000 is left waiting.
 */
const SLICE = 200;
const KINDS: Record<string, (row: number) => string | number> = {
  tag: (row) => `LT ${row} AB`,
  // The minutes stay between 10 and 59 and need no padding: row 49 gives 08:59, row 50 gives
  // 08:10.
  date: (row) => `2026-01-15 08:${10 + (row % 50)}:00`,
  dist: (row) => row * 0.37,
  location: (row) => `${row} Boulevard de la République, Akwa, Douala`,
  trip_dur_min: (row) => row % 200,
};
/**
 * Five kinds, eight times over. The names repeat, so the rows are sent as arrays in this order and
 * not as objects.
 */
const COLUMNS = Array.from({ length: 8 }, () => Object.keys(KINDS)).flat();

async function measure(browser: Browser, server: DemoServer) {
  const params = encodeURIComponent(JSON.stringify({ reportId: 'StartStopDetails' }));
  const { page } = await openApp(browser, `${server.url}/?route=ReportView&params=${params}`);
  /** The slice that is asked for waits here, so that only its arrival is measured. */
  let waiting: { start: number; send: () => Promise<void> } | undefined;
  await page.route(/format=json/, (route) => {
    const start = Number(new URL(route.request().url()).searchParams.get('start'));
    const rows = Array.from({ length: SLICE }, (_, at) => COLUMNS.map((key) => KINDS[key]!(start + at)));
    waiting = { start, send: () => route.fulfill({ json: { success: true, columns: COLUMNS, rows, total: 9000 } }) };
  });
  const reachEnd = async () => {
    // Turns the wheel only while no slice waits: a request that is already held gives its start
    // without further scrolling.
    for (const end = Date.now() + 20_000; !waiting; await turnWheel(page, 0, 3000, 1)) {
      if (Date.now() > end) throw new Error('No further slice is asked for.');
    }
    await pause(500);
    return waiting.start;
  };
  const sendSlice = async () => {
    const slice = waiting;
    // Cleared before the answer goes out: the table may ask for the next slice at once, and
    // clearing later would lose that request.
    waiting = undefined;
    await slice?.send();
  };

  await signIn(page);
  await page.getByRole('radio', { name: 'Data' }).click();
  await page.mouse.move(180, 400);
  while ((await reachEnd()) < HELD) await sendSlice();

  const arrive = async () => {
    // Built before sending, which clears `waiting`. A slice from 2000 must bring a row header
    // named exactly 2001.
    const next = page.getByRole('rowheader', { name: String(waiting!.start + 1), exact: true });
    await sendSlice();
    await pause(1000);
    if (!(await next.count())) throw new Error('The slice is not shown.');
  };
  await judgeFrames(page, 'a further slice arrives', arrive, { before: async () => void (await reachEnd()) });
  await judgeFrames(page, 'the table is scrolled down', () => turnWheel(page, 0, 120, 15));
  await judgeFrames(page, 'the table is scrolled sideways', () => turnWheel(page, 120, 0, 15));
}

/**
 * The wheel acts where the mouse stands, so it has to be moved over the table first.
 */
async function turnWheel(page: Page, x: number, y: number, turns: number) {
  for (let turn = 0; turn < turns; turn++) {
    await page.mouse.wheel(x, y);
    await pause(80);
  }
}

inBrowser(measure);
