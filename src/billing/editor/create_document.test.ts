import { AccountLeft } from '@/core/state/soon';
import { useDemoServer } from '@/core/testing';

import { ledgerOf } from '../../../demo_server/answers/invoicing/books';
import { INVOICE, PROPOSITION } from '../shared/labels';
import { documentMaker } from './create_document';
import { newDocument } from './document';
import { NEW_LINE } from './line_draft';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Two users have opened the form, and were given the same number. */
async function openTwice() {
  await server.signIn('partner');
  const { invoice } = newDocument({ customerId: 100, vat: 0.1925 });
  const open = async () => {
    const { number, create } = documentMaker();
    await number();
    return async (price: number, note = '') => {
      const lines = [{ ...NEW_LINE, name: 'Tracking', price }];
      const saved = create({ ...invoice, descript: 'Abonnement\njanvier', note }, lines).then(
        () => 'done',
        (failure: Error) => failure.message,
      );
      // What is only read is asked for again after a while.
      await jest.advanceTimersByTimeAsync(5000);
      return saved;
    };
  };
  return Promise.all([open(), open()]);
}

const stored = () =>
  ledgerOf(server.demo.world)
    .documents.filter(({ descript }) => descript === 'Abonnement\njanvier')
    .map(({ lines, printed }) => [lines[0]?.price, printed?.note]);

test('an invoice like a colleague’s but for its amount is not taken for his, and gets the next number', async () => {
  const [save, colleague] = await openTwice();
  expect(await colleague(1000)).toBe('done');
  expect(await save(5000)).toBe('done');
  expect(stored()).toEqual([
    [1000, ''],
    [5000, ''],
  ]);
});

const BOX = [{ ...NEW_LINE, name: 'Box', price: 60_000 }];

test.each([
  ['another text', { descript: 'Box for LT 101' }, { descript: 'Box for LT 102' }],
  ['another kind', { type: PROPOSITION }, { type: INVOICE }],
])('two documents of one number and total, but of %s, both exist', async (_, his, mine) => {
  await server.signIn('partner');
  const { invoice } = newDocument({ customerId: 100, vat: 0.1925 });
  const [colleague, me] = [documentMaker(), documentMaker()];
  await Promise.all([colleague.number(), me.number()]);
  const { documents } = ledgerOf(server.demo.world);
  const before = documents.length;
  await colleague.create({ ...invoice, descript: 'Boxes', ...his }, BOX);
  await me.create({ ...invoice, descript: 'Boxes', ...mine }, BOX);
  expect(documents.length - before).toBe(2);
});

test('an invoice like one whose form was left while it was saved is asked about, and then made too', async () => {
  await server.signIn('partner');
  const { invoice } = newDocument({ customerId: 100, vat: 0.1925 });
  const { documents } = ledgerOf(server.demo.world);
  const before = documents.length;
  const asked: number[] = [];
  const check = async (left: readonly unknown[]) => void asked.push(left.length);
  const create = (maker: ReturnType<typeof documentMaker>) =>
    maker.create({ ...invoice, descript: 'Two lorries' }, BOX, check);
  const [left, another] = [documentMaker(), documentMaker()];
  await left.number();
  const saved = create(left);
  const next = documentMaker();
  await next.number();
  await Promise.all([saved, create(next)]);
  await create(another);
  expect(asked).toEqual([0, 1, 0]);
  expect(documents.length - before).toBe(3);
});

test('a colleague’s invoice that came in the meantime is never changed', async () => {
  const [save, colleague] = await openTwice();
  server.demo.faults.calls['InvoiceEdit/new'] = 'dropping';
  expect(await save(5000)).toBe('Connection error');
  server.demo.faults.calls = {};
  expect(await colleague(1000)).toBe('done');
  expect(await save(5000)).toBe('done');
  expect(stored()).toEqual([
    [1000, ''],
    [5000, ''],
  ]);
});

test('the same invoice of two users is made once', async () => {
  const [save, colleague] = await openTwice();
  expect([await colleague(1000), await save(1000)]).toEqual(['done', 'done']);
  expect(stored()).toEqual([[1000, '']]);
});

test('a lost answer does not matter where the list shows the invoice', async () => {
  const [save] = await openTwice();
  server.demo.faults.calls['InvoiceEdit/new'] = 'losing';
  expect(await save(1000)).toBe('done');
  expect(stored()).toEqual([[1000, '']]);
});

test('however many answers are lost, the invoice is made once, as it was typed last', async () => {
  const [save] = await openTwice();
  const { calls } = server.demo.faults;
  Object.assign(calls, { 'InvoiceEdit/new': 'losing', 'Invoices/list': 'dropping' });
  expect(await save(1000)).toBe('Connection error');
  Object.assign(calls, { 'InvoiceEdit/update': 'losing', 'Invoices/list': 'ok' });
  expect(await save(2000)).toBe('Connection error');
  delete calls['InvoiceEdit/update'];
  expect(await save(3000, 'Paid\nby hand')).toBe('done');
  expect(stored()).toEqual([[3000, 'Paid\nby hand']]);
});

test('an invoice is known again by its number and total, however the server writes the rest', async () => {
  const [save] = await openTwice();
  const { calls } = server.demo.faults;
  Object.assign(calls, { 'InvoiceEdit/new': 'losing', 'Invoices/list': 'dropping' });
  expect(await save(1000.126, 'L’avance')).toBe('Connection error');
  server.demo.faults.calls = {};
  const made = ledgerOf(server.demo.world).documents.at(-1)!;
  Object.assign(made, { vat: 0.19, lines: [{ ...made.lines[0]!, price: 1000.13 }], printed: { note: "L'avance" } });
  expect(await save(1000.126, 'L’avance')).toBe('done');
  expect(stored()).toEqual([[1000.13, "L'avance"]]);
});

test.each([
  'L&#39;&eacute;quipement R&amp;D de l&#39;entrep&ocirc;t, zone portuaire',
  "L'equipement R&D de l'entrepot, zone portu",
])('an invoice is known again where the server keeps its text as %s', async (kept) => {
  await server.signIn('partner');
  const { invoice } = newDocument({ customerId: 100, vat: 0.1925 });
  const { documents } = ledgerOf(server.demo.world);
  const before = documents.length;
  const { create } = documentMaker();
  const save = async () => {
    const descript = 'L’équipement R&D de l’entrepôt, zone portuaire';
    const saved = create({ ...invoice, descript }, BOX).catch((failure: Error) => failure.message);
    await jest.advanceTimersByTimeAsync(5000);
    return saved;
  };
  Object.assign(server.demo.faults.calls, { 'InvoiceEdit/new': 'losing', 'Invoices/list': 'dropping' });
  expect(await save()).toBe('Connection error');
  server.demo.faults.calls = {};
  documents.at(-1)!.descript = kept;
  expect(await save()).toBeUndefined();
  expect(documents.length - before).toBe(1);
});

test('whoever signs in while the number is on its way gets no invoice of the account before', async () => {
  await server.signIn('partner');
  const release = server.hold('InvoiceEdit/getnum');
  const { invoice } = newDocument({ customerId: 100 });
  const saved = documentMaker().create({ ...invoice, descript: 'Abonnement' }, [{ ...NEW_LINE, name: 'A', price: 1 }]);
  const failed = expect(saved).rejects.toThrow(AccountLeft);
  await jest.advanceTimersByTimeAsync(100);
  await server.signIn('admin');
  release();
  await failed;
  expect(server.asked('InvoiceEdit/new')).toEqual([]);
});

test('a page in place of the invoice does not make it a colleague’s', async () => {
  const [save] = await openTwice();
  const { calls } = server.demo.faults;
  Object.assign(calls, { 'InvoiceEdit/new': 'losing', 'InvoiceEdit/list': 'nonsense' });
  expect(await save(1000)).toBe('Connection error');
  delete calls['InvoiceEdit/new'];
  expect(await save(1000)).not.toBe('done');
  delete calls['InvoiceEdit/list'];
  expect(await save(1000)).toBe('done');
  expect(stored()).toEqual([[1000, '']]);
});
