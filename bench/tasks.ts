/** The maintenance calendar with 2000 tasks, in Chromium: its first picture, its tabs, and the way back from a task. */
import type { Browser, Page } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';
import { judge } from './_live_fleet';

const FIRST_PICTURE = 300;
const ROUNDS = 5;

async function measure(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=Maintenance`);
  await signIn(page, 'large');
  // The fleet itself arrives meanwhile.
  await pause(5000);
  const button = (name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
  const back = async () => {
    await button('Back').last().click();
    await pause(1500);
  };

  const pictures = [await firstPicture(page)];
  while (pictures.length < ROUNDS) {
    await back();
    pictures.push(await firstPicture(page));
  }
  judge('2000 tasks show after their menu entry is pressed', Math.min(...pictures), FIRST_PICTURE, ' ms');

  const choose = async (tab: string) => {
    await page.getByRole('tab', { name: tab }).click();
    await pause(700);
  };
  for (const [tab, other] of [
    ['All', 'Calendar'],
    ['Completed', 'All'],
    ['Calendar', 'Completed'],
  ] as const) {
    await judgeFrames(page, `the tab "${tab}" is chosen`, () => choose(tab), { before: () => choose(other) });
    await page.mouse.move(180, 500);
    await judgeFrames(page, `the tab "${tab}" is scrolled`, () => turnWheel(page));
  }

  // All tasks are read again.
  await judgeFrames(page, 'a task is left for the calendar', back, {
    before: async () => {
      await button(/vehicle\(s\)/)
        .nth(1)
        .click();
      await button('Save').waitFor();
      await pause(1000);
    },
  });
}

/** Milliseconds from the press, by the page's own clock, to the frame that has the tasks' figures and the month. */
const firstPicture = (page: Page) =>
  page.getByRole('button', { name: /^Maintenance Reminders/ }).evaluate(async (entry: HTMLElement) => {
    const begun = performance.now();
    entry.click();
    while (!document.querySelector('[role=radio][aria-label^="Ongoing: "]')) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    return performance.now() - begun;
  });

async function turnWheel(page: Page) {
  for (let turn = 0; turn < 15; turn++) {
    await page.mouse.wheel(0, 240);
    await pause(80);
  }
}

inBrowser(measure);
