import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { movementsOf } from '../../../demo_server/answers/banking/movements';
import type { DemoRequest } from '../../../demo_server/types';
import { BankOperationsScreen } from './bank_operations_screen';
import { findOperations, sumOperations } from './ledger';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers({ now: new Date(2027, 0, 5, 10) }));
afterEach(() => jest.useRealTimers());

const row = (id: number, fields: object) => ({
  id,
  trans_date: '2027-01-04',
  value_date: null,
  check_label: null,
  description: null,
  credit: 0,
  debit: 0,
  balance: 100 * id,
  ...fields,
});
const ROWS = [
  row(9, { check_label: 'Papeterie', debit: '1234.6', value_date: '2027-01-06' }),
  row(8, { description: 'LOYER de janvier', credit: 50, debit: 7 }),
  row(7, { check_label: 'Loyer', credit: 20, balance: null }),
];

async function open({ user = 'partner', editable = false, rows = ROWS as object[] | null } = {}) {
  const { accid, subid, partner } = await server.signIn(user);
  if (rows) server.reply('BankOperations/list', { rows });
  const SignedIn = signedIn({ accid, subid, partner });
  await show(<SignedIn>{asRoute(BankOperationsScreen, { bankid: 51, name: 'Banque du Wouri', editable })}</SignedIn>);
  await wait(500);
}

/** The ledger can't be read any more once so many of those were asked for, until it is mended. */
function breakLedgerAfter(call: string, times = 1) {
  let isBroken = true;
  const isRead = ({ params: { plug, task = '' } }: DemoRequest) =>
    plug === 'BankOperations' && ['list', 'summary'].includes(task);
  server.reply((request) => isBroken && isRead(request) && server.asked(call).length >= times, 'Server error', 500);
  return () => (isBroken = false);
}

test('what is found is added up; its balance is that after the first one', async () => {
  await open();
  expect(server.asked('BankOperations/list')[0]?.params).toMatchObject({ date1: '2027-01-01', date2: '2027-01-05' });
  expect(screen.getByLabelText(/^Debits: 1\D?241[.,]60$/)).toBeTruthy();
  expect(server.asked('BankOperations/synthesis')).toEqual([]);
  type('Search label or description...', ' loyer ');
  fireEvent.press(screen.getByRole('radio', { name: 'Credits' }));
  await wait(100);
  expect(['Credits: 70', 'Debits: 7', 'Balance: 800'].map((name) => screen.getByLabelText(name))).toHaveLength(3);

  const operations = [{ credit: 0, debit: 5, balance: null, check_label: 'a', description: '' }] as never[];
  expect(sumOperations(operations, 300).balance).toBe(300);
  expect(findOperations(operations, 'credit', '')).toEqual([]);
});

test('a long ledger is summed up by the server, and read to its end only for a search', async () => {
  const rows = Array.from({ length: 600 }, (_, at) =>
    row(600 - at, { credit: 1, check_label: at < 599 ? '' : 'Loyer' }),
  );
  const isRest = ({ params }: DemoRequest) => params.plug === 'BankOperations' && Number(params.start) > 0;
  server.reply('BankOperations/list', { rows: rows.slice(0, 500) });
  server.reply(isRest, { rows: rows.slice(500) });
  server.reply('BankOperations/synthesis', { count: '600', total_credit: '600', total_debit: null });
  const release = server.hold(isRest);
  await open({ rows: null });
  expect(screen.getByLabelText('Credits: 600')).toBeTruthy();
  // Read again later, from a server that is disturbed.
  server.reply('BankOperations/synthesis', '');
  await wait(10 * 60_000);
  expect(screen.getByLabelText('Credits: 600')).toBeTruthy();
  expect(server.asked(isRest)).toEqual([]);
  type('Search label or description...', 'loyer');
  await wait(100);
  expect(screen.getByLabelText('Credits: 0+')).toBeTruthy();
  expect(screen.queryByText('No operation.')).toBeNull();
  release();
  await wait(100);
  expect(screen.getByLabelText('Credits: 1')).toBeTruthy();
});

test('an operation keeps what its form does not show, and every cent', async () => {
  await open();
  await press(/^Papeterie/);
  expect(screen.getByLabelText('Amount').props.value).toBe('1234,6');
  for (const wrong of ['', '0', '-5', '12abc']) {
    type('Amount', wrong);
    await press('Save');
    expect([wrong, screen.queryByText('Invalid amount.') !== null]).toEqual([wrong, true]);
    await press('OK');
  }
  expect(server.asked('BankOperations/update')).toEqual([]);

  type('Amount', '15.000');
  server.reply('BankOperations/update', { success: false, msg: 'The month is closed.' });
  await press('Save');
  expect(screen.getByText('The month is closed.')).toBeTruthy();
  server.reply('BankOperations/update', { success: true });
  breakLedgerAfter('BankOperations/update', 2);
  await press('OK', 'Save');
  expect(server.asked('BankOperations/update')[1]?.params).toMatchObject({
    id: '9',
    bankid: '51',
    trans_date: '2027-01-04',
    value_date: '2027-01-06',
    check_label: 'Papeterie',
    debit: '15000',
    credit: '0',
  });
  // What the balances are now only the server knows, and the record as it was must not be opened again.
  await wait(10_000);
  expect(screen.getByLabelText('Balance: —')).toBeTruthy();
  await press(/^Papeterie/);
  expect(screen.getByLabelText('Amount').props.value).toBe('15000');
});

test('the balance before a new operation does not pass for that after it', async () => {
  await open();
  await press('Add');
  type('Amount', '500');
  server.reply('BankOperations/new', { success: true });
  breakLedgerAfter('BankOperations/new');
  await press('Save');
  await wait(10_000);
  expect(screen.getByLabelText('Balance: —')).toBeTruthy();
});

/** The demonstration's own ledger, in which today stands outside of what shows. */
async function openLastYear() {
  jest.useFakeTimers();
  const shown = movementsOf(server.demo.world).findLast(
    ({ from, at }) => from === 51 && new Date(at).getFullYear() < new Date().getFullYear(),
  )!;
  shown.label = 'Péage';
  await open({ rows: null });
  fireEvent.press(screen.getByRole('radio', { name: 'Last year' }));
  await wait(500);
  return shown;
}

test('a remark leaves the amount as a colleague has corrected it, on whatever day', async () => {
  const movement = await openLastYear();
  type('Search label or description...', 'péage');
  await wait(100);
  await press(/^Péage/);
  Object.assign(movement, { amount: 185_000, at: new Date(2020, 2, 1).getTime() });
  type('Description', 'Corrected');
  await press('Save');
  expect(movement).toMatchObject({ amount: 185_000, description: 'Corrected', at: new Date(2020, 2, 1).getTime() });
});

test('a corrected amount leaves the side that a colleague has put it on, and a lost answer does not matter', async () => {
  const movement = await openLastYear();
  type('Search label or description...', 'péage');
  await wait(100);
  await press(/^Péage/);
  Object.assign(movement, { from: 0, to: 51 });
  type('Amount', '4 146 000');
  server.demo.faults.calls['BankOperations/update'] = 'losing';
  await press('Save');
  await wait(10_000);
  expect(screen.queryByText(/may have been/)).toBeNull();
  expect(screen.queryByLabelText('Amount')).toBeNull();
  expect(movement).toMatchObject({ from: 0, to: 51, amount: 4_146_000 });
});

test('an operation whose answer is lost is booked once, and a second like it only knowingly', async () => {
  await openLastYear();
  const fill = async () => {
    await press('Add');
    type('Amount', '512');
  };
  const booked = () => movementsOf(server.demo.world).filter(({ amount }) => amount === 512).length;
  await fill();
  server.demo.faults.calls['BankOperations/new'] = 'losing';
  const mend = breakLedgerAfter('BankOperations/new');
  await press('Save');
  await wait(10_000);
  expect(screen.getByText(/it may have been saved/)).toBeTruthy();
  mend();
  server.demo.faults.calls = {};

  // Whoever closes the form types the same into the next.
  await press('OK', 'Back', 'Leave');
  await fill();
  await press('Save');
  expect(screen.getByText('The record already exists')).toBeTruthy();
  await press('Cancel');
  expect(booked()).toBe(1);
  await press('Save', 'Add');
  expect(booked()).toBe(2);
});

test.each([
  ['partner', false, true],
  ['comptable', false, false],
  ['comptable', true, true],
])('%s, in a bank that is open to sub-users: %s, may write: %s', async (user, editable, may) => {
  await open({ user, editable });
  expect(screen.queryByRole('button', { name: 'Add' }) !== null).toBe(may);
  expect(screen.queryByRole('button', { name: /^Actions: Papeterie/ }) !== null).toBe(may);
  if (may) expect(button(/^Papeterie/)).toBeTruthy();
});
