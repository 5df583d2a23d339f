/**
 * A trace of 50,000 points. In the built application: what a step of the player costs near the beginning and near the
 * end, and what a movement of its cursor costs. As plain code: one drawing of the speed profile.
 */
import type { Page } from 'playwright-core';

import { launchBrowser, openApp, pause, signIn, startDemoServer } from '../e2e/harness';
import type { PlaybackPoint, TripAlarm } from '../src/fleet/api/history';
import { alarmPositions, drawProfile } from '../src/history/trace/profile/drawing';
import { windowOf } from '../src/history/trace/profile/window';

const POINTS = 50_000;
const DAY = 86_400_000;
/** This taxi works its line every day of the week, and sends some 2600 points a day. */
const DAYS = 22;
const SHARED_TAXI = 152;
/** Milliseconds between two steps at the highest speed. */
const FASTEST = 25;
const STEPS = 40;
const EARLY = 100;
const LATE = 48_100;
/** How much more a late step may cost than an early one; what is below a millisecond is the clock's noise. */
const LIMIT = { ratio: 1.6, noise: 1, drag: 50, drawing: 20 };

declare global {
  interface Window {
    steps: number[];
  }
}

async function main() {
  measureDrawing();
  const server = await startDemoServer();
  const browser = await launchBrowser();
  try {
    const day = (ago: number) => new Date(Date.now() - ago * DAY).toISOString().slice(0, 10);
    const address = new URL(server.url);
    address.searchParams.set('route', 'TracePlayback');
    address.searchParams.set('params', JSON.stringify({ vindex: SHARED_TAXI, date1: day(DAYS), date2: day(1) }));
    const { page } = await openApp(browser, String(address));
    await timeSteps(page);
    await signIn(page);
    await page.getByRole('tab', { name: 'Playback' }).click();
    for (let speed = 1; speed < 8; speed *= 2) await page.getByRole('button', { name: /^Speed / }).click();
    const last = Number(await page.getByRole('slider').getAttribute('max'));
    if (last !== POINTS - 1) throw new Error(`The trace has ${last + 1} points instead of ${POINTS}.`);

    // The first run warms the code up, which would make the early steps look dear.
    await play(page, 20_000);
    const early = await play(page, EARLY);
    const late = await play(page, LATE);
    report(`a step at point ${EARLY}`, early);
    report(`a step at point ${LATE}`, late, early * LIMIT.ratio + LIMIT.noise);
    report('a movement of the cursor over 10,000 points', await drag(page), LIMIT.drag);
  } finally {
    await browser.close();
    server.stop();
  }
}

/** Notes what each of the player's steps takes, with the drawing that it causes in React. */
async function timeSteps(page: Page) {
  await page.evaluate((delay) => {
    window.steps = [];
    const original = window.setInterval.bind(window);
    window.setInterval = ((action: () => void, wait: number) =>
      original(() => {
        const start = performance.now();
        action();
        // React draws in a microtask of its own, which was asked for before this one.
        if (wait === delay) queueMicrotask(() => window.steps.push(performance.now() - start));
      }, wait)) as typeof window.setInterval;
  }, FASTEST);
}

async function play(page: Page, from: number) {
  await page.getByRole('slider').fill(String(from));
  await pause(1500);
  await page.evaluate(() => void (window.steps = []));
  await page.getByRole('button', { name: 'Play', exact: true }).click();
  await page.waitForFunction((steps) => window.steps.length >= steps, STEPS, { timeout: 120_000 });
  await page.getByRole('button', { name: 'Pause', exact: true }).click();
  return median(await page.evaluate(() => window.steps));
}

/** Moves the cursor there and back, as a finger does that crosses a fifth of the slider between two frames. */
async function drag(page: Page) {
  const times = await page.getByRole('slider').evaluate(async (slider) => {
    const input = slider as HTMLInputElement;
    const set = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
    const taken = [];
    for (let move = 0; move < 20; move++) {
      set?.call(input, String(move % 2 ? 20_000 : 30_000));
      const start = performance.now();
      input.dispatchEvent(new Event('input', { bubbles: true }));
      await Promise.resolve();
      taken.push(performance.now() - start);
      await new Promise(requestAnimationFrame);
    }
    return taken;
  });
  return median(times);
}

function measureDrawing() {
  const moment = (index: number) => new Date(1.7e12 + index * 10_000).toISOString().slice(0, 19).replace('T', ' ');
  const points = Array.from({ length: POINTS }, (_, index) => ({
    dt: moment(index),
    spe: 45 + 40 * Math.sin(index / 50),
    lim: index % 3 ? 50 : 0,
  })) as PlaybackPoint[];
  const alarms = Array.from({ length: 300 }, (_, index) => ({ dat: moment(index * 160) })) as TripAlarm[];
  for (const zoom of [1, 16]) {
    const times = Array.from({ length: 30 }, () => {
      const start = performance.now();
      const shown = windowOf(POINTS, { zoom, viewStart: 20_000 });
      alarmPositions(drawProfile(points, shown, { width: 340, height: 130 }).sample, alarms);
      return performance.now() - start;
    });
    report(`a drawing of the speed profile at zoom ${zoom}, with 300 alarms`, median(times), LIMIT.drawing);
  }
}

function report(what: string, time: number, limit = Infinity) {
  console.log(`${what}: ${time.toFixed(1)} ms`);
  if (time <= limit) return;
  console.error(`More than ${limit.toFixed(1)} ms.`);
  process.exitCode = 1;
}

const median = (times: number[]) => times.sort((one, other) => one - other)[times.length >> 1] ?? NaN;

main().then(
  () => process.exit(),
  (error: unknown) => {
    console.error(error);
    process.exit(1);
  },
);
