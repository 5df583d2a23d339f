import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { BankOperationsScreen } from './bank_operations_screen';
import { findOperations, sumOperations } from './ledger';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers({ now: new Date(2027, 0, 5, 10) }));
afterEach(() => jest.useRealTimers());

const row = (id: number, fields: object) => ({
  ...{ id, trans_date: '2027-01-04', value_date: null, check_label: null, description: null },
  ...{ credit: 0, debit: 0, balance: 100 * id, ...fields },
});
const ROWS = [
  row(9, { check_label: 'Papeterie', debit: '1234.6', value_date: '2027-01-06' }),
  row(8, { description: 'LOYER de janvier', credit: 50, debit: 7 }),
  row(7, { check_label: 'Loyer', credit: 20, balance: null }),
];

async function open({ user = 'partner', editable = false, rows = ROWS } = {}) {
  const { accid, subid, partner } = await server.signIn(user);
  server.reply('BankOperations/list', { rows });
  const SignedIn = signedIn({ accid, subid, partner });
  await show(<SignedIn>{asRoute(BankOperationsScreen, { bankid: 51, name: 'Banque du Wouri', editable })}</SignedIn>);
  await wait(500);
}

test('what is found is added up; its balance is that after the first one', async () => {
  await open();
  expect(server.asked('BankOperations/list')[0]?.params).toMatchObject({ date1: '2027-01-01', date2: '2027-01-05' });
  expect(screen.getByLabelText(/^Debits: 1\D?242$/)).toBeTruthy();
  type('Search label or description...', ' loyer ');
  fireEvent.press(screen.getByRole('radio', { name: 'Credits' }));
  await wait(100);
  expect(['Credits: 70', 'Debits: 7', 'Balance: 800'].map((name) => screen.getByLabelText(name))).toHaveLength(3);

  const operations = [{ credit: 0, debit: 5, balance: null, check_label: 'a', description: '' }] as never[];
  expect(sumOperations(operations, 300).balance).toBe(300);
  expect(findOperations(operations, 'credit', '')).toEqual([]);
});

test('of a longer period than can be read the sums are the least that it comes to', async () => {
  await open({ rows: Array.from({ length: 500 }, (_, at) => row(at, { credit: 1 })) });
  expect(screen.getByLabelText('Credits: 500+')).toBeTruthy();
});

test('an operation keeps what its form does not show, and every cent', async () => {
  await open();
  await press(/^Papeterie/);
  expect(screen.getByLabelText('Amount').props.value).toBe('1234.6');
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
  server.reply('BankOperations/list', 'Server error', 500);
  await press('OK', 'Save');
  expect(server.asked('BankOperations/update')[1]?.params).toMatchObject({
    ...{ id: '9', bankid: '51', trans_date: '2027-01-04', value_date: '2027-01-06', check_label: 'Papeterie' },
    ...{ debit: '15000', credit: '0' },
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
  server.reply('BankOperations/list', 'Server error', 500);
  await press('Save');
  await wait(10_000);
  expect(screen.getByLabelText('Balance: —')).toBeTruthy();
});

test('an operation whose answer is lost is not sent again by itself, and the user is told to look', async () => {
  await open();
  await press('Add');
  type('Amount', '500');
  server.reply('BankOperations/new', 'Server error', 500);
  const before = server.asked('BankOperations/list').length;
  await press('Save');
  await wait(10_000);
  expect(screen.getByText(/it may have been saved/)).toBeTruthy();
  expect([server.asked('BankOperations/new').length, server.asked('BankOperations/list').length]).toEqual([
    1,
    before + 1,
  ]);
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
