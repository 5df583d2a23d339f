/*
 * Checks the menu behind the route More: that its entries open and lead back, that each of three
 * accounts is offered its own choice, that favourites last and that the search finds screens. The
 * tests begin with openMore, which signs in as a given user and returns once the Settings entry is
 * there. isVisible does not wait, so the tests first wait for a text or button that shows the list
 * has been drawn.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { pause, signIn, useDemonstration } from './harness';

const open = useDemonstration();
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function openMore(user: string) {
  const app = await open('/?route=More');
  await signIn(app.page, user);
  await button(app.page, 'Settings').waitFor();
  return app;
}

test('every entry of the menu opens its page, which leads back', async () => {
  const { page, errors } = await openMore('demo');
  // Only Info opens a page with another heading; the other entries fall back to their own name.
  const titles = { Info: 'Infos' };
  for (const entry of ['Tracking', 'Drivers', 'Fuel', 'Diagnostic', 'Tools', 'Messaging', 'Settings', 'Info', 'Help']) {
    await button(page, entry).click();
    await heading(page, titles[entry as keyof typeof titles] ?? entry).waitFor();
    await button(page, 'Back').click();
    await heading(page, 'More').waitFor();
  }
  assert.deepEqual(errors, []);
});

// Where plugins is undefined the Plugins entry itself must be missing; otherwise each name says
// whether the list offers it.
for (const { user, plugins, switches } of [
  { user: 'demo', plugins: { Invoices: true, Hotline: false }, switches: false },
  { user: 'partner', plugins: { Invoices: true, Hotline: true }, switches: true },
  { user: 'assistant', plugins: undefined, switches: false },
]) {
  test(`${user} is offered what the account may do`, async () => {
    const { page } = await openMore(user);
    assert.equal(await button(page, 'Switch account').isVisible(), switches);
    assert.equal(await button(page, 'Plugins').isVisible(), Boolean(plugins));
    await page.getByPlaceholder('Search a menu option…').fill('hotline');
    // Without this wait, an entry that is merely not drawn yet would pass for one that is not
    // offered.
    await page.getByText('Results').waitFor();
    assert.equal(await button(page, 'Hotline').isVisible(), Boolean(plugins?.Hotline));
    if (!plugins) return;

    await button(page, 'Clear').click();
    await button(page, 'Plugins').click();
    // Payroll shows that the list has come, so a false from isVisible below means the plugin is
    // not in it.
    await button(page, 'Payroll').waitFor();
    for (const [name, offered] of Object.entries(plugins)) {
      assert.equal(await button(page, name).isVisible(), offered, name);
    }
  });
}

test('a favourite stays, and leads straight to its entry', async () => {
  const { page } = await openMore('demo');
  await button(page, 'Tracking').click();
  await button(page, 'Add to favorites: Trips').click();
  await button(page, 'Remove from favorites: Trips').waitFor();
  await page.goBack();
  await page.getByText('★ Favorites').waitFor();
  // A browser loses what it is still writing when the page is left.
  await pause(500);

  // After a reload the favourite can no longer come from the page's memory.
  await page.reload();
  await page.getByText('★ Favorites').waitFor();
  await button(page, 'Trips').click();
  await heading(page, 'Select vehicle').waitFor();
});

test('the search opens a screen by a part of its name', async () => {
  const { page } = await openMore('demo');
  // The leading space and the capitals must not matter: " SUBSCR" has to find Subscription.
  await page.getByPlaceholder('Search a menu option…').fill(' SUBSCR');
  await button(page, 'Subscription').click();
  await page.getByText('Unlimited').waitFor();
});
