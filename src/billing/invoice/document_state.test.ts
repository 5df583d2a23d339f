import type { InvoiceDocument, InvoiceHeader } from '../api/invoices';
import { actionsOf } from '../shared/offered_actions';
import { stateOf } from './document_state';

const documentOf = (header: Partial<InvoiceHeader>, ttc = 100) =>
  ({ header: { type: 1, unit: 'XAF', ...header }, totals: { ttc } }) as InvoiceDocument;

test.each([
  ['a remainder below 2 is nothing', documentOf({ valid: 1, payments: 98.5 }), {}, 'Paid', 0],
  ['but in cents it is owed', documentOf({ valid: 1, payments: 98.5, unit: 'EUR' }), {}, 'Partial', 1.5],
  [
    'one of 2 is owed, whatever a sum of decimals makes of it',
    documentOf({ valid: 1, payments: 117.1 }, 119.1),
    {},
    'Partial',
    2,
  ],
  ['without lines it is not paid by itself', documentOf({ valid: 1, payments: 0 }, 0), {}, 'Unpaid', 0],
  ['the flag settles it', documentOf({ valid: 1, paid: true, payments: 0 }), {}, 'Paid', 0],
  ['before its validation it is owed, and not unpaid', documentOf({ valid: 0, payments: 0 }), {}, 'To validate', 100],
  [
    'what the list saw counts where the document says nothing',
    documentOf({}),
    { valid: 1, payments: 40 },
    'Partial',
    60,
  ],
  [
    'and nowhere else',
    documentOf({ valid: 1, paid: false, payments: 0 }),
    { paid: true, payments: 100 },
    'Unpaid',
    100,
  ],
  ['a proposition owes nothing', documentOf({ type: 0, valid: 0, payments: 0 }), {}, 'Proposition', 0],
  ['of an unknown kind', documentOf({ type: 9, valid: 0 }), {}, '', 0],
])('%s', (_, document, seen, label, balance) => {
  expect(stateOf(document, seen)).toMatchObject({ label, balance });
});

test.each([
  ['an invoice that waits', documentOf({ valid: 0 }), 'edit validate remove', ''],
  ['an unpaid invoice', documentOf({ valid: 1 }), 'pay pdf slip convert rollback', 'pdf slip'],
  ['a paid invoice', documentOf({ valid: 1, paid: true }), 'pdf slip convert rollback', 'pdf slip'],
  ['an invoice of unknown state', documentOf({}), '', ''],
  ['a proposition', documentOf({ type: 0, valid: 0 }), 'edit pdf convert remove', 'pdf'],
  ['a delivery that waits', documentOf({ type: 2, valid: 0 }), 'edit', ''],
  ['a deposit', documentOf({ type: 3, valid: 1 }), '', ''],
])('what %s offers to who may write, and to who may not', (_, document, toWriter, toReader) => {
  const state = stateOf(document, {});
  expect(actionsOf(state, true).join(' ')).toBe(toWriter);
  expect(actionsOf(state, false).join(' ')).toBe(toReader);
});
