import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import {
  amountOf,
  answer,
  answerTo,
  button,
  choose,
  hasFigure,
  pause,
  press,
  shows,
  signIn,
  type,
  useDemonstration,
  written,
} from './harness';

const open = useDemonstration();

const atAGlance = (amount: number) =>
  amount < 1_000_000 ? `${Math.round(amount / 1000)}K` : `${(Math.round(amount / 100_000) / 10).toFixed(1)}M`;

/** Ends a form that has only just come: until then a press is taken for the second half of a double tap. */
async function end(page: Page, name: string) {
  await pause(550);
  await press(page, name);
}

async function openCustomer(page: Page) {
  await press(page, /^Customers Manager/);
  await type(page, 'Search customer...', 'demo fleet');
  await press(page, /^Demo Fleet/);
}

/** One of every mode: so many of each, and for how many vehicles. */
const LINES = [
  ['Abonnement suivi GPS', 12, 10],
  ['Boîtier GPS 4G', 10],
  ['Calibrage du réservoir', 10],
  ['Installation et mise en service', 10],
] as const;
const BEFORE_TAX = 12 * 10 * 8000 + 10 * (60_000 + 20_000 + 12_000);
const VAT = BEFORE_TAX * 0.1925;
const INCOME_TAX = BEFORE_TAX * 0.022;
const DUE = BEFORE_TAX + VAT;
const PAID = BEFORE_TAX - INCOME_TAX;

test('a proposition becomes an invoice, and every page tells the same of its money', async () => {
  const { page, errors } = await open('/?route=InvoicesMenu');
  // The last minute of a month would part what is paid from what is looked at.
  await page.clock.install({ time: new Date().setHours(12) });
  await page.reload();
  await signIn(page, 'partner');
  await press(page, /^Banks/);
  await press(page, /^Banque du Wouri/);
  const inBank = await amountOf(page, 'Balance');
  await press(page, 'Back');
  await press(page, 'Back');

  await openCustomer(page);
  const owed = await amountOf(page, 'Balance XAF');
  await press(page, 'Invoices');
  await press(page, 'Add');
  await choose(page, 'Proposition');
  await type(page, 'Description', 'Ten new lorries');
  for (const [product, quantity, vehicles] of LINES) {
    await press(page, 'Catalog');
    await press(page, new RegExp(`^${product}`));
    await type(page, 'Quantity', String(quantity));
    if (vehicles) await type(page, 'Vehicles', String(vehicles));
    await end(page, 'Add');
  }
  await end(page, 'Save');
  await press(page, /Proposition Ten new lorries/);
  await press(page, 'Convert to invoice');
  await end(page, 'Save');
  await press(page, 'Validate');
  await answer(page, 'Confirm validation', 'Validate');
  await hasFigure(page, 'Balance', DUE);
  const number = await page.getByRole('heading', { name: /^\d+$/ }).filter({ visible: true }).innerText();
  const [paper] = await Promise.all([page.waitForEvent('download'), press(page, 'Print PDF')]);
  assert.equal(paper.suggestedFilename(), `invoice-${number}.pdf`);

  for (let pages = 0; pages < 4; pages++) await press(page, 'Back');
  await choose(page, 'Cash');
  await press(page, `Demo Fleet ${atAGlance(owed + DUE)}`);
  await hasFigure(page, 'Balance XAF', owed + DUE);
  await press(page, 'Invoices');
  await press(page, new RegExp(`^${number}`));
  await press(page, /^Record payment/);
  for (const name of ['VAT withheld', 'IS withheld (2.2%)']) await page.getByRole('checkbox', { name }).click();
  await press(page, 'Add receipt');
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, 'Camera')]);
  await chooser.setFiles('docs/home.png');
  await shows(page, 'home.png');
  await press(page, 'Save');
  await answer(page, 'Payment recorded.', 'OK');
  await hasFigure(page, 'Paid', DUE);
  await hasFigure(page, 'Balance', 0);

  await press(page, 'Back');
  await press(page, 'Back');
  await hasFigure(page, 'Balance XAF', owed);
  await press(page, 'Payments');
  await choose(page, 'Applied');
  await button(page, new RegExp(`^Actions: ${written(PAID)} XAF`)).waitFor();
  await shows(page, `Invoices: ${number}`);
  await shows(page, 'TVA');
  await press(page, 'Back');
  await press(page, 'Back');

  await choose(page, 'Taxes');
  await press(page, /^View invoices/);
  const turnover = await amountOf(page, 'HT');
  await type(page, 'Search client or invoice number...', number);
  await hasFigure(page, 'HT', BEFORE_TAX);
  await hasFigure(page, 'VAT', VAT);
  await hasFigure(page, 'IS', INCOME_TAX);
  await press(page, 'Back');
  await button(page, new RegExp(`Turnover HT ${atAGlance(turnover)}`)).waitFor();

  await press(page, /^Banks/);
  await press(page, /^Banque du Wouri/);
  await choose(page, 'This month');
  await shows(page, `Facture ${number}`);
  await hasFigure(page, 'Balance', inBank + PAID);
  const cameIn = await amountOf(page, 'Credits');
  await press(page, 'Synthesis');
  await choose(page, 'Month');
  await hasFigure(page, 'Money in', cameIn);
  await shows(page, `${written(inBank + PAID)} FCFA`);
  assert.deepEqual(errors, []);
});

/** What changes a document or a payment begins with one of these. */
const WRITES = /^(Add|Edit|Validate|Record|Convert|Rollback|Delete|Apply|Reject|Reverse|Account actions)/;
const mayWrite = (page: Page) => page.getByRole('button', { name: WRITES }).filter({ visible: true }).count();

test('a deposit whose answer is lost is recorded once, and its customer reads all and changes nothing', async () => {
  const { page, errors: lost } = await open('/?route=InvoicesMenu');
  await signIn(page, 'comptable');
  await openCustomer(page);
  const owed = await amountOf(page, 'Balance XAF');
  await press(page, 'Payments');
  await press(page, 'Add');
  await choose(page, 'Deposit');
  await type(page, 'Amount', '250 000');
  await answerTo(page, 'Payments/new', 'losing');
  await press(page, 'Save');
  await shows(page, 'Payment recorded.');
  await answerTo(page, 'Payments/new', 'ok');
  assert.equal(lost.length, 1);

  const { page: customer, errors } = await open('/?route=InvoicesMenu');
  await signIn(customer, 'demo');
  await press(customer, /^Payments/);
  const deposit = customer.getByText('250,000 XAF', { exact: true });
  await deposit.first().waitFor();
  assert.deepEqual([await deposit.count(), await mayWrite(customer)], [1, 0]);
  await press(customer, 'Back');

  await press(customer, /^Invoices/);
  await hasFigure(customer, 'Outstanding', owed);
  await choose(customer, 'Unpaid');
  await press(customer, /^\d+ Unpaid/);
  await button(customer, 'Delivery note').waitFor();
  assert.equal(await mayWrite(customer), 0);
  await press(customer, 'Back');
  await press(customer, /^Actions: /);
  await button(customer, /^PDF: /).waitFor();
  assert.equal(await mayWrite(customer), 0);
  assert.deepEqual(errors, []);
});

test('whoever has no customer comes to his own bonus', async () => {
  const { page, errors } = await open('/?route=InvoicesMenu');
  await signIn(page, 'stagiaire');
  await page.getByRole('heading', { name: 'Joël Bilong' }).waitFor();
  await button(page, 'Previous month').waitFor();
  assert.deepEqual(errors, []);
});
