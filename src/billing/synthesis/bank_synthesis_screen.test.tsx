/*
 * Opens the synthesis screen as a signed-in partner against the demo server and checks what it
 * shows and which days it asks for. The clock is fixed, so the days of each preset can be written
 * out. The helpers press a preset and let the fake time run before the last request is read.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { formatDate } from '@/core/time/days';
import { asRoute, press, show, wait } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import { BankSynthesisScreen } from './bank_synthesis_screen';

const server = useDemoServer();
// Months count from 0 here, so this is 11 March 2026.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 2, 11, 10) }));
afterEach(() => jest.useRealTimers());

const CALL = 'BankOperations/synthesis';
const month = { month: 'Feb 2026', credit: 10, debit: 10, net: 0 };
const spent = { count: 2, is_treasury: 0 };

async function open() {
  const { accid } = await server.signIn('partner');
  const SignedIn = signedIn({ accid: Number(accid), partner: 1 });
  await show(<SignedIn>{asRoute(BankSynthesisScreen, { bankid: 54, name: 'Caisse Akwa' })}</SignedIn>);
  await wait(500);
}

const choose = async (name: string) => {
  fireEvent.press(screen.getByRole('radio', { name }));
  await wait(500);
};

/**
 * The days of the latest request, or two undefined values if there was none.
 */
const asked = () => {
  const { date1, date2 } = server.asked(CALL).at(-1)?.params ?? {};
  return [date1, date2];
};

test('sets real expenses apart from money that only changed places', async () => {
  server.reply(CALL, {
    total_credit: 500,
    total_debit: 400,
    treasury_out: 100,
    real_expense: 300,
    net: -100,
    closing_balance: 900,
    by_month: [month],
    by_category: [
      { ...spent, category: 'Carburant', debit: 200 },
      { ...spent, category: 'Versements bancaires', debit: 100, is_treasury: 1 },
    ],
  });
  await open();
  // 200 of the 300 of real expenses is 66.7 %, rounded to 67.
  expect(screen.getByText('2 ops · 67%')).toBeTruthy();
  // Treasury has no share, so its line ends after the count.
  expect(screen.getByText('2 ops')).toBeTruthy();
  expect(screen.getByText(/900.FCFA/)).toBeTruthy();
  // The reply has a single month, and the chart needs two.
  expect(screen.queryByText('Monthly evolution')).toBeNull();
});

test('each period is asked for with its days, and none shows the figures of another', async () => {
  await open();
  expect(asked()).toEqual(['2026-01-01', '2026-03-11']);
  await choose('Month');
  expect(asked()).toEqual(['2026-03-01', '2026-03-11']);
  server.reply(CALL, { success: false });
  await choose('All');
  // Without a preset both days are sent as empty strings.
  expect(asked()).toEqual(['', '']);
  expect(screen.getByText('No data')).toBeTruthy();
  await press('Start date: —');
  // With no first day chosen, the picker opens on the current day.
  expect(formatDate(dateTimePicker.asked!.value)).toBe('2026-03-11');
  dateTimePicker.choose(new Date(2026, 1, 3));
  await wait(500);
  // Choosing one day leaves the other as it was, here still empty.
  expect(asked()).toEqual(['2026-02-03', '']);
  server.offline = true;
  await choose('Year');
  await wait(3000);
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
});
