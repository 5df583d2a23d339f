/*
 * Walks through the back office in a browser as several users, checking what one does by what
 * another then sees. The first test builds a package and a customer, then reads a manual as that
 * customer. The second has two colleagues record the same refills, and the third restores deleted
 * and changed settings before a reader goes through the catalogues. Figures are read from the page
 * beforehand and compared as differences, so the tests don't depend on the amounts that the
 * demonstration starts with.
 */
import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import {
  amountOf,
  answer,
  answerTo,
  button,
  choose,
  hasFigure,
  press,
  shows,
  signIn,
  type,
  useDemonstration,
  written,
} from './harness';

const open = useDemonstration();

async function goBack(page: Page, pages: number) {
  for (let left = pages; left > 0; left--) await press(page, 'Back');
}

/**
 * The button of a field is named after the field and its present value, so only the part up to the
 * colon is matched.
 */
async function pick(page: Page, field: string, option: string) {
  await press(page, new RegExp(`^${field}: `));
  await choose(page, option);
}

/** What a browser says when a page wants more than it may. */
const WAS_HELD_BACK = /^(Blocked |Running the JavaScript URL violates )/;

test('a new customer gets a package of a new article, signs in and reads a manual that runs nothing', async () => {
  const { page, errors } = await open('/?route=Plugins');
  await signIn(page, 'admin');
  await press(page, 'Articles');
  await press(page, /^Articles/);
  await press(page, /^Abonnements/);
  await press(page, 'Add');
  // Typed with a decimal comma; the total further down holds only if it is read as 2500.5.
  await type(page, 'Price', '2500,5');
  await type(page, 'Product name', 'Suivi moto');
  await type(page, 'Product code', 'ABO-MOTO');
  await pick(page, 'Charge mode', 'by month');
  await pick(page, 'Usage type', 'month');
  await press(page, 'Save');
  await button(page, /^Suivi moto/).waitFor();
  await goBack(page, 2);

  await press(page, /^Packages/);
  await press(page, 'Add');
  await type(page, 'Name', 'Moto-taxi');
  await press(page, 'Save');
  await press(page, /^Moto-taxi/);
  await press(page, 'Add');
  await pick(page, 'Category', 'Abonnements');
  await page.getByRole('checkbox', { name: /^Suivi moto/ }).click();
  await type(page, 'Quantity', '12');
  await type(page, 'Vehicles', '3');
  await press(page, 'Add');
  // Price times months times vehicles: 2500.5 × 12 × 3 = 90,018.
  const total = 2500.5 * 12 * 3;
  await hasFigure(page, 'Subscription', total);
  await goBack(page, 1);
  await button(page, `Moto-taxi 1 item ${written(total)}`).waitFor();
  await goBack(page, 2);

  await press(page, 'Customers');
  await press(page, 'Add');
  await type(page, 'Company name', 'Bendskin Express');
  await type(page, 'Contact name', 'Awa Ngassa');
  await type(page, 'Login', 'bendskin');
  await type(page, 'Password', 'm0to');
  await pick(page, 'Package', 'Moto-taxi');
  await press(page, 'Save');
  await type(page, 'Search a customer...', 'bendskin');
  await button(page, /^Bendskin Express Awa Ngassa .*Moto-taxi/).waitFor();
  await goBack(page, 1);

  // Its pages were copied with all that could run in them.
  await press(page, 'Manuals');
  await press(page, 'Actions: Pages to take over');
  await press(page, 'Edit: Pages to take over');
  await page.getByRole('switch', { name: 'Published' }).click();
  await press(page, 'Save');
  await button(page, 'Pages to take over').waitFor();
  // Checked before the customer comes in, because his page is expected to report errors and is
  // judged by another rule.
  assert.deepEqual(errors, []);

  const { page: customer, errors: held } = await open();
  const hosts = new Set<string>();
  // Listens before signing in, so that requests of the whole visit are counted, those of the
  // manual included.
  customer.on('request', (request) => hosts.add(new URL(request.url()).hostname));
  await signIn(customer, 'bendskin', 'm0to');
  await press(customer, 'Later');
  await customer.getByRole('tab', { name: 'More' }).click();
  await press(customer, 'Plugins');
  await press(customer, 'Manuals');
  await press(customer, 'Pages to take over');
  await press(customer, /^Relay diagram/);
  const manual = customer.frameLocator('iframe');
  // Each of these is clicked to give it the chance to run; the sentence awaited next must still
  // stand on the page afterwards.
  for (const way of [/^Supplier/, 'Print this page', 'Order now']) await manual.getByText(way).click();
  await manual.getByText('Nothing on this page has run.').waitFor();
  // One request to any other host would add a second name and fail here.
  assert.deepEqual([...hosts], ['localhost']);
  // Messages about something being blocked are what this page should cause; any other error fails
  // the test.
  assert.deepEqual(
    held.filter((error) => !WAS_HELD_BACK.test(error)),
    [],
  );
});

test('a refill is paid for once, though its answer was lost and a colleague records it too', async () => {
  // Both are open side by side, so that the colleague's list still shows the refills after they
  // have been recorded.
  const [{ page, errors }, { page: colleague, errors: others }] = await Promise.all([
    open('/?route=AirtimeMenu'),
    open('/?route=AirtimeRefills'),
  ]);
  await Promise.all([signIn(page, 'admin'), signIn(colleague, 'technicien')]);
  await shows(page, 'Carrier balances');
  const balances = await page.locator('body').innerText();
  // A line about pending refills may stand between the carrier's name and its balance, and is
  // skipped. The balance keeps its thousands commas until the sum at the end.
  const [, balance] = /^Lagune Mobile\n(?:Pending .+\n)?([\d,]+)$/m.exec(balances)!;

  await press(page, /^Refills to execute/);
  const waiting = await amountOf(page, 'To execute');
  const amount = await amountOf(page, 'Amount');
  // Both choose the same two refills before either records them.
  for (const one of [page, colleague]) {
    await type(one, 'Plate, SIM or carrier...', 'lagune');
    // Boxes are picked by position, so the search must have taken effect first; otherwise the rows
    // could belong to another carrier.
    await button(one, /Baobab Telecom/).waitFor({ state: 'hidden' });
    const boxes = one.getByRole('checkbox', { name: /^Select: / });
    for (const row of [0, 1]) await boxes.nth(row).click();
    await press(one, 'Record result (2)');
  }
  await type(page, 'SMS received', 'Merci. Nouveau solde : 4 200 F');
  await answerTo(page, 'Airtime/commit', 'losing');
  await press(page, 'Record as succeeded');
  // The two refills are gone from the count even though the answer to the request didn't arrive.
  await hasFigure(page, 'To execute', waiting - 2);
  await answerTo(page, 'Airtime/commit', 'ok');
  // The lost answer accounts for exactly one error, and nothing else may have gone wrong by now.
  assert.equal(errors.length, 1);
  // What the two refills cost, taken from the drop in the amount still to be executed.
  const paid = amount - (await amountOf(page, 'Amount'));

  await press(colleague, 'Record as succeeded');
  // If the second recording counted again, this would stand at four fewer, not two.
  await hasFigure(colleague, 'To execute', waiting - 2);
  await press(page, 'Back');
  // The balance may fall by the price once: from 10,000 with 1,500 paid it has to read 8,500, not
  // 7,000.
  await shows(page, written(Number(balance!.replaceAll(',', '')) - paid));
  assert.deepEqual(others, []);
});

/**
 * Shows in the settings that the reader opens last but one. The test overwrites support_phone
 * before the import, so finding this number again proves that the old value came back, which the
 * count of settings alone would not.
 */
const SUPPORT = '+237690000001';

/** The way to a page of each catalogue, and what shows there. */
const CATALOGUES: readonly (readonly [way: readonly (string | RegExp)[], shown: string | RegExp])[] = [
  [['Articles', /^Articles/, /^Abonnements/], /ABO-GPS/],
  [['Articles', /^Packages/, /^Taxi safety/], /ABO-GPS/],
  [['Customers'], /^Agence/],
  [['Manuals', /^Installer/, /^Wiring/], 'Which wire goes where, and how to check it'],
  [['App Config', /^Configuration categories/, /^General/], SUPPORT],
  [['Airtime', /^Refill scripts/], 'Lagune vidéo'],
];

/**
 * Names of buttons that change something. The reader must not meet one on any page along the way.
 */
const WRITES = /^(Add|Edit|Actions: .*|Seed Defaults .*|Import .*)$/;
/** Anything but what a page that leads no further offers to those who only read it. */
const DOES_MORE = /^(?!(Back|Refresh|Add to favorites|Load more .*|Account type: .*|Status: .*)$)/;

test('settings are put back from their export, and who may only look can change nothing in any catalogue', async () => {
  const { page, errors } = await open('/?route=AppConfigMenu');
  await signIn(page, 'admin');
  // The wait for the download starts together with the press, since the file might otherwise
  // arrive unnoticed.
  const [file] = await Promise.all([page.waitForEvent('download'), press(page, /^Export/)]);
  const exported = await readFile(await file.path(), 'utf8');
  const { length } = JSON.parse(exported) as unknown[];

  await press(page, /^All settings/);
  await type(page, 'Search a key, a value or a description...', 'support_phone');
  await press(page, /^support_phone/);
  await type(page, 'Value', '+237699999999');
  await press(page, 'Save');
  await button(page, /^support_phone \+237699999999/).waitFor();
  await type(page, 'Search a key, a value or a description...', 'sms_sender');
  await press(page, 'Actions: sms_sender');
  await press(page, 'Delete: sms_sender');
  await answer(page, 'Delete this setting?', 'Delete');
  await goBack(page, 1);
  // One setting was deleted and one merely changed, so the count falls by one.
  await hasFigure(page, 'Settings', length - 1);
  await press(page, /^Import/);
  await type(page, 'JSON export', exported);
  await press(page, 'Import');
  await answer(page, 'Existing keys will be overwritten. Continue?', 'Import');
  await answer(page, `Imported ${length} entries`, 'OK');
  await hasFigure(page, 'Settings', length);

  const { page: reader, errors: others } = await open('/?route=Plugins');
  await signIn(reader, 'comptable');
  const count = (name: RegExp) => reader.getByRole('button', { name }).filter({ visible: true }).count();
  for (const [way, shown] of CATALOGUES) {
    for (const step of way) {
      // Counting doesn't wait, so the page must be there first, or zero would only mean that
      // nothing had loaded.
      await button(reader, step).waitFor();
      assert.equal(await count(WRITES), 0);
      await press(reader, step);
    }
    await shows(reader, shown);
    // The last page of a way is held to a stricter rule: any button outside the few harmless ones
    // fails, whatever its name.
    assert.equal(await count(DOES_MORE), 0, `${way.join(', ')}: there is more to press`);
    // Each step opened one page, so as many steps back lead to the menu where the next way begins.
    await goBack(reader, way.length);
  }
  assert.deepEqual([...errors, ...others], []);
});
