import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, show, type, wait } from '@/kit/testing';

import { CustomersManagerScreen } from './customers_manager_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const asked = () => server.asked('Customers/list').map(({ params }) => params);

async function open() {
  await server.signIn('partner');
  await show(asRoute(CustomersManagerScreen));
  await wait(500);
}

async function choose(name: string) {
  fireEvent.press(screen.getByRole('radio', { name }));
  await wait(0);
}

const rowOf = (id: number, balance: unknown, more = {}) => ({ id, name: `Client ${id}`, balance, active: 1, ...more });

test('debtors come as one page, without those who owe nothing', async () => {
  const rows = [rowOf(1, '900'), rowOf(2, 11), rowOf(3, 0, { tovalid: 2 }), rowOf(4, '0'), rowOf(5, -2500)];
  server.reply('Customers/list', { rows, totalCount: 1104 });
  await open();
  expect(screen.getByText(/^1.104 accounts$/)).toBeTruthy();
  await choose('Debtors');
  expect(asked().at(-1)).toMatchObject({ start: '0', limit: '200', sort: 'balance', dir: 'DESC', active: '1' });
  expect(screen.getByText('3 accounts')).toBeTruthy();
  expect(screen.getByText('2 to validate · 911 to collect')).toBeTruthy();
  expect(screen.queryByText(/Client [45]/)).toBeNull();
  const before = asked().length;
  await choose('Debtors');
  expect(asked()).toHaveLength(before + 1);
  expect(asked().at(-1)).toMatchObject({ limit: '50', sort: 'cmpname', dir: 'ASC' });
});

test('the search asks once the typing pauses, and keeps the other choices', async () => {
  await open();
  await choose('Corporate');
  await choose('Disabled');
  const before = asked().length;
  type('Search customer...', 'g');
  await wait(250);
  type('Search customer...', 'ga ');
  await wait(250);
  expect(asked()).toHaveLength(before);
  await wait(100);
  expect(asked()).toHaveLength(before + 1);
  expect(asked().at(-1)).toMatchObject({ query: 'ga', acctype: '1', active: '0' });
});
