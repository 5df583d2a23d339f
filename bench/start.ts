/**
 * How long the application takes in a browser, on a slow processor, from its first script to a page that can be used:
 * the sign-in page, and the home page of somebody who is signed in. An empty application, built by the same tools and
 * measured in the same run, says what of it is ours. The quickest start of each counts: the others shared the processor.
 */
import { execFile } from 'node:child_process';
import { cpSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import path from 'node:path';
import { promisify } from 'node:util';
import type { Browser, BrowserContext } from 'playwright-core';

import { webFiles } from '../demo_server/web/web_files';
import { launchBrowser, PHONE, signIn, startDemoServer } from '../e2e/harness';
import { bin, root } from '../tools/lib.mjs';

const ROUNDS = 15;
const SLOWER = 4;
/** How many times as long as the empty one the application should take. */
const GOAL = 2;

async function main() {
  const empty = await serveEmptyApp();
  const server = await startDemoServer();
  const browser = await launchBrowser();
  try {
    const guest = await browser.newContext(PHONE);
    const user = await signedIn(browser, server.url);
    // Past `atMost` a start has become slower than it was.
    const pages = [
      { name: 'empty application', context: guest, url: empty.url, usable: '#empty', atMost: 1 },
      { name: 'sign-in page', context: guest, url: server.url, usable: 'input[autocomplete="username"]', atMost: 2.3 },
      { name: 'home page, signed in', context: user, url: server.url, usable: '[role=tab]', atMost: 3.2 },
    ];
    const times = pages.map(() => Infinity);
    for (let round = 0; round < ROUNDS; round++) {
      for (const [place, page] of pages.entries()) times[place] = Math.min(times[place]!, await measure(page));
    }
    for (const [place, { name, atMost }] of pages.entries()) {
      const ratio = times[place]! / times[0]!;
      const verdict = ratio > atMost ? `, slower than it was (${atMost})` : ratio > GOAL ? `, the goal is ${GOAL}` : '';
      console.log(`${name}: ${times[place]!.toFixed(0)} ms, ${ratio.toFixed(2)} times the empty one${verdict}`);
      if (ratio > atMost) process.exitCode = 1;
    }
  } finally {
    await browser.close();
    server.stop();
    empty.stop();
  }
}

async function signedIn(browser: Browser, url: string) {
  const context = await browser.newContext(PHONE);
  const page = await context.newPage();
  await page.goto(url);
  await signIn(page);
  await page.locator('[role=tab]').first().waitFor();
  await page.waitForTimeout(2000);
  await page.close();
  return context;
}

/** Milliseconds from the request for the first script to the first moment that `usable` stands in the page. */
async function measure({ context, url, usable }: { context: BrowserContext; url: string; usable: string }) {
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  // It tells by the console, before the application silences that one: asking the page would cost it time. It is a text,
  // since a compiled function would call helpers that the page does not have.
  await page.addInitScript(`(() => {
    const tell = console.debug.bind(console);
    const look = () => {
      if (!document.querySelector(${JSON.stringify(usable)})) return requestAnimationFrame(look);
      const script = performance.getEntriesByType('resource').find(({ initiatorType }) => initiatorType === 'script');
      tell('usable ' + (performance.now() - script.startTime));
    };
    look();
  })()`);
  const told = page.waitForEvent('console', (message) => message.text().startsWith('usable '));
  await page.goto(url, { waitUntil: 'commit' });
  const time = Number((await told).text().split(' ')[1]);
  await page.close();
  return time;
}

async function serveEmptyApp() {
  const folder = path.join(root, '.cache', 'empty_app');
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  const file = (name: string, content: string) => writeFileSync(path.join(folder, name), content);
  cpSync(path.join(root, 'babel.config.js'), path.join(folder, 'babel.config.js'));
  file('package.json', '{ "name": "empty", "version": "1.0.0", "main": "index.js" }');
  file(
    'app.json',
    '{ "expo": { "name": "empty", "slug": "empty", "platforms": ["web"], "web": { "output": "single" } } }',
  );
  file(
    'metro.config.js',
    `const config = require('expo/metro-config').getDefaultConfig(__dirname);
config.watchFolders = [${JSON.stringify(path.join(root, 'node_modules'))}];
module.exports = config;`,
  );
  file(
    'index.js',
    `import { registerRootComponent } from 'expo';
import { createElement } from 'react';
import { Text } from 'react-native';
registerRootComponent(() => createElement(Text, { id: 'empty' }, 'Empty'));`,
  );
  const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  await promisify(execFile)(bin('expo'), ['export', '-p', 'web', '--output-dir', 'web'], { cwd: folder, env });
  const files = webFiles(path.join(folder, 'web'));
  const server = createServer((request, response) => {
    const reply = files(request.url ?? '/', false);
    response.writeHead(reply?.status ?? 404, { 'Content-Type': reply?.type ?? 'text/plain', ...reply?.headers });
    response.end(reply?.body);
  });
  await new Promise<void>((done) => server.listen(0, done));
  const address = server.address();
  const port = typeof address === 'object' && address ? address.port : 0;
  return { url: `http://localhost:${port}`, stop: () => void server.close() };
}

main().catch((error: unknown) => {
  console.error(error);
  process.exit(1);
});
