import { fireEvent, screen } from '@testing-library/react-native';

import { customerDisplayName, listCustomers } from '@/billing/api/customers';
import { clearAllCaches } from '@/core/state/caches';
import { useDemoServer } from '@/core/testing';
import { fmtAmount } from '@/kit';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { ALL, readAccounts } from './account_lists';
import { MonitoringAccountsScreen } from './monitoring_accounts_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(async () => {
  jest.useRealTimers();
  await clearAllCaches();
});

const rows = [
  { id: 112, acctype: 1, cmpname: 'Garage Nord', country: 'Cameroun', vehicles: 9, online: 7, disabled: 2 },
  { id: 3, acctype: 0, name: 'Awa Sow', country: 'Sénégal', vehicles: '1', online: 1 },
];

const FIRST = { start: 0, limit: 1024, page: 1 };

async function open(user = 'admin') {
  await server.signIn(user);
  await show(asRoute(MonitoringAccountsScreen));
  await wait(500);
}

test('a list is read once in a run, and again for whoever asks for it', async () => {
  server.reply('Customers/list', { rows, totalCount: 2 });
  await open();
  const asked = server.asked('Customers/list');
  expect(asked[0]?.params).toMatchObject({ socket: '1', partner: '-1', limit: '1024' });
  expect((await readAccounts(ALL, FIRST)).rows).toHaveLength(2);
  expect(server.asked('Customers/list')).toHaveLength(asked.length);
  await press('Refresh');
  expect(server.asked('Customers/list')).toHaveLength(asked.length + 1);
});

test('what the former account was told is not kept for the next one', async () => {
  server.reply('Customers/list', { rows, totalCount: 2 });
  await server.signIn('admin');
  const release = server.hold('Customers/list');
  const asked = readAccounts(ALL, FIRST);
  await wait(0);
  await server.signIn('partner');
  release();
  await asked;
  const before = server.asked('Customers/list').length;
  await readAccounts(ALL, FIRST);
  expect(server.asked('Customers/list')).toHaveLength(before + 1);
});

test.each([
  ['12', 'Garage Nord'],
  ['sénég', 'Awa Sow'],
  ['GARAGE', 'Garage Nord'],
])('the search for "%s" finds %s', async (typed, found) => {
  server.reply('Customers/list', { rows, totalCount: 2 });
  await open();
  type('Search customer', typed);
  await wait(0);
  expect(screen.getAllByText(/^(Garage Nord|Awa Sow)$/).map(({ props }) => props.children)).toEqual([found]);
});

test('the operator narrows the list to one partner, nobody else can', async () => {
  server.reply('Customers/list', { rows, totalCount: 2 });
  server.reply('Customers/partners', { rows: [{ id: 1, name: 'Ours' }, { id: 50, name: 'Levant' }, { id: 51 }] });
  await open();
  await press('Filter by partner account');
  expect(screen.getAllByRole('radio').map(({ props }) => props.accessibilityLabel)).toEqual([
    'All accounts',
    '★ Ours',
    'Levant',
    '51',
  ]);
  fireEvent.press(screen.getByRole('radio', { name: 'Levant' }));
  await wait(500);
  expect(server.asked('Customers/list').at(-1)?.params.partner).toBe('50');
  screen.unmount();

  await open('partner');
  expect(screen.queryByRole('button', { name: 'Filter by partner account' })).toBeNull();
});

test('thousands of accounts are all counted, and the last one is found', async () => {
  await open();
  await wait(2000);
  const { rows: all } = await listCustomers({ socket: 1, limit: 10_000 });
  const vehicles = all.reduce((total, one) => total + (one.vehicles ?? 0), 0);
  for (const name of [`accounts: ${fmtAmount(all.length)}`, `Vehicles: ${fmtAmount(vehicles)}`])
    expect(screen.getByRole('group', { name })).toBeTruthy();
  type('Search customer', String(all.at(-1)!.id));
  await wait(0);
  expect(screen.getByText(customerDisplayName(all.at(-1)!))).toBeTruthy();
});
