/*
 * Follows one owner through the entries of the Messaging page in a single long test. Each visit
 * opens an entry, does its work and goes back, and later visits rely on what earlier ones left:
 * the report needs the mailing list, and the list can go only after the report. The helpers at the
 * end fill in the forms' common steps: saving, picking one option and asking for a deletion.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, signIn, useDemonstration } from './harness';

const open = useDemonstration();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const type = (page: Page, label: string, text: string) =>
  page.getByRole('textbox', { name: label, exact: true }).fill(text);

test('an owner mails a report to a new list, sets up an alert, sends an SMS, and tidies up', async () => {
  const { page, errors } = await open('/?route=Messaging');
  await signIn(page);
  // The work has to end on the entry's own page, with its forms and dialogs closed, because Back
  // is pressed there right afterwards.
  const visit = async (entry: RegExp, work: () => Promise<void>) => {
    await button(page, entry).click();
    await work();
    await button(page, 'Back').click();
  };

  await visit(/^Mailing lists/, async () => {
    await button(page, 'Add').click();
    await type(page, 'Name', 'Night shift');
    // One address to a line: the two lines show as the 2 in the card awaited below.
    await type(page, 'Recipients', 'anna@fleet.example\nben@fleet.example');
    await save(page);
    await button(page, /Night shift 2 anna@/).waitFor();
  });

  await visit(/^Reports by email/, async () => {
    await button(page, 'Add').click();
    await type(page, 'Name', 'Night speeds');
    await button(page, /^Report type: /).click();
    await type(page, 'Search...', 'Max Speeds');
    await page.getByRole('radio', { name: 'Max Speeds' }).click();
    await pick(page, 'Mailing lists', 'Night shift');
    await save(page);
    await button(page, /Night speeds Max Speeds Daily PDF 04:00 1 lists/).waitFor();
  });

  // The report still uses the list, so its deletion is refused. The form then stays open and has
  // to be left by its own Back before visit presses the page's.
  await visit(/^Mailing lists/, async () => {
    await askToDelete(page, /Night shift/);
    await answer(page, 'Deletion refused', 'OK');
    await page.getByRole('dialog').getByRole('button', { name: 'Back' }).click();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  });
  // The order matters: with the report gone first, nothing holds the list any longer.
  for (const [entry, card] of [
    [/^Reports by email/, /Night speeds/],
    [/^Mailing lists/, /Night shift/],
  ] as const) {
    await visit(entry, async () => {
      await askToDelete(page, card);
      await button(page, 'Save').waitFor({ state: 'detached' });
      await button(page, card).waitFor({ state: 'detached' });
    });
  }

  await visit(/^SMS alerts/, async () => {
    await button(page, 'Add').click();
    await type(page, 'Name', 'Hard driving');
    await pick(page, 'Alarms', 'Harsh braking');
    await pick(page, 'Vehicles', 'LT 101');
    await type(page, 'Phone 1', '237600000001');
    await save(page);
    await button(page, /Hard driving Harsh braking 237600000001 1 vehicles/).click();
    await page.getByRole('switch', { name: 'Active' }).click();
    await save(page);
    await button(page, /Hard driving Disabled/).waitFor();
  });

  await visit(/^Send SMS/, async () => {
    // Waiting for 137 before sending makes the 138 below proof that this one message was counted.
    await page.getByText('137 / 500').waitFor();
    await type(page, 'Number', '237600000001');
    await type(page, 'Text', 'Please call the office.');
    await button(page, 'Send').click();
    await answer(page, 'One SMS will be billed.', 'Send');
    await answer(page, 'Message sent.', 'OK');
    await page.getByText('138 / 500').waitFor();
  });

  await visit(/^SMS tracking/, async () => {
    await type(page, 'Number 3', '237 600 000 003');
    await button(page, 'Save').click();
    await answer(page, 'Saved.', 'OK');
  });
  // Opened afresh, so the count comes from what was saved and not from the form just filled in.
  await visit(/^SMS tracking/, () => page.getByText('3/5 numbers').waitFor());

  await visit(/^Broadcast messages/, async () => {
    await button(page, /Planned maintenance/).click();
    await page.getByText('1 unread').waitFor();
    await button(page, 'Delete').click();
    await answer(page, 'Delete the message', 'Delete');
    await page.getByRole('radio', { name: 'All (3)' }).waitFor();
  });
  assert.deepEqual(errors, []);
});

/**
 * A form that does not close keeps its Save button, and the test then fails here rather than at
 * some later step.
 */
async function save(page: Page) {
  await button(page, 'Save').click();
  await button(page, 'Save').waitFor({ state: 'detached' });
}

/**
 * Meant for a row with nothing chosen yet: "Confirm (1)" exists only if the option ticked here is
 * the sole one. The row's name goes into the pattern unescaped, so it must hold no special
 * characters.
 */
async function pick(page: Page, row: string, option: string) {
  await button(page, new RegExp(`^${row}: `)).click();
  await page.getByRole('dialog', { name: row }).getByLabel('Search...').fill(option);
  await page.getByRole('checkbox', { name: option }).click();
  await button(page, 'Confirm (1)').click();
}

/**
 * Stops once the question is answered and leaves the outcome to the caller, as a deletion may be
 * refused.
 */
async function askToDelete(page: Page, card: RegExp) {
  await button(page, card).click();
  await button(page, 'Delete').click();
  await answer(page, /Delete the/, 'Delete');
}
