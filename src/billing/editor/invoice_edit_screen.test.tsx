/*
 * Drives the whole editor as a user does, by labels and buttons, against the demo server. The
 * tests put fixed replies or faults in the server's way, or change its ledger behind the open form
 * as a colleague would, then look at what was sent, at what the ledger holds and at whether the
 * form has closed. The order matters: a change made before `open` is part of what the form loads,
 * one made after it is a conflict that the save has to find.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { ledgerOf, type BillingDocument } from '../../../demo_server/answers/invoicing/books';
import { InvoiceEditScreen } from './invoice_edit_screen';

// In the first hours of a month no bill waits.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 11, 17, 10) }));
const server = useDemoServer();
afterEach(() => jest.useRealTimers());

/**
 * Has neither `id` nor `convertFromId`, so the screen starts an empty document with these values.
 */
const CUSTOMER = { customerId: 100, customerName: 'Demo Fleet', vat: 0.1925, unit: 'XAF', type: 1 };
/**
 * The first has no usage and is billed by its mode, hence "P|P" in the items below.
 */
const PRODUCTS = [
  { id: 1, name: 'Tracker', code: 'XABC1', price: 60000, mode: 'P' },
  { id: 2, name: 'Tracking', code: 'SUB', price: 8000, mode: 'M', usage: 'M' },
];
const reply = (task: string, body: unknown) => server.reply(task, body);

async function open(params: object = CUSTOMER) {
  await server.signIn('partner');
  reply('Products/list', { rows: PRODUCTS });
  await show(asRoute(InvoiceEditScreen, params));
  await wait(500);
}

/**
 * The description field stands for the form: it is gone once a save has closed the screen.
 */
const isOpen = () => screen.queryByLabelText('Description') !== null;
const sent = () => server.asked('InvoiceEdit/new').map(({ params }) => params);

/**
 * Leaves a valid document with one line of 2 × 60000 = 120000. The spaces around the description
 * are there to be trimmed, and "abc" finds the tracker by its code XABC1, whatever the case.
 */
async function fill() {
  type('Description', ' Two trucks ');
  await press('Catalog');
  type('Search product...', 'abc');
  await press(/^Tracker/);
  type('Quantity', '2');
  await press('Add');
}

test('an invoice is written with a line of the catalogue, and closes', async () => {
  reply('InvoiceEdit/getnum', 4501);
  await open();
  expect(button('Save')).toBeDisabled();
  await fill();
  type('Discount', '0.1');
  // 120000 less 10 % is 108000, and 19.25 % of that is 20790. `\D` stands for whichever separator
  // parts the thousands.
  expect(screen.getByText(/^Total \(TTC\): 128\D790/)).toBeTruthy();
  reply('InvoiceEdit/new', { success: true });
  await press('Save');
  // An array must match in length too, so this also proves that the invoice was sent once.
  expect(sent()).toMatchObject([
    {
      number: '4501',
      type: '1',
      userid: '100',
      descript: 'Two trucks',
      vat: '0.1925',
      discount: '0.1',
      items: '2|Tracker|||60000|P|P|XABC1|120000#',
    },
  ]);
  expect(isOpen()).toBe(false);
});

test('a number that cannot be read is not sent, and counts as nothing meanwhile', async () => {
  await open();
  await fill();
  // "19x" must not pass as 19, nor "15000 F" further down as 15000. The 120 is a number, but
  // beyond the limit of 100 percent.
  type('VAT', '19x');
  expect(screen.getByText('VAT (0.00%)')).toBeTruthy();
  type('Discount', '120');
  await press('Save');
  expect(screen.getByText('VAT, Discount: Invalid amount.')).toBeTruthy();
  expect(sent()).toEqual([]);
  await press('OK', /^Tracker/);
  type('Unit price', '15000 F');
  expect(screen.getByText(/^Line total: 0/)).toBeTruthy();
  await press('Update');
  expect(screen.getByText('Invalid amount.')).toBeTruthy();
  await press('OK');
  // The text is still there as it was typed, to be corrected.
  expect(screen.getByLabelText('Unit price').props.value).toBe('15000 F');
});

test('rates that may be a slip are sent only knowingly', async () => {
  await open();
  await fill();
  // Read as percent this is 0.1925 %, a ratio of 0.001925, where 19.25 % was probably meant. The
  // discount of 1 is not above 1, so it stays a ratio and takes off the whole sum.
  type('VAT', '0,1925');
  type('Discount', '1');
  await press('Save');
  expect(screen.getByText(/^VAT: 0.1925% < 1% Discount: 100% /)).toBeTruthy();
  await press('Cancel');
  type('VAT', '19,25');
  // In a quantity "1,000" is a thousand, but here 12375 would be beyond 100, so the comma has to
  // count as a decimal point: 12.375 %.
  type('Discount', '12,375');
  fireEvent(screen.getByLabelText('Discount'), 'blur');
  expect(screen.getByText('= 12.375%')).toBeTruthy();
  expect(screen.queryByText(/ratio/)).toBeNull();
  type('Discount', '10');
  reply('InvoiceEdit/new', { success: true });
  await press('Save');
  expect(sent()).toMatchObject([{ vat: '0.1925', discount: '0.1' }]);
});

test('a fault of the server is told with its description, and the form stays', async () => {
  reply('InvoiceEdit/new', { success: false, msg: '_SQL_ERROR_', desc: 'Data too long' });
  await open();
  await fill();
  await press('Save');
  expect(screen.getByText('Save failed.\nData too long')).toBeTruthy();
  await press('OK');
  expect(isOpen()).toBe(true);
});

/**
 * Finds "Two trucks" and "Two vans" alike, so an invoice made twice under both descriptions would
 * show as two.
 */
const written = () => ledgerOf(server.demo.world).documents.filter(({ descript }) => /^Two /.test(descript));

test('an invoice whose answer is lost is made once, as it was typed last', async () => {
  await open();
  await fill();
  const { calls } = server.demo.faults;
  // The save loses its answer and the list cannot be read either, so the app cannot find out
  // whether the invoice was made and has to say so.
  Object.assign(calls, { 'InvoiceEdit/new': 'losing', 'Invoices/list': 'dropping' });
  await press('Save');
  await wait(3000);
  expect(screen.getByText(MAY_EXIST)).toBeTruthy();
  // The list answers again, so that the next save can tell that the first one arrived.
  delete calls['Invoices/list'];
  await press('OK');
  type('Description', 'Two vans');
  await press('Save');
  expect(isOpen()).toBe(false);
  expect(written()).toMatchObject([{ descript: 'Two vans' }]);
});

test('where a colleague has taken the number, the invoice gets the next one without a word', async () => {
  reply('InvoiceEdit/getnum', 4101);
  await open();
  await fill();
  // Changed after the form is filled, so that 99001 is what a later request for a number gets,
  // once 4101 has turned out to be taken.
  reply('InvoiceEdit/getnum', 99_001);
  await press('Save');
  expect(isOpen()).toBe(false);
  expect(written()).toMatchObject([{ number: 99_001 }]);
});

test('a proposition that a colleague has just billed is billed again only knowingly', async () => {
  const { documents } = ledgerOf(server.demo.world);
  const proposition = documents.findLast(({ client, type: kind }) => client.partner === 50 && kind === 0)!;
  await open({ convertFromId: proposition.id, type: 1 });
  const bill: BillingDocument = { ...proposition, id: 999_999, number: 99_000, type: 1, valid: true };
  // Comes into the ledger after the form has loaded, so the save itself has to notice it. Its own
  // description tells it from the bill that the user makes afterwards.
  documents.push({ ...bill, descript: 'Corrected' });
  await press('Save');
  expect(screen.getByText(/^99000 · Corrected · /)).toBeTruthy();
  await press('Cancel');
  // The colleague's bill is still the last one: cancelling has added nothing.
  expect(documents.at(-1)!.number).toBe(99_000);
  await press('Save', 'Add');
  expect(documents.at(-1)).toMatchObject({ type: 1, descript: proposition.descript });
});

test.each([
  ['corrected', /Total \(TTC\): 1 XAF$/],
  ['deleted', 'Invoice not found.'],
])('a proposition that a colleague has %s meanwhile is billed only knowingly', async (what, said) => {
  const { documents } = ledgerOf(server.demo.world);
  const proposition = documents.findLast(({ client, type: kind }) => client.partner === 50 && kind === 0)!;
  await open({ convertFromId: proposition.id, type: 1 });
  // One piece at 1, without VAT or discount, makes a total of exactly 1 that the question must
  // show.
  const line = { ...proposition.lines[0]!, mode: 'P', qty: 1, price: 1 };
  if (what === 'deleted') documents.splice(documents.indexOf(proposition), 1);
  else Object.assign(proposition, { lines: [line], vat: 0, discount: 0 });
  await press('Save');
  expect(screen.getByText(said)).toBeTruthy();
  await press('Cancel');
  expect(sent()).toEqual([]);
});

test('a proposition becomes an invoice of its customer', async () => {
  // The first line is 2 for each of 3 vehicles. It is no line by month, so it goes out as a
  // quantity of 6 without vehicles, 6 × 10 = 60. The line by month has 0 vehicles and is billed
  // for one, 1 × 8000.
  const items = '2|Kit||3|10|V|V||LT 1*1|Month||0|8000|M|M|';
  const header = { id: 7, number: 4400, type: 0, userid: 100, descript: 'Fleet', vat: '0.07', unit: 'XAF', items };
  reply('InvoiceEdit/list', { rows: [{ ...header, month: 3, year: 2026, orderno: 'PO 7' }] });
  reply('InvoiceEdit/getnum', 4501);
  await open({ convertFromId: 7, type: 1 });
  expect(screen.getByText('New invoice')).toBeTruthy();
  reply('InvoiceEdit/new', { success: true });
  await press('Save');
  const [{ id, ...made } = {}] = sent();
  // With an id the save would change the proposition instead of making an invoice.
  expect(id).toBeUndefined();
  expect(made).toMatchObject({ number: '4501', type: '1', userid: '100', vat: '0.07', orderno: 'PO 7', month: '3' });
  expect(made.items).toBe('6|Kit|||10|V|V||60#1|Month||1|8000|M|M||8000#');
});

/** An invoice that waits, in its editor; and what a colleague adds to it. */
async function openWaiting() {
  await server.signIn('partner');
  const { documents } = ledgerOf(server.demo.world);
  const invoice = documents.findLast(({ client, type: kind, valid }) => client.partner === 50 && kind === 1 && !valid)!;
  await open({ id: invoice.id });
  const extra = { ...invoice.lines[0]!, name: 'Extra', price: 100_000 };
  // Assigns a new array instead of pushing, so a copy of the former lines that was read earlier
  // does not grow with it. Each call adds one more.
  return { invoice, addExtra: () => (invoice.lines = [...invoice.lines, extra]) };
}
const namesOf = ({ lines }: BillingDocument) => lines.map(({ name }) => name);

// The two have changed different parts, so both changes are kept and nobody is asked.
test('a note leaves the line that a colleague has added', async () => {
  const { invoice, addExtra } = await openWaiting();
  addExtra();
  type('Notes', 'By hand');
  await press('Save');
  expect(isOpen()).toBe(false);
  expect([namesOf(invoice).at(-1), invoice.printed.note]).toEqual(['Extra', 'By hand']);
});

/** The user has added a line, and the colleague another one. */
async function saveBesideExtra() {
  const waiting = await openWaiting();
  await press('Custom');
  type('Name', 'Mine');
  type('Unit price', '700');
  await press('Add');
  // After the form was loaded and before the save, so that both sides have changed the lines
  // since.
  waiting.addExtra();
  await press('Save');
  return waiting;
}

test('who has changed the lines as well sees the colleague’s before he decides', async () => {
  const { invoice } = await saveBesideExtra();
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  await press('View');
  expect(screen.getByText('Extra')).toBeTruthy();
  // Nothing is written while the question stands.
  expect(namesOf(invoice)).toContain('Extra');
  await press('Back');
  expect(screen.queryByText('Extra')).toBeNull();
  // The second save is the decision: the user's lines replace the colleague's.
  await press('Save');
  expect(isOpen()).toBe(false);
  expect([namesOf(invoice)[0], namesOf(invoice).includes('Extra')]).toEqual(['Mine', false]);
});

test('what a colleague does while the user decides stays, or is asked about as well', async () => {
  const { invoice, addExtra } = await saveBesideExtra();
  // The user has not touched the VAT, so this change is kept without a question of its own. The
  // second extra line touches what he did change, so his next save must ask again instead of
  // counting as the decision.
  invoice.vat = 0.07;
  addExtra();
  await press('Save');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  expect(namesOf(invoice)).not.toContain('Mine');
  await press('Save');
  expect(isOpen()).toBe(false);
  expect([invoice.vat, namesOf(invoice).filter((name) => name === 'Extra')]).toEqual([0.07, []]);
});

test('a save tells what the server says, and does not take the invoice for deleted', async () => {
  await openWaiting();
  type('Notes', 'By hand');
  // Set after the form has loaded, so that the reading which the save does is what fails.
  reply('InvoiceEdit/list', { success: false, msg: 'Too many connections' });
  await press('Save');
  expect(screen.getByText('Too many connections')).toBeTruthy();
});
