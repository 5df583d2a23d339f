import { useDemoServer } from '@/core/testing';

import { APPLIED, ledgerOf, openInvoice, PENDING } from '../../../demo_server/answers/invoicing/books';
import type { DemoRequest } from '../../../demo_server/types';
import { quickPayInvoice, type NewPayment } from '../api/payments';
import { paymentRecorder, recordInvoicePayment } from './record_payment';

const server = useDemoServer();
beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn('partner');
});
afterEach(() => jest.useRealTimers());

/** One that pays half of an invoice on which nothing was paid so far. */
function halfOfAnInvoice(): NewPayment {
  const { number, client } = openInvoice(server.demo.world);
  return {
    userid: client.id,
    invoices: String(number),
    date: '2026-11-05',
    amount: 5000.5,
    method: 2,
    bankid: 0,
    descript: 'Half',
    payment_type: 1,
    hold_vat: false,
    hold_is: false,
  };
}

/** What the books have for the invoice, whoever recorded it. */
const stored = ({ invoices }: NewPayment) =>
  ledgerOf(server.demo.world)
    .payments.filter((payment) => payment.invoices === invoices)
    .map(({ amount, status }) => [amount, status]);

/** Whoever is asked whether it is a second one says no, or yes. */
const no = jest.fn(() => Promise.reject(new Error('No')));
const yes = jest.fn(() => Promise.resolve());

/** What a save comes to once all that it waits for has come or is given up. */
async function outcome(work: Promise<unknown>) {
  const ended = work.then(
    (failure) => failure ?? 'done',
    (failure: Error) => `failed: ${failure.message}`,
  );
  await jest.advanceTimersByTimeAsync(120_000);
  return ended;
}

/** Has the server carry a request out and answer something else. */
const answerOtherwise = (task: string, reply: unknown) =>
  server.reply((request) => {
    const isIt = request.params.plug === 'Payments' && request.params.task === task;
    if (isIt) server.demo.answer(request);
    return isIt;
  }, reply);

test.each([
  ['is lost', () => (server.demo.faults.calls['Payments/new'] = 'losing')],
  ['comes too late', () => server.hold('Payments/new')],
  ['is a proxy’s page', () => answerOtherwise('new', '<html>Bad gateway</html>')],
  ['keeps its id back', () => answerOtherwise('new', { success: true, msg: '_OK_' })],
])('a payment whose answer %s is found, and applied, once', async (_, disturb) => {
  const payment = halfOfAnInvoice();
  const record = paymentRecorder(payment.userid);
  disturb();
  expect(await outcome(recordInvoicePayment(record, payment, no))).toBe('done');
  expect(stored(payment)).toEqual([[5000.5, APPLIED]]);
});

test('a second half is asked about, and is not taken for the first, nor for one that never arrived', async () => {
  const payment = halfOfAnInvoice();
  await outcome(paymentRecorder(payment.userid)(payment, no));
  const record = paymentRecorder(payment.userid);
  expect(await outcome(record(payment, no))).toBe('failed: No');
  expect(stored(payment)).toHaveLength(1);
  server.demo.faults.calls['Payments/new'] = 'dropping';
  expect(await outcome(record(payment, yes))).toBe('failed: Connection error');
  expect(stored(payment)).toHaveLength(1);
  delete server.demo.faults.calls['Payments/new'];
  await outcome(record(payment, no));
  expect(stored(payment)).toHaveLength(2);
  expect([no, yes].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

/** The payment is stored, and then the network stays away. */
async function loseTheNetwork(payment: NewPayment, record = paymentRecorder(payment.userid)) {
  const { payments } = ledgerOf(server.demo.world);
  const before = payments.length;
  const release = server.hold('Payments/new');
  const saving = record(payment, no);
  await jest.advanceTimersByTimeAsync(100);
  expect(payments).toHaveLength(before + 1);
  server.offline = true;
  expect(await outcome(saving)).toBe('failed: Connection error');
  release();
  expect(await outcome(record(payment, no))).toBe('failed: Connection error');
  server.offline = false;
  return record;
}

test('after a while without a network the next try finds it, and another form asks', async () => {
  const payment = halfOfAnInvoice();
  const record = await loseTheNetwork(payment);
  expect(await outcome(paymentRecorder(payment.userid)({ ...payment, descript: 'Again' }, no))).toBe('failed: No');
  await outcome(recordInvoicePayment(record, payment, no));
  expect(stored(payment)).toEqual([[5000.5, APPLIED]]);
});

test.each([
  ['the same before me', 'new', {}, PENDING],
  ['the same after me', 'list', {}, APPLIED],
  ['nearly all of it before me', 'new', { amount: '9000', method: '1' }, PENDING],
  ['another part before me', 'new', { amount: '2000' }, APPLIED],
])('where a colleague records %s at one moment, the invoice isn’t paid twice', async (_, when, his, status) => {
  const payment = halfOfAnInvoice();
  let mine: DemoRequest | undefined;
  server.reply((request) => {
    if (request.params.task === 'new') mine = request;
    if (mine && request.params.task === when) {
      server.demo.answer({ ...mine, params: { ...mine.params, ...his, descript: 'His' } });
      mine = undefined;
    }
    return false;
  }, undefined);
  const record = paymentRecorder(payment.userid);
  await outcome(recordInvoicePayment(record, payment, no, () => Promise.resolve(10_001)));
  const recorded = ledgerOf(server.demo.world).payments.filter(({ invoices }) => invoices === payment.invoices);
  expect(recorded.map((one) => [one.descript, one.status]).sort()).toEqual([
    ['Half', status],
    ['His', PENDING],
  ]);
});

test('what a colleague has made meanwhile of one that had arrived is neither recorded again nor undone', async () => {
  const { invoices, ...rest } = halfOfAnInvoice();
  const payment = { ...rest, invoices: '' };
  const record = await loseTheNetwork(payment);
  const arrived = ledgerOf(server.demo.world).payments.at(-1)!;
  Object.assign(arrived, { invoices, status: APPLIED });
  expect(await outcome(record({ ...payment, descript: 'Cash' }, no))).toBe('failed: No');
  expect(await outcome(record(payment, no))).toMatchObject({ id: arrived.id });
  expect(ledgerOf(server.demo.world).payments.at(-1)).toBe(arrived);
});

test('what the user changes before the next try replaces what had arrived', async () => {
  const payment = halfOfAnInvoice();
  const record = await loseTheNetwork(payment);
  await outcome(record({ ...payment, amount: 4000 }, no));
  expect(stored(payment)).toEqual([[4000, PENDING]]);
});

test('a payment of something else leaves alone what had arrived', async () => {
  const payment = halfOfAnInvoice();
  await loseTheNetwork(payment);
  await outcome(paymentRecorder(payment.userid)({ ...payment, amount: 700 }, no));
  expect(stored(payment)).toEqual([
    [5000.5, PENDING],
    [700, PENDING],
  ]);
});

test('a refused payment is not looked for', async () => {
  const payment = { ...halfOfAnInvoice(), method: 9 };
  const record = paymentRecorder(payment.userid);
  expect(await outcome(record(payment, no))).toBe('failed: This payment method does not exist.');
  expect(server.asked('Payments/list')).toHaveLength(2);
});

test('a recorded payment says why it was not applied, unless only the answer was lost', async () => {
  const payment = halfOfAnInvoice();
  const pay = () => outcome(recordInvoicePayment(paymentRecorder(payment.userid), payment, yes));
  server.demo.faults.calls['Payments/apply'] = 'losing';
  expect(await pay()).toBe('done');
  server.demo.faults.calls['Payments/apply'] = 'dropping';
  expect(await pay()).toMatchObject({ message: 'Connection error' });
  server.demo.faults.calls = {};
  server.reply('Payments/apply', { success: false, msg: 'Not today' });
  expect(await pay()).toMatchObject({ message: 'Not today' });
  expect(stored(payment).map(([, status]) => status)).toEqual([APPLIED, PENDING, PENDING]);
});

test('a quick payment is recorded and applied in one go, and gives the customer’s new balance', async () => {
  const { userid, invoices, date, method, bankid } = halfOfAnInvoice();
  const pay = (amount: number) =>
    quickPayInvoice({
      customerId: userid,
      invoiceNumber: invoices,
      date,
      amount,
      method,
      bankid,
      notes: '',
      ret_vat: false,
      ret_is: false,
    });
  const balance = await pay(1000);
  expect(await pay(500)).toBe((balance ?? 0) - 500);
  expect(server.asked('Invoices/quickpay')).toHaveLength(2);
});

test.each(['Payments/list', 'Payments/delete', 'Payments/new', 'Payments/apply'])(
  'whoever signs in while %s is on its way gets no payment of the account before',
  async (call) => {
    const payment = halfOfAnInvoice();
    const record = await loseTheNetwork(payment);
    const sent = server.requests.length;
    const release = server.hold(call);
    const saving = recordInvoicePayment(record, { ...payment, amount: 4000 }, no).catch(
      (failure: Error) => failure.name,
    );
    await jest.advanceTimersByTimeAsync(100);
    await server.signIn('admin');
    release();
    await outcome(saving);
    const changes = server.requests.slice(sent).filter(({ method, params }) => method === 'POST' && params.plug);
    expect(new Set(changes.map(({ params }) => params.acc_id))).toEqual(
      call === 'Payments/list' ? new Set() : new Set(['50']),
    );
  },
);
