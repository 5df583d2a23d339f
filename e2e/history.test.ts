/*
 * Leads an owner from the live map through a vehicle's trips, playback and renaming, then tries
 * addresses whose parameters contradict the fleet. `findOnMap` is the way to a vehicle in the
 * first journey, both before and after the new name, and `chooseYesterday` sets the period that
 * the trips come from. The second journey goes to the screens by address and checks which vehicle
 * they name.
 */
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
  // The first time in the label is taken as the trip's start, and the period on the next screen
  // must hold it before the dash. Without a label or a time, `start` is empty and the pattern
  // below accepts any start.
  const [start = ''] = /\d\d:\d\d/.exec((await trip.getAttribute('aria-label')) ?? '') ?? [];
  await trip.click();

  await button(page, new RegExp(`^Period: .*${start} — `)).waitFor();
  await page.getByRole('tab', { name: 'Playback' }).click();
  await button(page, 'Play').click();
  // Passes from position 5 on: '5/90' and '12/90' match, '4/90' doesn't, so the playback must have
  // got that far.
  await page.getByText(/^([5-9]|\d\d+)\//).waitFor();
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

test("a stranger's link cannot give one vehicle the name of another, nor command one that has no name", async () => {
  const link = (route: string, params: object) => `/?${new URLSearchParams({ route, params: JSON.stringify(params) })}`;
  const { page, errors } = await open(link('CentralLock', { vindex: 106, tag: 'LT 101 AA' }));
  const follow = (route: string, params: object) => page.goto(new URL(link(route, params), page.url()).href);
  await signIn(page);
  await button(page, 'Kill engine').waitFor();
  // The index decides: the tag in the address says LT 101 AA, yet LT 106 BV is the one plate
  // shown.
  assert.deepEqual(await page.getByText(/^LT 10\d/).allInnerTexts(), ['LT 106 BV']);

  // Here the index is text and the tag an object, and the screen must still open for the same
  // vehicle.
  await follow('Pursuit', { vindex: '106', tag: { text: 'LT 101 AA' } });
  await button(page, 'Dashboard').click();
  await button(page, 'Immobilize').click();
  await page.getByText(/^LT 106 BV\s.*\sImmobilize vehicle/).waitFor();

  await follow('CentralLock', { vindex: 99_999, tag: 'LT 101 AA' });
  await page.getByText('No vehicle', { exact: true }).waitFor();
  // Counted after 'No vehicle' shows, since `count` doesn't wait and would give 0 on a page still
  // loading.
  assert.equal(await button(page, 'Kill engine').count(), 0);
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
  // Both ends get the same day, so the period is yesterday alone.
  for (const end of ['Start date', 'End date']) {
    await button(page, new RegExp(`^${end}`)).click();
    await page.getByRole('dialog').getByLabel(end).fill(day);
    await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  }
}
