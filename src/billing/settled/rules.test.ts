/*
 * Checks the rules of settled invoices on rows made by `readFinance`, so they have the same form
 * as rows read from the server.
 */
import { readFinance } from '../api/finances';
import { narrowed, paidPart, splitPayments } from './rules';

/**
 * Unless overridden, 100,000 with 18% VAT, which makes a total of 118,000.
 */
const row = (fields: object) => readFinance({ ht_full: 100_000, vat: 0.18, ...fields });

// Of 118,000, 116,200 is 98.47%, rounded to 98 and partial; 116,800 is 98.98%, rounded to 99 and
// so paid. Paying too much stops at 100, and a total of 0 counts as paid.
it.each([
  [{ payments: 59_000 }, { rate: 50, isPartial: true }],
  [{ payments: 116_200 }, { rate: 98, isPartial: true }],
  [{ payments: 116_800 }, { rate: 99, isPartial: false }],
  [{ payments: 500_000 }, { rate: 100, isPartial: false }],
  [
    { payments: 0, ht_full: 0 },
    { rate: 100, isPartial: false },
  ],
])('an invoice with %o is paid to %o', (fields, paid) => {
  expect(paidPart(row(fields))).toMatchObject(paid);
});

it('keeps what belongs to the figure, the method and the search together', () => {
  const rows = [
    row({ id: 1, number: 'FAC-0012', mode: 3 }),
    row({ id: 2, cmpname: 'Facility', mode: 3, dotax: 1 }),
    row({ id: 3, cmpname: 'Facility', mode: 1 }),
    row({ id: 4, mode: 3, vat: 0 }),
  ];
  const ids = (...[narrowing]: [Partial<Parameters<typeof narrowed>[1]>]) =>
    narrowed(rows, { mode: 0, search: '', ...narrowing }).map(({ id }) => id);
  expect(ids({ search: ' fac ' })).toEqual([1, 2, 3]);
  // Row 2 is out because it is declared, row 4 because it has no VAT.
  expect(ids({ highlight: 'vat_pending' })).toEqual([1, 3]);
  expect(ids({ highlight: 'vat_pending', mode: 3, search: 'FAC' })).toEqual([1]);
});

it('each payment counts for one state of its VAT, and for its method if that is known', () => {
  // The third has no VAT and so is private despite its `ht_fisc`. Its method 7 is unknown: its 40
  // is missing from the methods, where mode 3 has 10 + 20.
  const { byStatus, byMethod } = splitPayments([
    row({ payments: 10, mode: 3, ht_fisc: 5 }),
    row({ payments: 20, mode: 3, dotax: 1 }),
    row({ payments: 40, mode: 7, vat: 0, ht_fisc: 5 }),
  ]);
  expect(byStatus.map(({ value }) => value)).toEqual([10, 20, 40]);
  expect(byMethod.map(({ value }) => value)).toEqual([0, 0, 30, 0, 0]);
});
