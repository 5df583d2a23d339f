/** The built application in a real browser, with a demo server of its own. */
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { after, before } from 'node:test';
import { chromium as playwright, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';

import { buildWeb, chromium, root, webFolder } from '../tools/lib.mjs';

export interface DemoServer {
  url: string;
  stop(): void;
}

/** Starts a demo server in its own process, on a free port, with the application's current build. */
export async function startDemoServer(): Promise<DemoServer> {
  await buildWeb();
  const port = await freePort();
  const child = spawn(process.execPath, ['--import', 'tsx', 'demo_server/main.ts'], {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, WEB_FOLDER: webFolder, PORT: String(port) },
  });
  const stop = () => void child.kill();
  process.once('exit', stop);
  const url = `http://localhost:${port}`;
  for (const end = Date.now() + 30_000; Date.now() < end && child.exitCode === null; await pause(100)) {
    if (await fetch(url).catch(() => undefined)) return { url, stop };
  }
  stop();
  throw new Error('The demo server did not start; what it wrote stands above.');
}

/**
 * Every camera shows `film`, an MJPEG file. JPEG pictures one after the other are one, and so is a single picture. With
 * an empty name it shows the browser's own test picture, which moves.
 */
export const launchBrowser = async (film?: string): Promise<Browser> =>
  playwright.launch({
    executablePath: await chromium(),
    args: ['--no-sandbox', '--enable-unsafe-swiftshader', ...(film === undefined ? [] : camera(film))],
  });

const camera = (film: string) => [
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
  // Two pages also reach each other on a machine without any network.
  '--allow-loopback-in-peer-connection',
  ...(film ? [`--use-file-for-fake-video-capture=${film}`] : []),
];

/** One demo server and one browser for the journeys of a file; gives what opens the application in a fresh one. */
export function useDemonstration(film?: string) {
  let server: DemoServer;
  let browser: Browser;
  before(async () => {
    server = await startDemoServer();
    browser = await launchBrowser(film);
  });
  after(async () => {
    await browser?.close();
    server?.stop();
  });
  return (path = '', options?: BrowserContextOptions) => openApp(browser, server.url + path, options);
}

/** A phone, unless told otherwise. */
export const PHONE: BrowserContextOptions = {
  viewport: { width: 360, height: 780 },
  deviceScaleFactor: 2,
  hasTouch: true,
  locale: 'en-US',
};

export interface App {
  page: Page;
  /** What went wrong in the page: failures that nothing caught, and what it reported as errors. */
  errors: string[];
}

export async function openApp(browser: Browser, address: string, options: BrowserContextOptions = {}): Promise<App> {
  const context = await browser.newContext({ ...PHONE, ...options });
  const page = await context.newPage();
  page.setDefaultTimeout(20_000);
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(message.text());
  });
  await page.goto(address);
  return { page, errors };
}

/** Signs in as a user does, through the page, with one of the demonstration's accounts. Its texts are in any language. */
export async function signIn(page: Page, user = 'demo', password = 'demo') {
  await page.locator('input[autocomplete="username"]').fill(user);
  const field = page.locator('input[autocomplete="current-password"]');
  await field.fill(password);
  await field.press('Enter');
  await field.waitFor({ state: 'detached' });
}

/** On the screen on top: a browser keeps those that were left in the page. */
export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();
export const press = (page: Page, name: string | RegExp) => button(page, name).click();
export const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).last().fill(text);
export const choose = (page: Page, name: string | RegExp) =>
  page.getByRole('radio', { name, exact: true }).filter({ visible: true }).last().click();
export const shows = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).last().waitFor();

export const written = (amount: number) => amount.toLocaleString('en-US');
const figure = (page: Page, name: string | RegExp) =>
  page.getByRole('group', { name, exact: true }).filter({ visible: true }).last();
export const hasFigure = (page: Page, label: string, amount: number) =>
  figure(page, `${label}: ${written(amount)}`).waitFor();
/** The amount of a figure, once it is known, without a plus sign. */
export async function amountOf(page: Page, label: string) {
  const name = await figure(page, new RegExp(`^${label}: -?[\\d,.]+$`)).getAttribute('aria-label');
  return Number(name!.slice(label.length + 2).replaceAll(',', ''));
}

/** How the demo server answers a call from now on, such as "Payments/new": one of its `FAULT_MODES`. */
export const answerTo = (page: Page, call: string, mode: string) =>
  page.request.get(new URL(`/demo/faults?call=${call}&mode=${mode}`, page.url()).href);

/** Answers the open dialog that says this. */
export async function answer(page: Page, says: string | RegExp, name: string) {
  const dialog = page.getByRole('alertdialog').filter({ hasText: says });
  await dialog.waitFor();
  // A touch within 300 ms of a dialog's coming is taken for the second half of a double tap.
  await pause(350);
  await dialog.getByRole('button', { name }).click();
  await dialog.waitFor({ state: 'detached' });
}

export const pause = (milliseconds: number) => new Promise<void>((done) => setTimeout(done, milliseconds));

function freePort() {
  return new Promise<number>((done, fail) => {
    const probe = createServer();
    probe.once('error', fail);
    probe.listen(0, () => {
      const address = probe.address();
      probe.close(() => done(typeof address === 'object' && address ? address.port : 0));
    });
  });
}
