/** The tree of 3000 vehicles that a report is set up with, in Chromium. */
import type { Browser } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';

async function measure(browser: Browser, server: DemoServer) {
  const params = encodeURIComponent(JSON.stringify({ reportId: 'StartStopDetails' }));
  const { page } = await openApp(browser, `${server.url}/?route=ReportParams&params=${params}`);
  await signIn(page, 'large');
  await page.getByRole('button', { name: /Selected/ }).click();
  // Everything is selected at the start, which the check after the taps relies on.
  await page.getByText('3000 / 3000 selected').waitFor();
  // The fleet itself arrives meanwhile, which is not the picker's work.
  await pause(5000);

  // Measured once: each tap goes to the same spot, 20 pixels in from the corner of the first
  // checkbox.
  const group = (await page.getByRole('dialog').getByRole('checkbox').first().boundingBox())!;
  const tap = async () => {
    await page.mouse.click(group.x + 20, group.y + 20);
    await pause(400);
  };
  await judgeFrames(page, 'a group of the tree is tapped', tap);
  // A click at coordinates succeeds whatever lies there, so the count has to show that the
  // selection changed.
  if (await page.getByText('3000 / 3000 selected').count()) throw new Error('The taps reached no group.');

  await page.getByPlaceholder('Search...').focus();
  // Four characters, the space included, and four deletions leave the field empty, so a repeated
  // search starts from the whole tree.
  await judgeFrames(page, 'the tree is searched', async () => {
    await page.keyboard.type('t 12', { delay: 300 });
    for (let letter = 0; letter < 4; letter++) await page.keyboard.press('Backspace', { delay: 300 });
  });
}

inBrowser(measure);
