import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, wait } from '@/kit/testing';

import { ledgerOf, type BillingDocument } from '../../../demo_server/answers/invoicing/books';
import { dueOf } from '../../../demo_server/answers/invoicing/money';
import { parseInvoiceItems } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import { quantityText } from './document_lines';
import { InvoiceDetailScreen } from './invoice_detail_screen';

// In the first hours of a month no bill waits.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 11, 17, 10) }));
const server = useDemoServer();
afterEach(() => jest.useRealTimers());

async function open(isWanted: (document: BillingDocument) => boolean, user = 'partner') {
  await server.signIn(user);
  const document = ledgerOf(server.demo.world).documents.findLast((one) => one.client.partner === 50 && isWanted(one))!;
  await show(asRoute(InvoiceDetailScreen, { id: document.id }));
  await wait(500);
  return document;
}

test.each([
  ['3|Tracking||2|1000|M|M', /^3 months × 2 vehicles × 1.000$/],
  ['1|Tracking||1|12.5|V|v', /^1 vehicle × 1 vehicle × 12[.,]50$/],
  ['2.5|Cable||4|100|P', /^2.5 × 100$/],
])('the line "%s" says what it bills', (items, says) => {
  expect(quantityText(parseInvoiceItems(items)[0]!, String)).toMatch(says);
});

test('a validated invoice offers its payment at once, and no second validation', async () => {
  await open(({ type, valid }) => type === 1 && !valid);
  const release = server.hold(
    ({ params }) => params.plug === 'InvoiceEdit' && server.asked('Invoices/validate').length > 0,
  );
  await press('Validate', 'Validate');
  expect(screen.getByText('Unpaid')).toBeTruthy();
  expect(screen.queryByText('Validate')).toBeNull();
  expect(screen.getByText(/^Record payment/)).toBeTruthy();
  release();
  await wait(500);
  expect(screen.getByText(/^Record payment/)).toBeTruthy();
});

test('an invoice whose amount a colleague has changed is validated only knowingly', async () => {
  const document = await open(({ type, valid }) => type === 1 && !valid);
  const [line] = document.lines;
  document.lines = [{ ...line!, price: line!.price + 100_000 }];
  await press('Validate', 'Validate');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  expect(screen.getByText(new RegExp(`· ${fmtMoney(dueOf(document)).replace(/\s/g, '.')}`))).toBeTruthy();
  await press('Cancel');
  expect(document.valid).toBe(false);
  await press('Validate', 'Validate');
  expect(document.valid).toBe(true);
});

test('a deletion whose answer is lost has reached its end', async () => {
  const document = await open(({ type, valid }) => type === 1 && !valid);
  server.demo.faults.calls['Invoices/delete'] = 'losing';
  await press('Delete', 'Delete');
  expect(ledgerOf(server.demo.world).documents).not.toContain(document);
  expect(screen.queryByText(/did not answer/)).toBeNull();
  expect(screen.queryByText('Validate')).toBeNull();
});

test('an invoice that a colleague has deleted offers nothing any more', async () => {
  const document = await open(({ type, valid }) => type === 1 && !valid);
  const { documents } = ledgerOf(server.demo.world);
  documents.splice(documents.indexOf(document), 1);
  await press('Validate', 'Validate');
  expect(screen.getByText('This record does not exist any more.')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Invoice not found.')).toBeTruthy();
  expect(screen.queryByText('Validate')).toBeNull();
});

test('a server that has too much to do says nothing about a document, and is told to delete it all the same', async () => {
  const document = await open(({ type, valid }) => type === 1 && !valid);
  const { documents } = ledgerOf(server.demo.world);
  const busy = { success: false, msg: 'Too many connections' };
  server.reply('InvoiceEdit/list', busy);
  server.demo.faults.calls['Invoices/delete'] = 'refusing';
  await press('Validate', 'Validate');
  expect(screen.getByText('Too many connections')).toBeTruthy();
  await press('OK', 'Delete', 'Delete');
  expect(screen.getByText('Failed')).toBeTruthy();
  expect(documents).toContain(document);
  server.demo.faults.calls = {};
  await press('OK', 'Delete', 'Delete');
  expect(documents).not.toContain(document);
  expect(screen.queryByText('Validate')).toBeNull();
});

test('after the end of the session no document counts as deleted or missing', async () => {
  const document = await open(({ type, valid }) => type === 1 && !valid);
  server.reply(({ params }) => params.package === 'invoices', { success: false, msg: 'NOT_AUTHENTICATED' });
  await press('Delete', 'Delete');
  expect(ledgerOf(server.demo.world).documents).toContain(document);
  expect(screen.getByText('Session expired, please log in again.')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Delete')).toBeTruthy();
  expect(screen.queryByText('Invoice not found.')).toBeNull();
});

test('a refused step says why and leaves the document as it is', async () => {
  await open(({ type, valid, settled }) => type === 1 && valid && settled.length > 0);
  await press('Rollback validation', 'Rollback validation');
  expect(screen.getByText('This invoice has payments. Reverse them first.')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Rollback validation')).toBeTruthy();
});

test.each([
  [null, '0'],
  ['', '0'],
  [undefined, '500'],
])('where the document has paid %j and the list saw 500, it is %s', async (payments, paid) => {
  await server.signIn('partner');
  server.reply('InvoiceEdit/list', { rows: [{ id: 1, type: 1, valid: 1, payments }] });
  await show(asRoute(InvoiceDetailScreen, { id: 1, payments: 500 }));
  await wait(500);
  expect(screen.getByLabelText(`Paid: ${paid}`)).toBeTruthy();
});

test('what cannot be read is not taken for missing, nor what is missing for unreadable', async () => {
  server.reply('InvoiceEdit/list', 'Broken', 500);
  await open(({ type }) => type === 1);
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  server.reply('InvoiceEdit/list', { success: false });
  await press('Retry');
  expect(screen.getByText('Invoice not found.')).toBeTruthy();
});
