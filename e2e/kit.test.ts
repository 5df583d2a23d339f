/*
 * Drives the app in a browser: first its Kit page, with mouse, search, forms and an axe check in
 * both colour schemes, then the keyboard's focus in the app itself. The kit tests start from
 * openKit, which loads the route, replaces the idle callback, reloads and signs in; the keyboard
 * tests open the app on their own. Steps build on each other, so a wait for something to come or
 * go stands between an action and whatever relies on its result.
 */
import axe from 'axe-core';
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { BrowserContextOptions, Page } from 'playwright-core';

import { pause, signIn, useDemonstration } from './harness';

const open = useDemonstration();

/**
 * Playwright ignores exact when the name is a regular expression, so a pattern has to bring its
 * own ^.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * A click on a locator that matches several elements is refused, hence first().
 */
const show = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).first().click();

async function openKit(options?: BrowserContextOptions) {
  const app = await open('/?route=Kit', options);
  // As on a machine under load, which is never idle: a list must reach its end all the same.
  await app.page.addInitScript('window.requestIdleCallback = () => 1');
  // An init script runs only in documents loaded after it was added, so the page already open has
  // to be loaded again.
  await app.page.reload();
  await signIn(app.page);
  await app.page.getByText('Fleet Intelligence Platform').waitFor({ state: 'detached' });
  return app;
}

test('a list from the kit alone is paged, searched, swiped with a mouse and edited', async () => {
  const { page, errors } = await openKit({ hasTouch: false });
  await show(page, 'List');

  const row = button(page, /^Abena Bois/);
  const { x, y, width } = (await row.boundingBox())!;
  // From 20 pixels inside the right edge to 20 inside the left: a row 340 wide is dragged 300 to
  // the left. The 12 steps send moves in between instead of one jump.
  await page.mouse.move(x + width - 20, y + 25);
  await page.mouse.down();
  await page.mouse.move(x + 20, y + 25, { steps: 12 });
  await page.mouse.up();
  // A row that closes again must have had the time to.
  await pause(700);
  await button(page, 'Rename: Abena Bois').click();
  // count() does not wait; the pause and the click above give a form opened by mistake the time to
  // show.
  assert.equal(await page.getByLabel('Credit').count(), 0, 'the drag pressed the row');
  const name = page.getByRole('textbox', { name: 'Rename' });
  await name.fill('Abena Cacao');
  await name.press('Enter');
  await page.getByText('The record already exists').waitFor();
  await answer(page, 'OK');
  // The refused name has to stay in the field, to be corrected rather than typed again.
  assert.equal(await name.inputValue(), 'Abena Cacao');
  await button(page, 'Cancel').click();

  // The last row stands on the fourth page.
  const last = button(page, /^Wandji Sécurité/);
  await page.mouse.move(180, 500);
  // isVisible answers at once, so the row is looked for before each turn of the wheel. The limit
  // of 300 turns, at least 30 seconds in all, ends the loop if the row never comes.
  for (let turn = 0; turn < 300 && !(await last.isVisible()); turn++) {
    await page.mouse.wheel(0, 600);
    await pause(100);
  }
  assert.equal(await last.count(), 1);

  await button(page, 'Add').click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Zambo Fret');
  // A comma is refused as unclear while a space may group digits: 15 000 is accepted, and the row
  // below shows it as 15,000.
  await page.getByLabel('Credit').fill('15,000');
  await page.getByText(/^Credit: Unclear number/).waitFor();
  await page.getByLabel('Credit').fill('15 000');
  await button(page, 'Towns').click();
  await page.getByRole('checkbox', { name: 'Kribi' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await button(page, 'Save').click();
  await page.getByLabel('Credit').waitFor({ state: 'detached' });

  // The second button named Actions (nth counts from 0) is gone once no more than one row is left.
  await page.getByRole('textbox', { name: 'Search...' }).fill('zambo');
  // The new row stands in the unsearched list too, which is about to go with all its rows.
  await button(page, /^Actions: /)
    .nth(1)
    .waitFor({ state: 'detached' });
  await button(page, /^Zambo Fret Kribi 15,000\sFCFA/).waitFor();
  await button(page, 'Actions: Zambo Fret').press('Enter', { delay: 150 });
  await pause(700);
  await button(page, 'Delete: Zambo Fret').click();
  await answer(page, 'Delete');
  await page.getByText('No records').waitFor();
  assert.deepEqual(errors, []);
});

for (const colorScheme of ['light', 'dark'] as const) {
  test(`no page of the kit has a critical fault of access or one of contrast: ${colorScheme}`, async () => {
    // So tall that all of a page is seen: what is scrolled away is not judged.
    const { page } = await openKit({ colorScheme, viewport: { width: 360, height: 5000 }, deviceScaleFactor: 1 });
    await page.evaluate(axe.source);
    const pages = { Blocks: 'Buttons', Widgets: 'Screen kit', List: 'Abena Bois', Menu: 'Samples' };
    // The key names the radio to press, the value a text that proves its page has come: List is
    // judged once Abena Bois is there.
    for (const [name, text] of Object.entries({ ...pages, Loading: 'Reading', Failed: 'Retry', Empty: 'No trips' })) {
      await show(page, name);
      await page.getByText(text).first().waitFor();
      const { violations } = await page.evaluate<axe.AxeResults>('axe.run()');
      // axe rates contrast as serious, not critical, so that rule is let in by its id.
      const faults = violations
        .filter(({ id, impact }) => impact === 'critical' || id === 'color-contrast')
        .flatMap(({ id, nodes }) => nodes.map((node) => `${name}: ${id}: ${node.html} ${node.failureSummary}`));
      assert.deepEqual(faults, []);
    }
  });
}

async function answer(page: Page, name: string) {
  await page.getByRole('alertdialog').waitFor();
  // A touch right after its opening is taken for the second half of a double tap.
  await pause(500);
  // Looked for inside the dialog, as the page beneath may have a button of the same name.
  await page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();
  await page.getByRole('alertdialog').waitFor({ state: 'detached' });
}

/**
 * closest begins with the element itself, so a focused element counts as hidden if it or anything
 * around it is aria-hidden.
 */
const focused = (page: Page) =>
  page.evaluate(() => ({
    name: document.activeElement?.textContent,
    isHidden: Boolean(document.activeElement?.closest('[aria-hidden="true"]')),
  }));

test('the keyboard finds only what can be seen', async () => {
  const { page } = await open();
  await signIn(page);
  for (const name of ['Vehicles', 'Home']) await page.getByRole('tab', { name }).click();
  for (let stop = 0; stop < 20; stop++) {
    await page.keyboard.press('Tab');
    assert.equal((await focused(page)).isHidden, false);
  }
  await page.goto(new URL('/?route=Kit', page.url()).href);
  await page.getByRole('button', { name: 'Question', exact: true }).press('Enter');
  await page.getByRole('button', { name: 'Cancel', exact: true }).waitFor();
  // With the focus on Cancel, another Enter declines the question instead of confirming it.
  assert.equal((await focused(page)).name, 'Cancel');
});

test('the keyboard goes on where it left a page, and a screen reader knows the language', async () => {
  const { page } = await open('', { locale: 'de-DE' });
  await signIn(page);
  await page.getByRole('tab', { name: 'Mehr' }).click();
  await button(page, 'Einstellungen').press('Enter');
  await button(page, 'Zurück').press('Enter');
  // Both conditions are in one locator, so the wait ends when this very button has the focus, not
  // as soon as it is back on the page.
  await button(page, 'Einstellungen').and(page.locator(':focus')).waitFor();
  assert.equal(await page.locator('html').getAttribute('lang'), 'de');
});
