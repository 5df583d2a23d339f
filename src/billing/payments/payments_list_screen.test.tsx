import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { APPLIED, ledgerOf, PENDING, type Payment } from '../../../demo_server/answers/invoicing/books';
import { numbersOf, settle } from '../../../demo_server/answers/invoicing/money';
import { PaymentsListScreen } from './payments_list_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const CLIENT = 7;
const payment = { id: 1, userid: CLIENT, customer: 'Garage Mbarga', date: '2026-11-05', amount: '1234.6', method: 2 };
const asked = (task: string) => server.asked(`Payments/${task}`).map(({ params }) => params);

async function open(username: string, params?: object) {
  const { accid, subid, partner } = await server.signIn(username);
  const SignedIn = signedIn({ accid: Number(accid), subid: Number(subid), partner: Number(partner) });
  await show(<SignedIn>{asRoute(PaymentsListScreen, params)}</SignedIn>);
  await wait(500);
}

async function choose(state: string) {
  fireEvent.press(screen.getByRole('radio', { name: state }));
  await wait(0);
}

test('a customer sees all of their own payments, whatever the route says, and changes none', async () => {
  await open('client1', { customerId: CLIENT });
  const own = Number(asked('list')[0]!.userid);
  expect(own).not.toBe(CLIENT);
  expect(asked('list')[0]).not.toHaveProperty('status');
  const booked = ledgerOf(server.demo.world).payments.filter(({ client }) => client.id === own);
  expect(screen.getByLabelText(`Payments: ${booked.length}`)).toBeTruthy();
  expect(screen.queryAllByRole('button', { name: /^Actions|^Add/ })).toEqual([]);
});

test('no state shows the payments of another', async () => {
  server.reply('Payments/list', { rows: [{ ...payment, status: PENDING }] });
  await open('partner');
  expect(screen.getByText('Garage Mbarga')).toBeTruthy();
  const release = server.hold('Payments/list');
  await choose('Applied');
  expect(screen.queryByText('Garage Mbarga')).toBeNull();
  expect(screen.getByLabelText('Payments: —')).toBeTruthy();
  release();
  await wait(0);
  expect(asked('list').at(-1)).toMatchObject({ status: '1' });
});

test('a payment opened and saved unchanged is sent as it was read', async () => {
  const row = {
    ...payment,
    status: 0,
    invoices: '2001; 2002 avance',
    bankid: 3,
    vat: 0.1925,
    hold_vat: 1,
    hold_is: '0',
  };
  server.reply('Payments/list', { rows: [row] });
  server.reply('Payments/unpaid_invoices', { rows: [{ number: 2002, remaining: 500, total: 900 }] });
  server.reply('Payments/update', { success: true });
  await open('partner');
  await press(/^Actions: Garage Mbarga/, /^Edit: Garage Mbarga/, 'Save');
  expect(asked('update')).toEqual([
    expect.objectContaining({
      id: '1',
      date: '2026-11-05',
      amount: '1234.6',
      method: '2',
      invoices: '2001,2002',
      bankid: '3',
      vat: '0.1925',
      hold_vat: 'on',
    }),
  ]);
  expect(asked('update')[0]).not.toHaveProperty('hold_is');
});

test('a customer’s payments show in every state; what was rejected or cancelled is no money', async () => {
  const amounts = ['1192.5', 0.1, 0.2, 4000, 5000];
  const rows = amounts.map((amount, id) => ({ ...payment, id, amount, status: [APPLIED, PENDING, APPLIED, 2, 3][id] }));
  server.reply('Payments/list', { rows });
  await open('partner', { customerId: CLIENT, customerName: 'Garage Mbarga', currency: 'EUR' });
  expect(asked('list')[0]).not.toHaveProperty('status');
  expect(screen.getByLabelText(/^Total: 1.192[.,]80\sEUR$/)).toBeTruthy();
  expect(screen.getByText(/^1.192[.,]50\sEUR$/)).toBeTruthy();
  server.reply('Payments/list', { rows: [] });
  await choose('Pending');
  expect(screen.getByText('Status: Pending')).toBeTruthy();
});

/** A waiting payment of the demonstration, in the list of its customer. */
async function openWaiting(isWanted = (_: Payment) => true) {
  const { payments } = ledgerOf(server.demo.world);
  const waiting = payments.find(
    (one) => one.client.partner === 50 && one.status === PENDING && one.invoices && isWanted(one),
  )!;
  await open('partner', { customerId: waiting.client.id });
  await choose('Pending');
  return waiting;
}

test('a remark leaves a payment as a colleague has corrected it', async () => {
  const waiting = await openWaiting();
  await press(/^Actions: /, /^Edit: /);
  waiting.amount = 50_000;
  type('Notes', 'By hand');
  await press('Save');
  expect(waiting).toMatchObject({ amount: 50_000, descript: 'By hand' });
});

test('a payment that was shown otherwise is applied only knowingly, and one that was applied not again', async () => {
  const waiting = await openWaiting();
  waiting.amount -= 1000;
  await press(/^Actions: /, /^Apply: /, 'Apply');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  waiting.status = APPLIED;
  await press('Apply');
  expect(screen.getByText('This has been changed meanwhile Status: Applied')).toBeTruthy();
  expect(asked('apply')).toEqual([]);
});

test('a payment whose invoices have been paid in another way is applied only knowingly', async () => {
  const waiting = await openWaiting();
  const named = ledgerOf(server.demo.world).documents.filter(({ number }) => numbersOf(waiting).includes(number));
  settle({ ...waiting, id: 0 }, named);
  await press(/^Actions: /, /^Apply: /, 'Apply');
  expect(screen.getByText(/More than is due/)).toBeTruthy();
  await press('Cancel');
  expect(waiting.status).toBe(PENDING);
});

test('taxes that the customer keeps back are no part of his payment, unless their mark is taken away', async () => {
  const waiting = await openWaiting(({ holdVat, holdIs }) => holdVat && !holdIs);
  const { amount, vat } = waiting;
  await press(/^Actions: /, /^Edit: /, /^= /, 'Save');
  expect(waiting.amount).toBe(amount);
  waiting.amount += 100;
  await press(/^Actions: /, /^Apply: /, 'Apply', 'Apply');
  expect(screen.getByText(/More than is due/)).toBeTruthy();
  await press('Cancel', /^Actions: /, /^Edit: /);
  fireEvent.press(screen.getByRole('checkbox', { name: 'VAT withheld' }));
  await press(/^= /, 'Save');
  expect(waiting).toMatchObject({ amount: Math.round(amount * (1 + vat)), holdVat: false });
});

test('where nobody knows the rate of the withheld VAT, no amount is proposed with it', async () => {
  const waiting = await openWaiting(({ holdVat, holdIs }) => holdVat && !holdIs);
  waiting.vat = 0;
  await choose('Applied');
  await choose('Pending');
  await press(/^Actions: /, /^Edit: /);
  expect(screen.getAllByRole('checkbox', { name: /^#/, checked: true })).not.toEqual([]);
  expect(screen.queryByRole('button', { name: /^= / })).toBeNull();
});

test('an amount without its taxes doesn’t mix with a colleague’s payment of the whole', async () => {
  const waiting = await openWaiting(({ holdVat, holdIs }) => holdVat && !holdIs);
  await press(/^Actions: /, /^Edit: /);
  fireEvent.press(screen.getByRole('checkbox', { name: 'IS withheld (2.2%)' }));
  const whole = Math.round(waiting.amount * (1 + waiting.vat));
  Object.assign(waiting, { amount: whole, holdVat: false });
  await press(/^= /, 'Save');
  expect(screen.getByText(/VAT withheld: No → VAT withheld: Yes$/)).toBeTruthy();
  expect(waiting.amount).toBe(whole);
  await press('Save');
  expect(waiting).toMatchObject({ holdVat: true, holdIs: true });
  expect(waiting.amount).toBeLessThan(whole);
});

test.each([
  ['no row names its customer', () => undefined],
  ['the server does not say what is due', () => server.reply('Payments/unpaid_invoices', { success: false })],
  ['it cannot be asked for that', () => server.reply('Payments/unpaid_invoices', 'Server error', 500)],
])('a payment is applied without a question where %s', async (_, disturb) => {
  const waiting = await openWaiting();
  const rows = [{ id: waiting.id, date: '2026-11-05', amount: waiting.amount, invoices: waiting.invoices, status: 0 }];
  server.reply('Payments/list', { rows });
  disturb();
  await choose('Applied');
  await press(/^Actions: /, /^Apply: /, 'Apply');
  expect(waiting.status).toBe(APPLIED);
});

test('a new payment is given its invoices, and settles them', async () => {
  const { documents, payments } = ledgerOf(server.demo.world);
  const waiting = new Set(payments.filter(({ status }) => status === PENDING).map(({ client }) => client));
  const invoice = documents.findLast(
    ({ client, settled, type, valid }) =>
      client.partner === 50 && !waiting.has(client) && type === 1 && valid && !settled.length,
  )!;
  const customerId = invoice.client.id;
  await open('partner', { customerId });
  await choose('Pending');
  await press('Add');
  type('Amount', '12 abc');
  await press('Save');
  expect(screen.getByText('Invalid amount.')).toBeTruthy();
  await press('OK');
  type('Amount', '15 000');
  type('Notes', 'Brought by hand');
  await press('Save');
  expect(payments.at(-1)).toMatchObject({ amount: 15000, invoices: '', status: PENDING, descript: 'Brought by hand' });

  await press(/^Actions: /, /^Edit: /);
  fireEvent.press(screen.getByRole('checkbox', { name: new RegExp(`#${invoice.number}`) }));
  await wait(0);
  await press(/^= /, 'Save');
  await press(/^Actions: /, /^Apply: /, 'Apply');
  expect(payments.at(-1)).toMatchObject({ invoices: String(invoice.number), status: APPLIED });
  expect(invoice.settled).toHaveLength(1);
});
