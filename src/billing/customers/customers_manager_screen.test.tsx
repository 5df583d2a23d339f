import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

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

test('debtors end with the last who owes something, without those who owe nothing', async () => {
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

test('debtors go on as long as the last one read still owes something', async () => {
  const page = (from: number, count: number) => Array.from({ length: count }, (_, at) => rowOf(from + at, 900 - at));
  server.reply('Customers/list', { rows: page(1, 200), totalCount: 1104 });
  await open();
  await choose('Debtors');
  expect(screen.getByText('200+ accounts')).toBeTruthy();
  server.reply(({ params }) => params.start === '200', { rows: [...page(201, 3), rowOf(204, 0)], totalCount: 1104 });
  await press(/^Load more/);
  expect(screen.getByText('203 accounts')).toBeTruthy();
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
