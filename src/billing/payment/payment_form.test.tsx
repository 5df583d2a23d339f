import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { formatDate } from '@/core/time/days';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';
import { photoLibrary } from '@/platform/photo_picker/index.fake';

import { ledgerOf, openInvoice, type BillingDocument } from '../../../demo_server/answers/invoicing/books';
import { dueOf } from '../../../demo_server/answers/invoicing/money';
import { applyPayment, createPayment } from '../api/payments';
import { InvoiceDetailScreen } from '../invoice/invoice_detail_screen';
import { amountToPay } from '../shared/withholding';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['XAF', 119, 0.19, { hold_vat: true, hold_is: false }, 100],
  ['XAF', 119, 0.19, { hold_vat: true, hold_is: true }, 98],
  ['F CFA', 119, 0.19, { hold_vat: false, hold_is: true }, 117],
  ['EUR', 119, 0.19, { hold_vat: true, hold_is: true }, 97.8],
  ['XAF', 1192.5, 0.1925, { hold_vat: false, hold_is: false }, 1192.5],
  ['', 1000, 0, { hold_vat: false, hold_is: true }, 978],
])('in %s, of %d with a VAT of %d and %o a customer pays %d', (unit, base, vat, withheld, paid) => {
  expect(amountToPay(unit, base, vat, withheld)).toBe(paid);
});

/** Opens an invoice with VAT on which nothing was paid, and its payment. */
async function open() {
  await server.signIn('partner');
  const { payments } = ledgerOf(server.demo.world);
  const invoice = openInvoice(server.demo.world);
  await show(asRoute(InvoiceDetailScreen, { id: invoice.id }));
  await wait(500);
  await press(/^Record payment/);
  const recorded = () =>
    payments.filter(({ invoices }) => invoices === String(invoice.number)).map(({ amount }) => amount);
  return { invoice, recorded };
}

/** As a colleague does. */
const recordElsewhere = ({ client, number }: BillingDocument, amount: number) =>
  createPayment({
    userid: client.id,
    invoices: String(number),
    date: formatDate(new Date()),
    amount,
    method: 1,
    bankid: 0,
    descript: '',
    payment_type: 1,
    hold_vat: false,
    hold_is: false,
  });

test('what was typed is what is recorded, or nothing is', async () => {
  const { recorded } = await open();
  const release = server.hold(
    ({ params }) => params.plug === 'InvoiceEdit' && server.asked('Payments/apply').length > 0,
  );
  for (const typed of ['0', '12abc']) {
    type('Amount', typed);
    await press('Save');
    expect(screen.getByText('Invalid amount.')).toBeTruthy();
    await press('OK');
  }
  type('Amount', '15,000');
  await press('Save');
  expect(screen.getByText('Payment recorded.')).toBeTruthy();
  await press('OK');
  expect(recorded()).toEqual([15000]);
  // What is left has yet to be read: nothing may invite to pay it once more.
  expect(screen.getByLabelText('Balance: —')).toBeTruthy();
  expect(screen.queryByText(/^Record payment/)).toBeNull();
  release();
  await wait(0);
  expect(screen.getByText('Partial')).toBeTruthy();
  await press(/^Record payment/);
  expect(screen.getByText(/· Balance: /)).toBeTruthy();
});

test('withheld taxes lower the amount, and the invoice is settled all the same; it is read before and after', async () => {
  const { invoice } = await open();
  const before = server.asked('InvoiceEdit/list').length;
  for (const name of ['VAT withheld', 'IS withheld (2.2%)']) fireEvent.press(screen.getByRole('checkbox', { name }));
  await press('Save');
  expect(screen.getByText('Payment recorded.')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('Balance: 0')).toBeTruthy();
  expect(invoice.settled).toHaveLength(1);
  expect(server.asked('InvoiceEdit/list')).toHaveLength(before + 2);
});

test('what a colleague has paid meanwhile is not paid a second time', async () => {
  const { invoice, recorded } = await open();
  const due = dueOf(invoice);
  const pay = async (amount: number) => applyPayment((await recordElsewhere(invoice, amount))!);
  const proposed = () => screen.getByLabelText('Amount').props.value as string;
  await pay(1000);
  await press('Save');
  expect(screen.getAllByText(/^This has been changed meanwhile. Balance/)).toHaveLength(2);
  await press('OK');
  expect([proposed(), recorded()]).toEqual([String(Math.round(due - 1000)), [1000]]);
  await press('Back');
  await pay(due - 1000);
  await press(/^Record payment/);
  expect(proposed()).toBe('0');
});

test('who agrees to a second payment like his is asked again where a third has come meanwhile', async () => {
  const { invoice, recorded } = await open();
  await recordElsewhere(invoice, 1000);
  type('Amount', '1000');
  await press('Save');
  expect(screen.getByText('The record already exists')).toBeTruthy();
  await recordElsewhere(invoice, 1000);
  await press('Add');
  expect(screen.getByText('The record already exists')).toBeTruthy();
  expect(recorded()).toHaveLength(2);
  await press('Add');
  expect(recorded()).toHaveLength(3);
});

test('a payment that was left while it was being saved leaves the next form open', async () => {
  const { recorded } = await open();
  const release = server.hold('Payments/new');
  type('Amount', '1000');
  await press('Save');
  await press('Back');
  await press('Leave');
  await press(/^Record payment/);
  type('Amount', '2000');
  release();
  await wait(1000);
  await press('OK');
  expect(recorded()).toEqual([1000]);
  expect(screen.getByLabelText('Amount').props.value).toBe('2000');
});

test('one 0 too many is asked about', async () => {
  const { invoice, recorded } = await open();
  const tenfold = Math.round(dueOf(invoice)) * 10;
  type('Amount', String(tenfold));
  await press('Save');
  expect(screen.getByText(/More than is due. Record it all the same\?$/)).toBeTruthy();
  await press('Cancel');
  expect(recorded()).toEqual([]);
  await press('Save', 'Save');
  expect(recorded()).toEqual([tenfold]);
});

test('a photo that does not arrive never brings the payment into question, and can be sent again', async () => {
  const { invoice, recorded } = await open();
  photoLibrary.media = [{ uri: 'file:///cache/1.jpg', name: 'photo.jpg', type: 'image/jpeg', size: 204_800 }];
  await press('Add receipt', 'Camera');
  expect(screen.getByText('200 KB')).toBeTruthy();
  server.demo.faults.calls['BankJustificatifs/upload'] = 'dropping';
  type('Amount', '5000');
  type('Notes', 'By hand');
  await press('Save');
  expect(screen.getByText(/^Payment recorded\.\s+Receipt: .* may have been done/)).toBeTruthy();
  expect(screen.queryByLabelText('Amount')).toBeNull();
  server.demo.faults.calls = {};
  await press('Retry');
  expect(screen.getByText('Payment recorded.')).toBeTruthy();
  const [sent] = server.asked('BankJustificatifs/upload');
  expect(sent?.params).toMatchObject({ description: `Payment ${invoice.number}: By hand` });
  expect(sent?.files?.file?.name).toMatch(new RegExp(`^receipt_${invoice.number}_\\d+\\.jpg$`));
  expect(recorded()).toEqual([5000]);
});

test('a payment that was recorded but not applied closes the form, and warns when that is opened again', async () => {
  const { recorded } = await open();
  server.reply('Payments/apply', { success: false, msg: 'Not today' });
  type('Amount', '5000');
  await press('Save');
  expect(screen.getByText('Payment recorded but not applied: Not today')).toBeTruthy();
  await press('OK', /^Record payment/);
  expect(screen.getByText(/^Already recorded for this invoice.*: 5.000/)).toBeTruthy();
  expect(recorded()).toEqual([5000]);
});

test('a refusal and a dead network keep all that was typed', async () => {
  const { recorded } = await open();
  type('Notes', 'Second half');
  server.reply((request) => request.params.task === 'new', { success: false, msg: 'The month is closed' });
  await press('Save');
  expect(screen.getByText('The month is closed')).toBeTruthy();
  server.demo.faults.calls['Payments/new'] = 'dropping';
  await press('OK', 'Save');
  expect(screen.getByText(/^The server did not answer\. Save again/)).toBeTruthy();
  server.offline = true;
  await press('OK', 'Save');
  await wait(60_000);
  expect(screen.getByText('Connection error')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('Notes').props.value).toBe('Second half');
  expect(recorded()).toEqual([]);
  await press('Back');
  expect(screen.getByText('Leave without saving?')).toBeTruthy();
  expect(button('Leave')).toBeTruthy();
});

test('a payment that somebody else’s session has cut short is not applied in that, and is told', async () => {
  const { invoice, recorded } = await open();
  const release = server.hold('Payments/new');
  type('Amount', '5000');
  await press('Save');
  await act(() => server.signIn('admin'));
  release();
  await wait(500);
  expect(screen.getByText(`Payment recorded but not applied: ${invoice.number}`)).toBeTruthy();
  expect([recorded(), server.asked('Payments/apply')]).toEqual([[5000], []]);
});
