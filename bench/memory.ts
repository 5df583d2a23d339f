/**
 * An hour of live messages for 3000 vehicles, told within a minute or two by a clock of our own, while the user goes
 * between the map and the list of vehicles: the page must not hold more memory after it than before.
 */
import type { Browser, CDPSession, Page, WebSocketRoute } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { inBrowser } from './_in_browser';
import { holdSocket, judge, readFleet, type Vehicle } from './_live_fleet';

const MINUTES = 60;
/** What is loaded once and kept is loaded by then. */
const WARM_UP = 10;
/** The user changes the tab, and the memory is looked at. The least that it holds over a while counts. */
const LOOK_EVERY = 5;
const WHILE = 15;
/** A publication comes every 2 s. */
const STEP = 2000;
const LINES = 100;
/** Percent; a collection of garbage leaves a little more or less each time. */
const GROWTH = 10;

async function measure(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, 'about:blank');
  await page.clock.install();
  const socket = await holdSocket(page);
  const fleet = readFleet(page);
  await page.goto(server.url);
  await signIn(page, 'large');
  const vehicles = await fleet;
  const devtools = await page.context().newCDPSession(page);

  const held: Memory[] = [];
  for (let minute = 0; minute < MINUTES; minute += LOOK_EVERY) {
    await lookAround(page);
    await pass(page, socket, vehicles, minute);
    held.push(await memoryOf(devtools));
  }
  await checkNews(page, socket(), vehicles);
  const before = least(held.slice(WARM_UP / LOOK_EVERY, (WARM_UP + WHILE) / LOOK_EVERY));
  const after = least(held.slice(-WHILE / LOOK_EVERY));
  console.log(`${before.megabytes.toFixed(1)} MB before, ${after.megabytes.toFixed(1)} MB after`);
  judge('growth of the memory', (after.megabytes / before.megabytes - 1) * 100, GROWTH, ' %');
  judge('growth of the document', (after.nodes / before.nodes - 1) * 100, GROWTH, ' %');
}

async function lookAround(page: Page) {
  for (const tab of ['Map', 'Vehicles']) {
    await page.getByRole('tab', { name: tab, exact: true }).click();
    await page.clock.runFor(1000);
  }
}

async function pass(page: Page, socket: () => WebSocketRoute, vehicles: Vehicle[], minute: number) {
  const first = (minute * 60_000) / STEP;
  for (let step = first; step < first + (LOOK_EVERY * 60_000) / STEP; step++) {
    tell(socket(), vehicles, step);
    await page.clock.fastForward(STEP);
    // The drawing itself goes by the real clock.
    await pause(10);
  }
}

function tell(socket: WebSocketRoute, vehicles: Vehicle[], step: number) {
  for (let line = 0; line < LINES; line++) {
    const { vindex, lt, lg } = vehicles[(step * LINES + line) % vehicles.length]!;
    const dt = `2099-01-01 ${String(Math.floor(step / 1800)).padStart(2, '0')}:${time(step)}`;
    const news = { lt: lt + (step % 50) / 1e4, lg, dir: (step * 7) % 360, spe: step % 90, dt, cnx: 1, rmode: 1 };
    socket.send(`POSITION|${vindex}|${JSON.stringify(news)}`);
  }
}

/** Without this an hour that never reached the page would pass, too. */
async function checkNews(page: Page, socket: WebSocketRoute, vehicles: Vehicle[]) {
  for (const { vindex } of vehicles) socket.send(`POSITION|${vindex}|{"spe":777}`);
  await pause(1000);
  await page.clock.fastForward(STEP);
  await page.getByText('777', { exact: true }).first().waitFor();
}

const time = (step: number) =>
  [Math.floor(step / 30) % 60, (step % 30) * 2].map((part) => String(part).padStart(2, '0')).join(':');

interface Memory {
  megabytes: number;
  nodes: number;
}

const least = (held: Memory[]): Memory => ({
  megabytes: Math.min(...held.map(({ megabytes }) => megabytes)),
  nodes: Math.min(...held.map(({ nodes }) => nodes)),
});

async function memoryOf(devtools: CDPSession): Promise<Memory> {
  for (let round = 0; round < 3; round++) {
    await devtools.send('HeapProfiler.collectGarbage');
    await pause(500);
  }
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  const { nodes } = await devtools.send('Memory.getDOMCounters');
  return { megabytes: usedSize / 1e6, nodes };
}

inBrowser(measure);
