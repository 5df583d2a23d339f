/*
 * Checks the status, the sums and the row buttons of documents as pure functions, without a screen
 * or a server. The cases start from one validated, unpaid invoice and change just the fields that
 * matter to them.
 */
import { rowActions } from './row_actions';
import { invoiceStatus, paidShare, remainderOf, summarise } from './status';

/**
 * `over` is spread last, so an explicit undefined, as in `valid: undefined`, also replaces the
 * default.
 */
const document = (over: object) => ({ type: 1, valid: 1, paid: false, payments: 0, due: 1000, ...over });

// The cases fix the order of the tests in `invoiceStatus`: type goes before validation, validation
// before the paid flag, and the flag before the payments. Hence 990 of 1000 is 'paid' when the
// flag is set.
test.each([
  [{ type: 0, valid: 0 }, 'proposition', 'Proposition'],
  [{ type: 2, valid: 0, paid: true }, 'proposition', 'Document'],
  [{ valid: 0, paid: true }, 'pending', 'To validate'],
  [{ paid: true, payments: 990 }, 'paid', 'Paid'],
  [{ payments: 250 }, 'partial', 'Partial'],
  [{ valid: undefined, payments: undefined }, 'unpaid', 'Unpaid'],
])('%o has the status %s', (over, key, label) => {
  expect(invoiceStatus(document(over))).toMatchObject({ key, label });
});

test('only validated invoices count, each with what it still lacks', () => {
  const partial = document({ payments: 250 });
  const settled = document({ paid: true, payments: 990 });
  const overpaid = document({ paid: true, payments: 1500 });
  const others = [document({ valid: 0 }), document({ type: 0 }), document({ type: 3, payments: 70 })];
  // The 70 paid on the document of type 3 must not turn up in `paid`.
  expect(summarise([partial, ...others])).toEqual({ due: 1000, paid: 250, balance: 750, rate: 25 });
  // The balance adds 750, 10 and 0. The 500 paid too much on one invoice does not lessen the
  // others, so it is 760 and not 3000 − 2740 = 260.
  expect(summarise([partial, settled, overpaid])).toEqual({ due: 3000, paid: 2740, balance: 760, rate: 91 });
  // 1500 of 1000 would be 150 percent; the rate stops at 100.
  expect(summarise([overpaid]).rate).toBe(100);
  // Nothing counted means a due sum of 0, and the rate stays undefined instead of dividing by it.
  expect(summarise(others).rate).toBeUndefined();
  expect([partial, settled, document({})].map(paidShare)).toEqual([25, undefined, undefined]);
  // In floating point the difference is not exactly 19.99, so this fails if the rounding to cents
  // is dropped.
  expect(remainderOf({ due: 59.97, payments: 19.99 * 2 })).toBe(19.99);
});

test.each([
  [{ type: 1, valid: undefined }, '', ''],
  [{ type: 0, valid: 1 }, 'PDF Delete', 'PDF'],
  [{ type: 2, valid: 0 }, 'Edit', ''],
  [{ type: 2, valid: 1 }, '', ''],
])('%o offers "%s", and "%s" to those who may not write', (state, all, read) => {
  // The handlers may be an empty object, since just the labels are read and no button is pressed.
  const labels = (canWrite: boolean) => rowActions(state, canWrite, {} as never).map(({ label }) => label);
  expect([labels(true).join(' '), labels(false).join(' ')]).toEqual([all, read]);
});
