/** The back office of a large company, in Chromium: 1000 workers, a thread of 500 observations, 500 salaries. */
import type { Browser, Page } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';

/**
 * The text is repeated one to nine times, so the observations differ in length. Every third one,
 * counted from the first, is by Demo and editable. The last, at 499, gets id 500, five repeats
 * (499 % 9 is 4) and an elapsdays of 1.
 */
const OBSERVATIONS = Array.from({ length: 500 }, (_, at) => ({
  id: at + 1,
  content: `<p>Visite n&deg; ${at + 1}</p><p>${'Boîtier contrôlé, antenne refixée. '.repeat(1 + (at % 9))}</p>`,
  employee: at % 3 ? 'Chantal Mbarga' : 'Demo',
  editable: at % 3 === 0,
  readed: 1,
  elapsdays: 500 - at,
}));

async function measure(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=Attendance`);
  // Set before signing in and kept over the later page.goto, so the thread holds these 500
  // observations whatever the server has.
  await page.route(/task=flowlist/, (route) =>
    route.fulfill({ json: { rows: [{ client: 'Port', category: 2, editable: 1, flow: OBSERVATIONS }] } }),
  );
  await signIn(page, 'large');
  // The fleet itself arrives meanwhile.
  await pause(5000);
  // A name given as a string matches every button that contains it, so the last visible one is
  // taken.
  const press = (name: string) => page.getByRole('button', { name }).filter({ visible: true }).last().click();

  await press('Add');
  await page.getByRole('checkbox').first().waitFor();
  await judgeTyping(page, '1000 workers are searched', 'Search worker...');

  await page.goto(`${server.url}/?route=OrganizerFlow&params=${encodeURIComponent('{"feedbackId":1}')}`);
  await page.getByText('Visite n° 500').waitFor();
  await judgeTyping(page, 'something is written under 500 observations', 'Add an observation…');

  await page.goto(`${server.url}/?route=Payroll`);
  // Without a plus sign: all of them have come.
  const all = page.getByText(/^1,200 employees · Net: [\d,]+$/);
  await all.waitFor();
  await pause(2000);
  await judgeFrames(page, 'a month’s step shows 1200 salaries', async () => {
    // Listening starts before the press, since an answer that came in between would be missed.
    const read = page.waitForResponse(/plug=Payroll&/);
    await press('Previous month');
    await read;
    await all.waitFor();
    await pause(1000);
  });
}

/**
 * Focusing and settling stay outside the judged work. Both letters are deleted again, so the work
 * can be repeated from the same text.
 */
async function judgeTyping(page: Page, what: string, label: string) {
  await page.getByLabel(label).last().focus();
  await pause(2000);
  await judgeFrames(page, what, async () => {
    await page.keyboard.type('ma', { delay: 300 });
    for (let letter = 0; letter < 2; letter++) await page.keyboard.press('Backspace', { delay: 300 });
  });
}

inBrowser(measure);
