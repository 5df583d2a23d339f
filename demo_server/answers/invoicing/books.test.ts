import { NOW, start } from '../../testing';

type Row = Record<string, number>;

/** The partner's desk and his client's own view of it. */
function open(who = 'partner') {
  const { ask, own, signIn } = start(who);
  const send = (plug: string, task: string, more: Record<string, string | number> = {}, from = own) =>
    ask({ ...from, plug, task, ...more }) as { success: boolean; msg: string | number } & number;
  const rows = (plug: string, task: string, more: Record<string, string | number> = {}) =>
    (send(plug, task, { limit: 5000, ...more }) as unknown as { rows: Row[] }).rows;
  const customer = (id: number) => rows('Customers', 'list').find((one) => one.id === id) as Row;
  const invoice = (number: number, id = 1001) => rows('Invoices', 'list', { id }).find((one) => one.number === number);
  const settled = (number: number) =>
    rows('Finances', 'list', { date1: '2020-01-01', date2: '2030-01-01' }).find((one) => one.number === number);
  const bill = (more: Record<string, string | number> = {}) => {
    const number = Number(send('InvoiceEdit', 'getnum'));
    const fields = {
      number,
      userid: 1001,
      type: 1,
      descript: 'Boîtiers',
      vat: 0.1925,
      discount: 0,
      month: 3,
      year: 2026,
    };
    const said = send('InvoiceEdit', 'new', { ...fields, items: '5|Boîtier|||20000|P|P|GPS|100000#', ...more });
    return { number, said, id: invoice(number)?.id ?? 0 };
  };
  const pay = (more: Record<string, string | number>) =>
    send('Payments', 'new', { userid: 1001, date: '2026-03-11', method: 2, bankid: 51, ...more });
  return { send, rows, customer, invoice, settled, bill, pay, signIn };
}

test('an invoice and its payment with withheld taxes move the same money everywhere, and back', () => {
  const { bill, customer, invoice, pay, rows, send, settled } = open();
  const before = customer(1001).balance ?? 0;
  const { id, number } = bill();
  expect(customer(1001)).toMatchObject({ balance: before, tovalid: 1 });
  expect(send('Invoices', 'validate', { id })).toBe(before + 119_250);

  // The customer keeps the VAT and 2.2 % of what is before it; the phone rounds what is left.
  const { msg } = pay({ amount: 97_800, invoices: number, hold_vat: 'on', hold_is: 'on' });
  expect(customer(1001).balance).toBe(before + 119_250);
  expect(send('Payments', 'apply', { id: msg }).success).toBe(true);
  expect(customer(1001).balance).toBe(before);
  expect(invoice(number)).toMatchObject({ paid: 1, payments: 119_250, due: 119_250 });
  expect(settled(number)).toMatchObject({
    ...{ ht_full: 100_000, payments: 119_250, tva_recue: 0, tva_ret: 19_250, is_recue: 0, is_ret: 2200 },
    ...{ dotax: 0, ht_fisc: 0, pay_bank: 'Banque du Wouri' },
  });
  expect(send('Invoices', 'rollback', { id }).success).toBe(false);

  send('Payments', 'reverse', { id: msg });
  expect(customer(1001).balance).toBe(before + 119_250);
  expect(invoice(number)).toMatchObject({ paid: 0, payments: 0 });
  expect(settled(number)).toBeUndefined();
  expect(rows('Payments', 'list', { userid: 1001, status: 3 }).map((one) => one.id)).toContain(msg);
  expect(send('Invoices', 'rollback', { id })).toBe(before);
});

test('a payment settles the oldest of its invoices first, and the rest of it stays to the customer’s credit', () => {
  const { bill, customer, invoice, pay, send } = open();
  const before = customer(1001).balance ?? 0;
  const bills = [bill(), bill()];
  for (const { id } of bills) send('Invoices', 'validate', { id });
  const numbers = bills.map(({ number }) => number);
  const settle = (amount: number) =>
    send('Payments', 'apply', { id: pay({ amount, invoices: [...numbers].reverse().join(',') }).msg });
  settle(150_000);
  expect(numbers.map((number) => invoice(number)?.payments)).toEqual([119_250, 30_750]);
  settle(100_000);
  expect(numbers.map((number) => invoice(number)?.paid)).toEqual([1, 1]);
  expect(customer(1001).balance).toBe(before + 2 * 119_250 - 250_000);
});

test('what all customers owe is what their invoices lack, less what they paid ahead', () => {
  const { rows } = open();
  const owed = new Map(rows('Customers', 'list').map(({ balance, id }) => [id, balance ?? 0]));
  const sum = (id: number) =>
    rows('Invoices', 'list', { id })
      .filter(({ type, valid }) => type === 1 && valid)
      .reduce((total, { due = 0, payments = 0 }) => total + due - payments, 0);
  for (const id of [100, 1001, 1004, 1028]) expect(owed.get(id)).toBeCloseTo(sum(id), 0);
  for (const { is_recue = 0, payments = 0, tva_recue = 0, tva_ret = 0, vat = 0 } of rows('Finances', 'list')) {
    expect(tva_recue + tva_ret).toBeCloseTo((payments * vat) / (1 + vat), 1);
    expect(is_recue).toBeLessThan(payments);
  }
});

test('lines come back in the form that is read, with their vehicles; a number stands once', () => {
  const { bill, rows } = open();
  const { id, number } = bill({ items: '3|Tracking||2|8000|M|M|ABO|48000#2|Kit @2|noir||500|P|P||1000#' });
  const [first = '', second] = String(rows('InvoiceEdit', 'list', { id })[0]?.items).split('*');
  expect(first).toMatch(/^3\|Tracking\|\|2\|8000\|M\|M\|ABO\|LT [^,]+, LT [^,]+$/);
  expect(second).toBe('2|Kit @2|noir||500|P|P||');
  expect(bill({ number }).said).toMatchObject({ success: false, msg: expect.stringContaining(String(number)) });
  expect(bill({ items: '' }).said.msg).toBe('_NO_ITEMS_');
});

test('who may do what', () => {
  const { bill, pay, send, signIn } = open();
  const { id, number } = bill();
  const client = signIn('client1').own;
  const clerk = signIn('comptable').own;
  const mine = (from: typeof client) => (send('Invoices', 'list', {}, from) as unknown as { rows: Row[] }).rows;
  expect(new Set(mine(client).map(({ userid }) => userid))).toEqual(new Set([1001]));
  expect(mine(signIn('stagiaire').own)).toEqual([]);
  for (const from of [client, clerk]) expect(send('Invoices', 'validate', { id }, from).msg).toBe('_NO_RIGHT_');

  const payment = { userid: 1001, date: '2026-03-11', amount: 5000, method: 3 };
  expect(send('Payments', 'new', payment, client).msg).toBe('_NO_RIGHT_');
  expect(send('Payments', 'new', { ...payment, invoices: number }, clerk).msg).toBe('_NO_RIGHT_');
  const { msg } = send('Payments', 'new', payment, clerk);
  expect(send('Payments', 'apply', { id: msg }, clerk).msg).toBe('_NO_RIGHT_');
  expect(send('Payments', 'reject', { id: msg }, clerk).success).toBe(true);
  expect(pay({ amount: 0 }).success).toBe(false);
  expect(pay({ amount: 500, invoices: '99999' }).success).toBe(false);
});

test('there are as many customers and settled invoices as in a grown company', () => {
  const count = (who: string, plug: string, more = {}) => open(who).rows(plug, 'list', { ...more }).length;
  expect(count('partner', 'Customers')).toBeGreaterThan(1100);
  expect(count('admin', 'Customers', { limit: 9000 })).toBeGreaterThan(6200);
  const year = new Date(NOW).getFullYear() - 1;
  expect(count('admin', 'Finances', { date1: `${year}-01-01`, date2: `${year}-12-31` })).toBe(5000);
});
