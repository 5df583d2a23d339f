/*
 * Follows invoices and payments through the lists in which they show: customers, invoices,
 * payments and finances. `bill` and `pay` only create; an invoice counts once it is validated and
 * a payment once it is applied, so the tests send those steps themselves and in that order. Nearly
 * all of them share one server and customer 1001, which is why they compare balances with the one
 * read at their start.
 */
import { NOW, start } from '../../testing';

type Row = Record<string, number>;
type More = Record<string, string | number>;

/** One for all tests, since thousands of customers take long to make: they compare with what was there before. */
const { ask, signIn } = start();
const as = (user: string) => signIn(user).own;
const partner = as('partner');

/**
 * Some tasks reply with an object and others with a bare number, such as the new balance after
 * `validate`; the type allows both.
 */
const send = (plug: string, task: string, more: More = {}, from = partner) =>
  ask({ ...from, plug, task, ...more }) as { success: boolean; msg: string | number } & number;
/**
 * The high limit keeps a page from cutting off the row looked for; `more` comes later and may
 * override it.
 */
const rows = (plug: string, task: string, more: More = {}, from = partner) =>
  (send(plug, task, { limit: 100_000, ...more }, from) as unknown as { rows: Row[] }).rows;
const EVER = { date1: '2000-01-01', date2: '2100-01-01' };

const customer = (id: number) => rows('Customers', 'list').find((one) => one.id === id) as Row;
const invoice = (number: number) => rows('Invoices', 'list', { id: 1001 }).find((one) => one.number === number);
/**
 * Finances lists an invoice only once it is fully paid, so undefined means that it is not settled.
 */
const settled = (number: number) => rows('Finances', 'list', EVER).find((one) => one.number === number);

/**
 * By default 5 × 20,000 = 100,000 before VAT, and 119,250 with 19.25 %. What is given in `more`
 * replaces these fields, the number included. The id is 0 when no invoice has the number, as after
 * a refusal.
 */
function bill(more: More = {}) {
  const number = Number(send('InvoiceEdit', 'getnum'));
  const document = {
    number,
    userid: 1001,
    type: 1,
    descript: 'Boîtiers',
    vat: 0.1925,
    discount: 0,
    month: 3,
    year: 2026,
  };
  const said = send('InvoiceEdit', 'new', { ...document, items: '5|Boîtier|||20000|P|P|GPS|100000#', ...more });
  return { number, said, id: invoice(number)?.id ?? 0 };
}

/**
 * Creates the payment without applying it; `msg` in the reply is its id, or the reason for a
 * refusal.
 */
const pay = (more: More) =>
  send('Payments', 'new', { userid: 1001, date: '2026-03-11', method: 2, bankid: 51, ...more });

test('an invoice and its payment with withheld taxes move the same money everywhere, and back', () => {
  const before = customer(1001).balance ?? 0;
  const { id, number } = bill();
  // A new invoice waits in `tovalid` and leaves the balance alone until it is validated.
  expect(customer(1001)).toMatchObject({ balance: before, tovalid: 1 });
  expect(send('Invoices', 'validate', { id })).toBe(before + 119_250);

  // The customer keeps the VAT and 2.2 % of what is before it; the phone rounds what is left.
  const { msg } = pay({ amount: 97_800, invoices: number, hold_vat: 'on', hold_is: 'on' });
  // Creating the payment has moved nothing yet; only applying it does.
  expect(customer(1001).balance).toBe(before + 119_250);
  expect(send('Payments', 'apply', { id: msg }).success).toBe(true);
  expect(customer(1001).balance).toBe(before);
  // The taxes withheld count as paid: 97,800 + 19,250 + 2200 = 119,250.
  expect(invoice(number)).toMatchObject({ paid: 1, payments: 119_250, due: 119_250 });
  expect(settled(number)).toMatchObject({
    ht_full: 100_000,
    payments: 119_250,
    tva_recue: 0,
    tva_ret: 19_250,
    is_recue: 0,
    is_ret: 2200,
    dotax: 0,
    ht_fisc: 0,
    pay_bank: 'Banque du Wouri',
  });
  // An invoice with a payment on it cannot be taken back; the payment has to be reversed first.
  expect(send('Invoices', 'rollback', { id }).success).toBe(false);

  send('Payments', 'reverse', { id: msg });
  expect(customer(1001).balance).toBe(before + 119_250);
  expect(invoice(number)).toMatchObject({ paid: 0, payments: 0 });
  expect(settled(number)).toBeUndefined();
  // A reversed payment is not removed but stays in the list with status 3.
  expect(rows('Payments', 'list', { userid: 1001, status: 3 }).map((one) => one.id)).toContain(msg);
  expect(send('Invoices', 'rollback', { id })).toBe(before);
});

test('in a currency with cents an invoice is paid only when they are', () => {
  const { id, number } = bill({ unit: 'EUR', items: '1|Boîtier|||100|P|P|GPS|100#' });
  send('Invoices', 'validate', { id });
  const settle = (amount: number, more: More = {}) => {
    send('Payments', 'apply', { id: pay({ amount, invoices: number, ...more }).msg });
    return invoice(number);
  };
  // 48.90 is what remains of 50 before VAT after 2.2 %, so the payment settles 50 × 1.1925 =
  // 59.63.
  expect(settle(48.9, { hold_vat: 'on', hold_is: 'on' })).toMatchObject({ paid: 0, payments: 59.63 });
  // 59.63 + 58.12 = 117.75, which leaves 1.50 of the 119.25 open. Rounding to whole units must not
  // hide that.
  expect(settle(58.12)).toMatchObject({ paid: 0, payments: 117.75 });
  expect(settle(1.5)).toMatchObject({ paid: 1, payments: 119.25 });
});

test('a payment settles the oldest of its invoices first, and the rest of it stays to the customer’s credit', () => {
  const before = customer(1001).balance ?? 0;
  const bills = [bill(), bill()];
  for (const { id } of bills) send('Invoices', 'validate', { id });
  const numbers = bills.map(({ number }) => number);
  // The numbers are sent with the newest first, so the order of settling cannot come from the
  // request.
  const settle = (amount: number) =>
    send('Payments', 'apply', { id: pay({ amount, invoices: [...numbers].reverse().join(',') }).msg });
  settle(150_000);
  // The first invoice takes 119,250 of the 150,000 and leaves 30,750 for the second.
  expect(numbers.map((number) => invoice(number)?.payments)).toEqual([119_250, 30_750]);
  settle(100_000);
  expect(numbers.map((number) => invoice(number)?.paid)).toEqual([1, 1]);
  // 250,000 paid against 238,500 owed leaves the balance 11,500 below where it began.
  expect(customer(1001).balance).toBe(before + 2 * 119_250 - 250_000);
});

test('what all customers owe is what their invoices lack, less what they paid ahead', () => {
  const owed = new Map(rows('Customers', 'list').map(({ balance, id }) => [id, balance ?? 0]));
  const sum = (id: number) =>
    rows('Invoices', 'list', { id })
      .filter(({ type, valid }) => type === 1 && valid)
      .reduce((total, { due = 0, payments = 0 }) => total + due - payments, 0);
  // The sum has no term for money paid ahead, so it equals the balance only for customers without
  // any.
  for (const id of [100, 1004, 1028]) expect(owed.get(id)).toBe(sum(id));
});

test('all settled invoices have brought what the payments for them say', () => {
  // A server of its own, so that the payments of the tests above do not enter the sums.
  const fresh = start('admin');
  const all = (plug: string, more: More) => fresh.rows({ plug, task: 'list', limit: 100_000, ...more }) as Row[];
  const sum = (amounts: number[]) => Math.round(amounts.reduce((total, amount) => total + amount, 0) * 100) / 100;
  const invoices = all('Finances', EVER);
  // Withheld taxes never arrive as money: of 119,250 settled, 19,250 and 2200 are taken off and
  // 97,800 remain.
  const brought = invoices.map(({ is_ret = 0, payments = 0, tva_ret = 0 }) => payments - is_ret - tva_ret);
  const paid = all('Payments', { status: 1 }).filter((payment) => payment.invoices);
  expect(sum(brought)).toBe(sum(paid.map(({ amount = 0 }) => amount)));
  // The VAT contained in a payment is payments × vat / (1 + vat), for 119,250 at 0.1925 that is
  // 19,250. Received and withheld VAT together must come to it, within two cents for rounding.
  const taxedWrongly = invoices.filter(
    ({ is_recue = 0, payments = 0, tva_recue = 0, tva_ret = 0, vat = 0 }) =>
      Math.abs(tva_recue + tva_ret - (payments * vat) / (1 + vat)) > 0.02 || is_recue >= payments,
  );
  expect(taxedWrongly).toEqual([]);
});

test('lines come back in the form that is read, with their vehicles; a number stands once', () => {
  // Lines are sent with a '#' after each and come back joined by '*'. The total at the end is not
  // returned; the vehicles stand in its place, two for the quantity of 2 and none for the kit.
  const { id, number } = bill({ items: '3|Tracking||2|8000|M|M|ABO|48000#2|Kit @2|noir||500|P|P||1000#' });
  const [first = '', second] = String(rows('InvoiceEdit', 'list', { id })[0]?.items).split('*');
  expect(first).toMatch(/^3\|Tracking\|\|2\|8000\|M\|M\|ABO\|LT [^,]+, LT [^,]+$/);
  expect(second).toBe('2|Kit @2|noir||500|P|P||');
  expect(bill({ number }).said).toMatchObject({ success: false, msg: expect.stringContaining(String(number)) });
  expect(bill({ items: '' }).said.msg).toBe('_NO_ITEMS_');
});

test('who may do what', () => {
  const { id, number } = bill();
  const [client, clerk] = [as('client1'), as('comptable')];
  expect(new Set(rows('Invoices', 'list', {}, client).map(({ userid }) => userid))).toEqual(new Set([1001]));
  expect(rows('Invoices', 'list', {}, as('stagiaire'))).toEqual([]);
  for (const from of [client, clerk]) expect(send('Invoices', 'validate', { id }, from).msg).toBe('_NO_RIGHT_');

  const payment = { userid: 1001, date: '2026-03-11', amount: 5000, method: 3 };
  expect(send('Payments', 'new', payment, client).msg).toBe('_NO_RIGHT_');
  expect(send('Payments', 'new', { ...payment, invoices: number }, clerk).msg).toBe('_NO_RIGHT_');
  // Two equal payments without an invoice: one is rejected as it is, the other gets an invoice
  // first.
  const [kept = 0, assigned = 0] = [1, 2].map(() => send('Payments', 'new', payment, clerk).msg);
  expect(send('Payments', 'apply', { id: kept }, clerk).msg).toBe('_NO_RIGHT_');
  expect(send('Payments', 'reject', { id: kept }, clerk).success).toBe(true);
  expect(send('Payments', 'update', { ...payment, id: assigned, invoices: number }, clerk).success).toBe(true);
  // Once a payment names an invoice, the clerk who could reject it before no longer can.
  expect(send('Payments', 'reject', { id: assigned }, clerk).msg).toBe('_NO_RIGHT_');
  expect(pay({ amount: 0 }).success).toBe(false);
  expect(pay({ amount: 500, invoices: '99999' }).success).toBe(false);
});

test('there are as many customers and settled invoices as in a grown company', () => {
  expect(rows('Customers', 'list').length).toBeGreaterThan(1100);
  expect(rows('Customers', 'list', {}, as('admin')).length).toBeGreaterThan(6200);
  // The year before NOW is over, so the count does not depend on how far the current one has gone.
  const year = new Date(NOW).getFullYear() - 1;
  const settledThen = rows('Finances', 'list', { date1: `${year}-01-01`, date2: `${year}-12-31` }, as('admin'));
  expect(settledThen.length).toBeGreaterThan(5000);
});
