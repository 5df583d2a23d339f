/*
 * Takes one owner through the life of a report: found, starred, run, kept as a favourite, run
 * again from there, scheduled by mail, paused and deleted. The steps depend on their order, as
 * each looks up what an earlier one saved. The helpers fill in one part of the form and wait until
 * it shows the choice, while run checks the request that the form sends and returns to it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('an owner finds a report, runs it for two vehicles, keeps it as a favourite and has it mailed for a while', async () => {
  // Sweden writes dates as the field takes them.
  const yesterday = new Date(Date.now() - 86_400_000).toLocaleDateString('sv');
  const { page, errors } = await open('/?route=Reports');
  await signIn(page);

  await page.getByPlaceholder('Search a report...').fill('trips log');
  await page.getByRole('checkbox', { name: 'Starred: Trips Log' }).click();
  await heading(page, 'Starred').waitFor();
  // A starred report may be listed in two places, so the first is taken.
  await button(page, 'Trips Log').first().click();
  for (const end of ['From', 'To']) await chooseDay(page, end, yesterday);
  await chooseVehicles(page, ['LT 101', 'LT 106']);
  await page.getByRole('radio', { name: '10 min' }).click();
  // Vehicles are chosen by name but sent by number: LT 101 and LT 106 become "101,106".
  const wanted = { rep: 'StartStopDetails', vs: '101,106', date1: yesterday, date2: yesterday, stperiod: '10' };
  await run(page, wanted);

  await button(page, 'Save as favorite').click();
  await page.getByPlaceholder('Favorite name').fill('Two cameras');
  await button(page, 'Save').click();
  await button(page, 'OK').click();
  // Changes the form after saving, so that the second run can get "101,106" only from the
  // favourite.
  await chooseVehicles(page, ['LT 106']);
  await page.goto(new URL('/?route=Reports', page.url()).href);
  await heading(page, 'Starred').waitFor();
  await button(page, /Two cameras/).click();
  await run(page, wanted);

  await button(page, 'Schedule by email').click();
  await page.getByLabel('Name', { exact: true }).fill('Monday trips');
  await page.getByLabel('Recipients (comma-separated)').fill('anna@example.com');
  await page.getByRole('radio', { name: 'Weekly' }).click();
  await button(page, 'Save').click();
  await answer(page, 'What is sent: Whole fleet', 'Save');
  await page.getByText('Schedule saved.').waitFor();
  await button(page, 'OK').click();
  await button(page, 'Back').click();

  // Leaves the list and enters it again, so that it shows what was kept and not just what the last
  // press left. Waiting for some switch matters for the count of 0 below, which a list still
  // loading would also give; it needs another schedule to be there.
  const reopenSchedules = async () => {
    await button(page, 'Back').click();
    await button(page, 'Scheduled reports').click();
    await page.getByRole('switch').first().waitFor();
  };
  // Without an argument it matches the switch in either state.
  const status = (checked?: boolean) => page.getByRole('switch', { name: 'Active: Monday trips', checked });
  await button(page, 'Scheduled reports').click();
  await page.getByText('Weekly · 08:00 · PDF').waitFor();
  await status(true).click();
  await status(false).waitFor();
  await reopenSchedules();
  await status(false).waitFor();
  await button(page, 'Delete: Monday trips').click();
  // Looked for inside the dialog, since this inexact name would also match the "Delete: ..."
  // buttons of the list.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await status().waitFor({ state: 'detached' });
  await reopenSchedules();
  assert.equal(await status().count(), 0);
  assert.deepEqual(errors, []);
});

async function chooseDay(page: Page, end: string, day: string) {
  await button(page, new RegExp(`^${end}:`)).click();
  await page.getByRole('dialog').getByLabel(end, { exact: true }).fill(day);
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await button(page, `${end}: ${day}`).waitFor();
}

async function chooseVehicles(page: Page, names: string[]) {
  await button(page, /^Selected:/).click();
  // With nothing selected, the tree that arrives selects everything.
  await page.getByText(/^[1-9]\d* \/ [1-9]\d* selected$/).waitFor();
  // Pressed before the tree has come, it would be undone by the tree's own selection.
  await button(page, 'None').click();
  for (const name of names) {
    await page.getByPlaceholder('Search...', { exact: true }).fill(name);
    await page.getByRole('checkbox', { name }).click();
  }
  await button(page, 'Confirm').click();
  // The count also shows that a vehicle stays chosen when the next search hides it.
  await button(page, `Selected: ${names.length}`).waitFor();
}

/** Runs the form into the viewer, reads the table there and comes back. */
async function run(page: Page, wanted: Record<string, string>) {
  const [request] = await Promise.all([page.waitForRequest(/[?&]rep=/), button(page, 'Run report').click()]);
  const sent = new URL(request.url()).searchParams;
  // Compares the wanted names alone. A parameter that was not sent reads as null and fails.
  assert.deepEqual(Object.fromEntries(Object.keys(wanted).map((name) => [name, sent.get(name)])), wanted);
  await page.getByRole('radio', { name: 'Data' }).click();
  await page.getByRole('cell', { name: 'LT 101' }).first().waitFor();
  await button(page, 'Back').click();
}
