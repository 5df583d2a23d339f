/*
 * Runs the page of settled invoices against the demo server. Replies are set before the step that
 * asks for them, and some are held back, to see what the page shows while an answer is still on
 * its way.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { SettledInvoicesScreen } from './settled_invoices_screen';

const server = useDemoServer();
// The waits below are meant to pass on a fake clock, which is taken away again after each test.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Paid 1192 of 1192.5, which rounds to 100%, so the card isn't partial.
 */
const pending = { id: 1, number: '4012', cmpname: 'Garage Penda', ht_full: 1000, vat: 0.1925, payments: 1192, mode: 3 };
/**
 * `dotax` is what sets it apart as declared.
 */
const declared = { ...pending, id: 2, number: '4013', dotax: 1 };

/**
 * Signs in, shows the page and gives the first list time to arrive. Only the user `partner` gets
 * the partner flag.
 */
async function open(username: string, params?: object) {
  const { accid } = await server.signIn(username);
  const SignedIn = signedIn({ accid: Number(accid), partner: Number(username === 'partner') });
  await show(<SignedIn>{asRoute(SettledInvoicesScreen, params)}</SignedIn>);
  await wait(500);
}

test('an invoice whose VAT is declared leaves those that are pending, before the server has listed them again', async () => {
  server.reply('Finances/list', { rows: [pending, declared] });
  server.reply('Finances/update', { success: true });
  await open('partner', { highlight: 'vat_pending' });
  expect(screen.queryByText('4013')).toBeNull();
  server.reply('Finances/list', { rows: [{ ...pending, dotax: 1 }, declared] });
  // With the new list held back, the row can only go because the page itself takes it out.
  const release = server.hold('Finances/list');
  await press('Actions: 4012', 'Declare: 4012');
  expect(screen.getByText('Mark VAT as declared for invoice 4012?')).toBeTruthy();
  await press('Confirm');
  // Sent as the invoice number and 1, not as the id.
  expect(server.asked('Finances/update').map(({ params }) => params.list)).toEqual(['4012,1']);
  expect(screen.getByText('No invoice for these filters.')).toBeTruthy();
  release();
  await wait(500);
  expect(screen.getByText('No invoice for these filters.')).toBeTruthy();
});

test('a customer who follows a link declares nothing; a failure shows no invoices of another period', async () => {
  server.reply('Finances/list', { rows: [pending] });
  await open('demo');
  expect(screen.getByText('4012')).toBeTruthy();
  // Without the right to declare, the card has no actions at all.
  expect(screen.queryByRole('button', { name: /^Actions/ })).toBeNull();
  server.reply('Finances/list', { success: false });
  fireEvent.press(screen.getByRole('radio', { name: 'Last month' }));
  await wait(500);
  // The old rows belong to another period and must not stay under the newly chosen one.
  expect(screen.queryByText('4012')).toBeNull();
  expect(button('Retry')).toBeTruthy();
});

test('a customer of the second page is looked for until all was read', async () => {
  // Matches only the request for the second page, which begins after 5000 rows.
  const isNext = ({ params }: { params: Record<string, string> }) => params.start === '5000';
  server.reply('Finances/list', { rows: Array.from({ length: 5000 }, (_, at) => ({ ...declared, id: at + 10 })) });
  server.reply(isNext, { rows: [{ ...pending, cmpname: 'Imprimerie du Port' }] });
  const release = server.hold(isNext);
  await open('partner');
  // 5000 times 1192 is 5,960,000; the plus signs say that more may follow.
  expect(screen.getByText(/^5.000\+ invoices · Paid 5.960.000\+\sXAF$/)).toBeTruthy();
  type('Search client or invoice number...', 'imprimerie');
  await wait(500);
  // While a page is still to come, the search can't yet say that there is none.
  expect(screen.queryByText('No invoice for these filters.')).toBeNull();
  release();
  await wait(500);
  expect(screen.getByText(/^1 invoices · Paid 1.192\sXAF$/)).toBeTruthy();
});
