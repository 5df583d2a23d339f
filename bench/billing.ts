/**
 * The invoices of an operator with thousands of customers, in Chromium: 12,000 settled ones show and are searched, the
 * overview of 6261 customers comes from the device, and a payment makes each open page read once.
 */
import type { Browser } from 'playwright-core';

import { answer, choose, openApp, pause, press, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';
import { judge } from './_live_fleet';
import { timeOf } from './_shown';

const FIRST_CARD = 200;
const KEPT_FIGURES = 300;
const ROUNDS = 5;

async function measureSettled(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=SettledInvoices`);
  const pages = new Map<string, string>();
  // Whatever period is asked for, all that was ever paid comes back.
  await page.route(/plug=Finances/, async (route) => {
    const url = route
      .request()
      .url()
      .replace(/date1=[^&]*/, 'date1=2000-01-01');
    const start = new URL(url).searchParams.get('start')!;
    const body = pages.get(start) ?? (await (await route.fetch({ url })).text());
    pages.set(start, body);
    await route.fulfill({ contentType: 'application/json', body });
  });
  await signIn(page, 'admin');
  // Without a plus sign: all of them have come.
  await page.getByText(/^[\d,]+ invoices/).waitFor();
  await pause(5000);

  const [first] = (JSON.parse(pages.get('0')!) as { rows: { number: number }[] }).rows;
  let best = Infinity;
  for (let round = 0; round < ROUNDS; round++) {
    const shown = timeOf(page, String(first!.number));
    await choose(page, round % 2 ? 'This month' : 'Last month');
    const drawn = await shown;
    const replied = await page.evaluate(() => {
      // The next page is asked for at once, to sum up all of them.
      const replies = performance
        .getEntriesByType('resource')
        .filter(({ name }) => /plug=Finances.*&start=0/.test(name));
      return (replies.at(-1) as PerformanceResourceTiming).responseEnd;
    });
    best = Math.min(best, drawn - replied);
    await pause(1000);
  }
  judge('the first of thousands of settled invoices shows after the reply', best, FIRST_CARD, ' ms');

  await page.getByLabel('Search client or invoice number...').focus();
  await pause(1000);
  await judgeFrames(page, '12,000 settled invoices are searched', async () => {
    await page.keyboard.type('ga', { delay: 300 });
    for (let letter = 0; letter < 2; letter++) await page.keyboard.press('Backspace', { delay: 300 });
  });
  await page.context().close();
}

async function measureMenu(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=More`);
  await signIn(page, 'admin');
  await press(page, 'Plugins');
  await press(page, /^Invoices/);
  await page.getByLabel('Clients: 6,261').waitFor();
  await pause(2000);
  // From here on only what the device kept can show.
  await page.route(/plug=Customers/, (route) => route.abort());
  let best = Infinity;
  for (let round = 0; round < ROUNDS; round++) {
    await press(page, 'Back');
    await pause(1000);
    const shown = timeOf(page, '6,261');
    const pressed = page.evaluate(
      () =>
        new Promise<number>((done) =>
          addEventListener('click', ({ timeStamp }) => done(timeStamp), { once: true, capture: true }),
        ),
    );
    await press(page, /^Invoices/);
    best = Math.min(best, (await shown) - (await pressed));
  }
  judge('the menu shows the figures kept of thousands of customers', best, KEPT_FIGURES, ' ms');
  await page.context().close();
}

async function countReads(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=CustomersManager`);
  await signIn(page, 'partner');
  await page.getByLabel('Search customer...').fill('demo fleet');
  await press(page, /^Demo Fleet/);
  await press(page, 'Invoices');
  await press(page, /^\d+ Unpaid/);
  await press(page, /^Record payment/);
  await press(page, 'Add receipt');
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, 'Gallery')]);
  await chooser.setFiles('docs/home.png');
  await page.getByText('home.png').waitFor();
  await pause(2000);
  const checks: string[] = [];
  const reads: string[] = [];
  let isSent = false;
  page.on('request', (request) => {
    const { searchParams: asked } = new URL(request.url());
    if (request.method() !== 'GET') isSent = true;
    else if (asked.has('plug')) (isSent ? reads : checks).push(`${asked.get('plug')} ${asked.get('query')}`);
  });
  await press(page, 'Save');
  await answer(page, 'Payment recorded.', 'OK');
  await pause(3000);
  if (new Set(reads).size < 4) throw new Error(`Some of the open pages are not read again: ${reads.join(', ')}`);
  // The invoice, and twice the customer's payments: what somebody else has paid must not be paid again.
  judge('readings before a payment is sent', checks.length, 3);
  // One for each page, and one before it is applied: a colleague may have paid the same invoice in the same second.
  judge('requests that a payment brings with four pages open', reads.length, 5);
  await page.context().close();
}

inBrowser(async (browser, server) => {
  await measureSettled(browser, server);
  await measureMenu(browser, server);
  await countReads(browser, server);
});
