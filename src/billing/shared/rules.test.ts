import { AMOUNT, amountText, readNumber } from '@/kit';

import { buildItemsString, computeInvoiceTotals, parseInvoiceItems, sumLineTotals, toEdited } from './lines';
import { fmtCompact, fmtMoney } from './money';

it.each([
  ['1|A||||P', [{ qty: 1, name: 'A', price: 0, mode: 'P', total: 0 }]],
  ['*  *2|B||3|10|V|V||T1, T2*', [{ vehicles: 3, total: 60, vehiculeList: 'T1, T2' }]],
  ['2|C||0|1500|M|M|X', [{ total: 3000 }]],
  ['2|C||4|10|m', [{ total: 20 }]],
  ['', []],
])('reads the lines "%s"', (items, lines) => {
  expect(parseInvoiceItems(items)).toEqual(lines.map((line) => expect.objectContaining(line)));
});

it('a document that is opened and saved unchanged bills what it billed', () => {
  const read = parseInvoiceItems(
    '2|By vehicle||3|10|V|V||T1*3|By month|||1000|M|M||*1|By month||2|500|M*1.5|Cable|||12.5|P',
  );
  const billed = read.reduce((sum, { total }) => sum + total, 0);
  expect(sumLineTotals(read.map(toEdited))).toBe(billed);
});

it('writes lines as the server takes them, whatever was typed into them', () => {
  const line = { qty: 3, name: 'SIM card', details: '', vehicles: 5, price: 33.35, mode: 'P', usage: 'P', code: 'SIM' };
  const month = { ...line, qty: 3, name: 'Kit #2', details: '2|3*4', vehicles: 4, price: 1000, mode: 'M', code: 'A#1' };
  expect(buildItemsString([line, month])).toBe(
    '3|SIM card|||33.35|P|P|SIM|100.05#3|Kit @2|2/3x4|4|1000|M|P|A@1|12000#',
  );
});

it.each([
  [{ discount: 0.1, discount_deposit: 0, vat: 0.2 }, 540],
  [{ discount: 50, discount_deposit: 1, vat: 0.2 }, 540],
  [{ discount: 900, discount_deposit: 1, vat: 0.2 }, 0],
])('500 with %o makes %d', (terms, ttc) => {
  expect(computeInvoiceTotals(terms, 500).ttc).toBeCloseTo(ttc);
});

it.each([
  [999, '999'],
  [999.5, '1000'],
  [-0.4, '0'],
  [2.5, '3'],
  [-2.5, '-2'],
  [1499, '1K'],
  [1500, '2K'],
  [-1500, '-2K'],
  [999_999, '1000K'],
  [1_150_000, '1.2M'],
  [2_250_000, '2.3M'],
  [undefined, '—'],
  [NaN, '—'],
])('%s at a glance is %s', (value, shown) => {
  expect(fmtCompact(value)).toBe(shown);
});

it('an amount keeps its cents, and is read back as it was written', () => {
  expect([fmtMoney(0.1 + 0.2 + 0.7), fmtMoney(undefined)]).toEqual(['1', '—']);
  expect(fmtMoney(1.005)).toMatch(/^1[.,]01$/);
  expect(fmtMoney(1500.5)).toMatch(/^1\D500[.,]50$/);
  for (const amount of [0, 12.375, 1234.6, 1234.567, 15000]) {
    expect(readNumber(amountText(amount), AMOUNT).value).toBe(amount);
  }
});
