/**
 * The operators' consoles, in Chromium: 3000 device lines that arrive at once, a full console that goes on growing, and
 * searches among thousands of accounts and hundreds of refills.
 */
import type { Browser, Page } from 'playwright-core';

import { choose, openApp, pause, press, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';
import { judge } from './_live_fleet';
import { timeOf } from './_shown';

const DEVICES = 3000;
const REACH_LIST = 300;
const PUBLICATIONS_A_SECOND = 10;
const ROUNDS = 5;
/** Short of the 8000 at which the console empties itself. */
const CONSOLE_LINES = 7000;
const LINES_A_SECOND = 20;

/** A camera unit of the operator's own fleet. */
const UNIT = { vindex: 10001, tag: 'LT 548 NH CAM' };

/** Stands in the page in place of the administration socket's other end. */
interface Server {
  /** One message after the other, each an event of its own, as a network delivers them. */
  say(lines: readonly string[]): void;
  heard: string[];
}
declare const server: Server;

/** Runs in the page, whose other sockets are real. */
function standInForServer() {
  const Real = WebSocket;
  const { port1, port2 } = new MessageChannel();
  const say = (lines: readonly string[]) => lines.forEach((line) => port2.postMessage(line));
  const heard: string[] = [];
  const open = function (url: string) {
    if (!url.endsWith('/ws/WebClient')) return new Real(url);
    const send = (line: string) => {
      heard.push(line);
      if (line === 'PING') say(['PONG']);
    };
    const socket = { readyState: Real.OPEN, send, close() {}, onmessage: (_: { data: string }) => {} };
    port1.onmessage = ({ data }: MessageEvent<string>) => socket.onmessage({ data });
    say(['+OK Welcome']);
    return socket;
  };
  Object.assign(window, { server: { say, heard }, WebSocket: Object.assign(open, { OPEN: Real.OPEN }) });
}

async function measureConsoles(browser: Browser, { url }: DemoServer) {
  const { page } = await openApp(browser, 'about:blank');
  // The compiler has functions named by a helper of its own.
  await page.addInitScript('window.__name = (named) => named');
  await page.addInitScript(standInForServer);
  await page.goto(`${url}/?route=Monitoring&params=${encodeURIComponent('{"accountId":500}')}`);
  await signIn(page, 'admin');
  await page.waitForFunction(() => server.heard.includes('MLIST;500'));
  await measureDevices(page);
  await countPublications(page);
  await measureFullConsole(page);
  await page.context().close();
}

/** Gives when the page was told, on its own clock. */
const say = (page: Page, lines: readonly string[]) =>
  page.evaluate((said) => {
    const begun = performance.now();
    server.say(said);
    return begun;
  }, lines);

const deviceLine = (vindex: number, tag: string, place: string, link: number) =>
  `--*;86400000${vindex};2026-05-01 14:07:09;500;TX-40;${tag};Large Fleet;${place};${vindex};2026-05-01 13:00:00;5010;;${link}`;

async function measureDevices(page: Page) {
  const others = Array.from({ length: DEVICES - 1 }, (_, at) =>
    deviceLine(at + 1, `LT ${at + 1} AB`, `${at} Boulevard de la Liberté, Akwa`, -1),
  );
  let best = Infinity;
  for (let round = 1; round <= ROUNDS; round++) {
    await press(page, 'Refresh');
    await page.getByText('No connected device').waitFor();
    await pause(2000);
    // The last one alone is connected, and so the first of the list.
    const place = `Yard ${round}`;
    const shown = timeOf(page, place);
    const said = await say(page, [...others, deviceLine(UNIT.vindex, UNIT.tag, place, 1)]);
    best = Math.min(best, (await shown) - said);
  }
  judge(`${DEVICES} device lines sent at once reach the list`, best, REACH_LIST, ' ms');
}

/** Each line connects one more device, so that each publication shows another number of them. */
async function countPublications(page: Page) {
  const lines = Array.from({ length: 600 }, (_, at) => deviceLine(at + 1, `LT ${at + 1} AB`, 'Akwa', at + 2));
  const rate = await page.evaluate(async (said) => {
    const shown = new Set<string | undefined>();
    const look = () => shown.add(/\d+\/\d+ connected/.exec(document.body.textContent)?.[0]);
    const observer = new MutationObserver(look);
    observer.observe(document.body, { subtree: true, childList: true, characterData: true });
    const begun = performance.now();
    for (const line of said) {
      server.say([line]);
      await new Promise((done) => setTimeout(done, 5));
    }
    observer.disconnect();
    // The first one waits for none.
    return ((shown.size - 1) / (performance.now() - begun)) * 1000;
  }, lines);
  if (rate < 1) throw new Error('The lines did not reach the screen.');
  judge('publications a second', rate, PUBLICATIONS_A_SECOND);
}

async function measureFullConsole(page: Page) {
  const answers = (count: number) =>
    Array.from({ length: count }, (_, at) => `${UNIT.vindex}|+OK ${at} 4.07002,9.72366 0 km/h Boulevard, Akwa`);
  const stream = async () => {
    for (let line = 0; line < 3 * LINES_A_SECOND; line++) {
      await say(page, answers(1));
      await pause(1000 / LINES_A_SECOND);
    }
  };
  await say(page, answers(CONSOLE_LINES));
  await page.getByRole('tab', { name: 'Console' }).click();
  await pause(2000);
  await judgeFrames(page, `${LINES_A_SECOND} lines a second reach a full console`, stream);

  await page.getByRole('tab', { name: 'Live' }).click();
  await page.getByLabel('Search plate, serial or owner…').fill(UNIT.tag);
  await press(page, `Actions: ${UNIT.tag}`);
  await press(page, `More: ${UNIT.tag}`);
  await page.getByText('Camera test').waitFor();
  await pause(2000);
  await judgeFrames(page, 'they reach a tracker’s console that lies above it', stream);
}

async function measureAccounts(browser: Browser, { url }: DemoServer) {
  const { page } = await openApp(browser, `${url}/?route=MonitoringAccounts`);
  await signIn(page, 'admin');
  // Without a plus sign: all of them have come.
  await page.getByLabel(/^Vehicles: [\d,]+$/).waitFor();
  await judgeSearch(page, 'thousands of accounts are searched', 'Search customer', 'ga');
  await page.context().close();
}

async function measureRefills(browser: Browser, { url }: DemoServer) {
  const { page } = await openApp(browser, `${url}/?route=AirtimeRefills`);
  await signIn(page, 'large');
  const refill = page.getByRole('checkbox', { name: /^Select: / }).first();
  await refill.waitFor();
  await judgeSearch(page, 'hundreds of refills are searched', 'Plate, SIM or carrier...', 'lt');
  await judgeFrames(page, 'all of them show, and those to execute again', async () => {
    for (const filter of [/^All/, /^To execute/]) {
      await choose(page, filter);
      await pause(1000);
    }
  });
  await judgeFrames(page, 'one of them is selected', async () => {
    await refill.click();
    await pause(1000);
  });
  await page.context().close();
}

async function judgeSearch(page: Page, what: string, label: string, text: string) {
  await page.getByLabel(label).focus();
  await pause(2000);
  await judgeFrames(page, what, async () => {
    await page.keyboard.type(text, { delay: 300 });
    for (let letter = 0; letter < text.length; letter++) await page.keyboard.press('Backspace', { delay: 300 });
    await pause(500);
  });
}

inBrowser(async (browser, demo) => {
  await measureConsoles(browser, demo);
  await measureAccounts(browser, demo);
  await measureRefills(browser, demo);
});
