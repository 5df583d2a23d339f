/*
 * Runs the taxes tab against a demo server with faked time, and checks sums, requests and what the
 * device keeps. Each test of the tab sets its replies, opens the tab through a small page, and
 * then looks at button labels, at the requests counted or at the finances cache. The first test
 * calls the sums directly, without a screen.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { emitBilling } from '@/core/billing/changes';
import { readFinancesCache } from '@/core/billing/invoice_caches';
import { signedIn, useDemoServer } from '@/core/testing';
import { Button } from '@/kit';
import { asRoute, button, fakeNavigation, press, show, wait } from '@/kit/testing';

import { readFinance } from '../api/finances';
import { netReceived, sumTaxes } from './figures';
import { TaxesTab } from './taxes_tab';

const server = useDemoServer();
// The tests step over the pause before a request and over midnight, and setSystemTime works only
// with faked timers.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const LIST = 'Finances/list';
/**
 * 118,000 is 100,000 with 18% VAT. As dotax is 0, its 18,000 of VAT are still pending; 8,000 were
 * kept back.
 */
const paid = { id: 1, ht_full: 100_000, vat: 0.18, dotax: 0, payments: 118_000, mode: 3, tva_ret: 8_000 };

const page = fakeNavigation();

/** As the overview does: the tab comes and goes within its page. */
function Overview() {
  const [isOpen, setOpen] = useState(false);
  return (
    <page.Provider>{isOpen ? <TaxesTab /> : <Button title="Taxes" onPress={() => setOpen(true)} />}</page.Provider>
  );
}

/**
 * The tab mounts only with the last press, so replies and holds for its first reading must be set
 * before this is called.
 */
async function open() {
  const { accid } = await server.signIn('partner');
  const SignedIn = signedIn({ accid: Number(accid), partner: 1 });
  await show(<SignedIn>{asRoute(Overview)}</SignedIn>);
  await wait(500);
  await press('Taxes');
}

test('adds up what was paid and kept back, and the VAT that is still to be declared', () => {
  const rows = [
    paid,
    { ...paid, dotax: 1, mode: '1', payments: 0, is_ret: 500 },
    { ...paid, vat: 0, mode: 9, payments: 10 },
    { ...paid, mode: 1, payments: 1000 },
  ].map(readFinance);
  const taxes = sumTaxes(rows);
  // Rows one and four have VAT to declare, 2 × 18,000. Mode 3 gets 118,000 − 8,000 and mode 1 gets
  // 1,000 − 8,000; neither the row without a payment nor the one with mode 9 shows in netByMethod.
  expect(taxes).toMatchObject({ invoices: 4, vatPending: 36_000, netByMethod: [-7000, 0, 110_000, 0, 0] });
  // All payments, 118,000 + 10 + 1,000, less the IS kept back once and the VAT of 8,000 kept back
  // four times.
  expect(netReceived(taxes)).toBe(119_010 - 500 - 32_000);
});

test('one request for an opening and for several presses; no figure of other choices shows', async () => {
  server.reply(LIST, { rows: [paid] });
  await open();
  expect(server.asked(LIST)).toHaveLength(1);
  expect(button('VAT pending: 18K XAF')).toBeTruthy();

  server.reply(LIST, { rows: [] });
  const release = server.hold(LIST);
  // Both presses fall within the 250 ms that useTaxes waits for the choices to rest, so they cost
  // one request, the second in all.
  fireEvent.press(screen.getByRole('radio', { name: 'Declared' }));
  await press('Reset');
  // With the reply held back, a dash must show and not the 18K from before.
  expect(button('VAT pending: — XAF')).toBeTruthy();
  release();
  await wait(500);
  expect(button('VAT pending: 0 XAF')).toBeTruthy();
  // The cache holds the sums as a single row, so a period without invoices is kept too, with a
  // count of 0.
  expect((await readFinancesCache())?.rows).toMatchObject([{ invoices: 0 }]);
  expect(server.asked(LIST)).toHaveLength(2);
});

test('after a reset the period goes on with the calendar', async () => {
  jest.setSystemTime(new Date(2027, 0, 31, 23, 50));
  await open();
  await press('Reset');
  // Eleven minutes from 23:50 lead to 00:01 on 1 February. The period then starts anew and ends
  // with that same day.
  await wait(11 * 60_000);
  // The device has been emptied since the last test, so that its choice of invoices goes with the first change.
  const asked = new Set(server.asked(LIST).map(({ params }) => `${params.date1} ${params.date2}`));
  expect([...asked]).toEqual(['2027-01-01 2027-01-31', '2027-02-01 2027-02-01']);
});

test('a failure is told, and never reads as no taxes', async () => {
  server.reply(LIST, { success: false, msg: 'Closed' });
  await open();
  expect(button('VAT pending: — XAF')).toBeTruthy();
  server.reply(LIST, { rows: [paid] });
  await press('Retry');
  expect(button('VAT pending: 18K XAF')).toBeTruthy();
  expect(screen.queryByText('Closed')).toBeNull();
});

test('what changes on the screens above it is read once, when the user is back', async () => {
  await open();
  await act(async () => page.setFocused(false));
  for (const topic of ['invoice', 'payment'] as const) {
    emitBilling(topic);
    await wait(500);
  }
  // Each topic had 500 ms to set off a reading, but an unfocused page puts it off. Back in focus,
  // one request makes up for both.
  expect(server.asked(LIST)).toHaveLength(1);
  await act(async () => page.setFocused(true));
  await wait(500);
  expect(server.asked(LIST)).toHaveLength(2);
});

test('a long period counts up; the device keeps the whole alone, and shows that until all has been read again', async () => {
  // 5000 rows of 1,000 make 5.0M, and the single row of the next page adds another million.
  const rows = Array.from({ length: 5000 }, (_, at) => ({ id: at + 1, tva_recue: '1000' }));
  const isNext = ({ params }: { params: Record<string, string> }) => params.start === '5000';
  server.reply(LIST, { rows });
  server.reply(isNext, { rows: [{ id: 5001, tva_recue: 1_000_000 }] });
  const release = server.hold(isNext);
  await open();
  expect(button('VAT received: 5.0M+ XAF')).toBeTruthy();
  expect(await readFinancesCache()).toBeUndefined();
  release();
  await wait(500);
  expect(button('VAT received: 6.0M XAF')).toBeTruthy();

  // The second page hangs again. "Declared" has nothing kept and counts up from its first page,
  // while "All" shows the 6.0M kept from its complete reading.
  server.hold(isNext);
  for (const [choice, shown] of [
    ['Declared', '5.0M+'],
    ['All', '6.0M'],
  ]) {
    fireEvent.press(screen.getByRole('radio', { name: choice }));
    await wait(500);
    expect(button(`VAT received: ${shown} XAF`)).toBeTruthy();
  }
  expect(screen.getByText(/refreshing…$/)).toBeTruthy();
});

test('what arrives for a former account is not kept', async () => {
  const release = server.hold(LIST);
  await open();
  await server.signIn('demo');
  release();
  await wait(500);
  // The late reply is neither written to the cache nor followed by a second request.
  expect(server.asked(LIST)).toHaveLength(1);
  expect(await readFinancesCache()).toBeUndefined();
});
