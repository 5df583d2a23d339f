import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

const NEW_NAME = 'ZZ 777 NEW';

test('an owner follows a vehicle from the map into its past, replays a trip and gives the vehicle a lasting name', async () => {
  const { page, errors } = await open();
  await signIn(page);
  await findOnMap(page, 'LT 101');

  await button(page, 'Follow').click();
  await button(page, 'Real Time').click();
  await button(page, 'Trips').click();
  await chooseYesterday(page);
  const trip = button(page, /^Trip 3,/);
  const [start = ''] = /\d\d:\d\d/.exec((await trip.getAttribute('aria-label')) ?? '') ?? [];
  await trip.click();

  await button(page, new RegExp(`^Period: .*${start} — `)).waitFor();
  await page.getByRole('tab', { name: 'Playback' }).click();
  await button(page, 'Play').click();
  await page.getByText(/^[5-9]\//).waitFor();
  await button(page, 'Pause').click();

  await button(page, 'Back').click();
  await trip.waitFor();
  await button(page, 'Back').click();
  await button(page, 'Trips').waitFor();
  await button(page, 'Back').click();
  await button(page, 'Close').click();
  await findOnMap(page, 'LT 101');
  await button(page, 'Details').click();
  await button(page, 'Edit').click();
  await page.getByLabel('Registration', { exact: true }).fill(NEW_NAME);
  await button(page, 'Save').click();
  await button(page, 'OK').click();

  await page.reload();
  await findOnMap(page, NEW_NAME);
  await button(page, 'Details').waitFor();
  assert.deepEqual(errors, []);
});

async function findOnMap(page: Page, name: string) {
  await page.getByRole('tab', { name: 'Map' }).click();
  await button(page, 'Search').click();
  await page.getByPlaceholder('Search a vehicle...').fill(name);
  // The vehicle's own sign on the map comes first.
  await button(page, new RegExp(`^${name}`))
    .last()
    .click();
}

async function chooseYesterday(page: Page) {
  // Sweden writes dates as the field takes them.
  const day = new Date(Date.now() - 86_400_000).toLocaleDateString('sv');
  for (const end of ['Start date', 'End date']) {
    await button(page, new RegExp(`^${end}`)).click();
    await page.getByRole('dialog').getByLabel(end).fill(day);
    await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  }
}
