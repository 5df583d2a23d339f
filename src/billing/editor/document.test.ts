/*
 * Checks the way of a document from the ledger into the editor's typed texts and back to what a
 * save sends. The first test takes one demo document of each kind, opens it, saves it untouched
 * through the demo server and compares what is due before and after. The others make no calls:
 * they put typed texts through `termsOf` and `readLine` beside a stored original, from which
 * untouched values are taken.
 */
import { useDemoServer } from '@/core/testing';

import { ledgerOf, type BillingDocument } from '../../../demo_server/answers/invoicing/books';
import { dueOf } from '../../../demo_server/answers/invoicing/money';
import { getInvoiceDetail, saveInvoice } from '../api/invoices';
import type { InvoiceLine } from '../shared/lines';
import { draftOf, newDocument, openedDocument, termsOf, toSave } from './document';
import { lineOf, NEW_LINE, readLine, typedLine, type LineDraft } from './line_draft';

const server = useDemoServer();

/** Thousands differ in nothing but their texts and whole amounts. */
const kindOf = ({ lines, vat, discount, discountKind }: BillingDocument) =>
  JSON.stringify([
    lines.map(({ mode, vehicles, qty, price }) => [mode, vehicles > 0, qty % 1, price % 1]),
    ...[vat, discount % 1, discountKind],
  ]);

test('every kind of document bills what it billed once it is opened and saved unchanged', async () => {
  await server.signIn('admin');
  const all = ledgerOf(server.demo.world).documents.map((document) => [kindOf(document), document] as const);
  // A Map keeps the last value set for a key, so one document stands for each kind and the loop
  // stays short.
  const kinds = [...new Map(all).values()];
  // Taken before the loop, since the saves below go to the same ledger.
  const before = kinds.map(dueOf);
  for (const document of kinds) {
    // The server changes none that is validated.
    document.valid = false;
    const opened = openedDocument((await getInvoiceDetail(document.id))!);
    const draft = draftOf(opened);
    // The line goes in twice, as texts and as it was stored, because `readLine` takes from the
    // second what no field shows.
    const lines = draft.lines.map((line) => readLine(typedLine(line), line).line);
    await saveInvoice(toSave(draft, opened.invoice), lines);
  }
  // With a handful of kinds the comparison below would prove little.
  expect(kinds.length).toBeGreaterThan(10);
  expect(kinds.map(dueOf)).toEqual(before);
});

const [RATIO, AMOUNT] = [0, 1];
const stored = { vat: 0.07, discount: 12.375, discount_deposit: AMOUNT };

// "0.1" stays a ratio, while "12,5" is more than the whole sum and so is percent, 0.125. As an
// amount "5 000" stays 5000. A row is wrong as soon as one of its two texts is.
test.each([
  ['19,25', '0.1', RATIO, { vat: 0.1925, discount: 0.1 }],
  ['5.5', '1.000', AMOUNT, { vat: 0.055, discount: 1000 }],
  ['1.1', '5 000', AMOUNT, { vat: 0.011, discount: 5000 }],
  ['', '', RATIO, { vat: 0, discount: 0 }],
  ['7', '12.3750', AMOUNT, { vat: 0.07, discount: 12.375 }],
  ['7', '12,5', RATIO, { vat: 0.07, discount: 0.125 }],
  ['1925', '10', RATIO, 'wrong'],
  ['18', '101', RATIO, 'wrong'],
  ['18%', '', RATIO, 'wrong'],
  ['18', '12abc', AMOUNT, 'wrong'],
  ['18', '-5000', AMOUNT, 'wrong'],
])('VAT "%s" and discount "%s" of kind %d are read as %o', (vat, discount, discount_deposit, read) => {
  const { terms, wrong } = termsOf({ vat, discount, discount_deposit }, stored);
  expect(wrong.vat || wrong.discount).toBe(read === 'wrong');
  if (read !== 'wrong') expect(terms).toEqual({ ...(read as object), discount_deposit });
});

// 0.07 * 100 is 7.000000000000001 in floating point, so a bare product would not do. No VAT gives
// an empty field.
test('the VAT is shown as somebody would write it', () => {
  const shown = [0.07, 0.14, 0.1925, 0.055, 0].map((vat) => draftOf(newDocument({ vat })).vat);
  expect(shown).toEqual(['7', '14', '19.25', '5.5', '']);
});

/**
 * Its usage "P" differs from the "M" and "I" expected below, so a usage that did not follow the
 * mode would show.
 */
const kit: InvoiceLine = { ...NEW_LINE, name: 'Kit', details: 'Black', qty: 2, price: 1500, usage: 'P' };

test.each<[string, Partial<LineDraft>, Partial<InvoiceLine> | 'wrong']>([
  ['a line keeps what no field shows', { name: ' Kit 2 ' }, { ...kit, name: 'Kit 2' }],
  ['a comma is a point, and parts thousands', { price: '1500,5', qty: '1,000' }, { price: 1500.5, qty: 1000 }],
  ['a line by month bills one vehicle at least', { mode: 'M', vehicles: '' }, { vehicles: 1, usage: 'M' }],
  ['other lines have no vehicles', { mode: 'I', vehicles: '7' }, { vehicles: 0, usage: 'I' }],
  ['no half vehicles', { mode: 'M', vehicles: '1.5' }, 'wrong'],
  ['a price is wholly a number', { price: '15000 F' }, 'wrong'],
])('%s', (_, typed, expected) => {
  const { line, wrong } = readLine({ ...typedLine(kit), ...typed }, kit);
  expect(wrong).toBe(expected === 'wrong');
  if (expected !== 'wrong') expect(line).toMatchObject(expected);
});

test('a product without a usage is counted by its mode', () => {
  const product = { id: 1, name: 'Tracking', code: '', price: undefined, mode: 'M', usage: '' };
  expect(lineOf(product)).toMatchObject({ name: 'Tracking', qty: 1, price: 0, mode: 'M', usage: 'M' });
});
