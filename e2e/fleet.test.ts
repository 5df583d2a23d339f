/*
 * Plays two journeys of a fleet owner against the demo server: searching the vehicle list by text
 * and group, and switching off an alarm. Each opens the application in a fresh browser context and
 * signs in itself, so neither sees the other's page state. The collected `errors` must be empty at
 * the end.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('an owner looks through the groups for a driver, calls up the vehicle and comes back to the same list', async () => {
  const { page, errors } = await open('/?route=Vehicles');
  await signIn(page);
  const card = page.getByRole('button', { name: /km\/h|Stopped|Offline/ });
  // The first sign-in chooses the first group, which this vehicle isn't in.
  await page.getByPlaceholder('Search...').fill('LT 171');
  await button(page, 'All groups').click();
  await card.filter({ hasText: 'LT 171' }).waitFor();
  await button(page, 'Clear').click();

  await button(page, /^Groups/).click();
  await page.getByRole('radio', { name: /^Trucks/ }).click();
  const chip = page.getByRole('radio', { name: /^Trucks \d/ });
  await chip.waitFor();
  // 'Trucks 14' would give 14. A chip without digits gives `undefined` and then NaN, which fails
  // both comparisons below.
  const trucks = Number(/\d+/.exec(await chip.innerText())?.[0]);

  await button(page, /^Groups/).click();
  await page.getByRole('radio', { name: /^All groups/ }).click();
  await page.getByRole('radio', { name: /^All groups 60/ }).waitFor();
  assert.ok(trucks > 0 && trucks < 60);

  await page.getByPlaceholder('Search...').fill('LT 101');
  // Nothing more comes over the network: what the list has shown is there all the same.
  await page.route(/task=tracking/, () => {});
  await card.filter({ hasText: 'LT 101' }).click();
  await page.getByRole('heading', { name: 'Position' }).waitFor();
  await button(page, 'Back').last().click();
  // Screens left behind stay in the page, so only visible cards count; one card means that the
  // search for LT 101 is still applied.
  assert.equal(await card.filter({ visible: true }).count(), 1);
  assert.deepEqual(errors, []);
});

test('who switches an alarm off finds it off at the next start', async () => {
  const { page, errors } = await open('/?route=NotificationSettings');
  await signIn(page);
  const speeding = page.getByRole('switch', { name: 'Excès de vitesse' });
  // The wait is set up before the press, and the reload follows the answer; otherwise it could cut
  // the saving off.
  const stored = page.waitForResponse(/alarmlist=/);
  await speeding.click();
  await stored;
  await page.reload();
  assert.equal(await speeding.getAttribute('aria-checked'), 'false');
  assert.deepEqual(errors, []);
});
