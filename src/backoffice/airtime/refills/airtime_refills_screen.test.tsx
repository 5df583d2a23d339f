import { fireEvent, screen } from '@testing-library/react-native';

import { clearAllCaches } from '@/core/state/caches';
import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../../demo_server/types';
import { AirtimeRefillsScreen } from './airtime_refills_screen';

const server = useDemoServer();
beforeEach(async () => {
  jest.useFakeTimers();
  await clearAllCaches();
});
afterEach(() => jest.useRealTimers());

const listOf =
  (folder: string, customerid?: number) =>
  ({ params }: DemoRequest) =>
    params.folder === folder && params.task === 'list' && (!customerid || params.customerid === String(customerid));

async function open(user = 'partner') {
  await server.signIn(user);
  await show(<AirtimeRefillsScreen />);
  await wait(500);
}

const refill = (id: number, more: object = {}) => ({
  id,
  vindex: id,
  tag: `LT ${id}`,
  amount: '1000.00',
  status: '1',
  smsno: '+2376',
  carrier: 'LAG',
  ...more,
});

/** Two customers, of whom the first by name has fewer refills. */
function twoCustomers() {
  const row = (id: number, name: string, total: number) => ({ id, name, total, amount: 0 });
  server.reply(listOf('customers'), { rows: [row(1, 'Alpha', 1), row(2, 'Beta', 2), row(3, 'Gamma', 2)] });
  server.reply(listOf('vehicles', 1), { rows: [refill(11)] });
  server.reply(listOf('vehicles', 2), { rows: [refill(21), refill(22, { status: 2 }), refill(23, { status: 'x' })] });
}

async function choose(name: RegExp) {
  await press(/^Customer: /);
  fireEvent.press(screen.getByRole('radio', { name }));
  await wait(500);
}

const select = (tag: string) => fireEvent.press(screen.getByRole('checkbox', { name: `Select: ${tag}` }));

test('the customer with the most refills comes first; the figures count them all, whatever shows', async () => {
  twoCustomers();
  await open();
  expect(screen.getByText('Beta · 1')).toBeTruthy();
  expect(screen.getByLabelText('To execute: 1')).toBeTruthy();
  expect(screen.getByLabelText(/^Amount: 2.000$/)).toBeTruthy();
  fireEvent.press(screen.getByRole('radio', { name: 'All (3)' }));
  expect(screen.getByText('Done')).toBeTruthy();
  type('Plate, SIM or carrier...', ' lt 22 ');
  await wait(100);
  expect(screen.queryByText('LT 21')).toBeNull();
  expect(screen.getByLabelText('Failed: 1')).toBeTruthy();
});

test('an answer that comes late never shows one customer’s refills under another’s name', async () => {
  twoCustomers();
  const release = server.hold(listOf('vehicles', 2));
  await open();
  await choose(/^Alpha/);
  release();
  await wait(500);
  expect(screen.getByText('Alpha · 1')).toBeTruthy();
  expect(screen.queryByText('LT 21')).toBeNull();
  select('LT 11');
  await choose(/^Beta/);
  expect(screen.queryByRole('button', { name: /^Record result/ })).toBeNull();
});

test('a result goes with the refills that were selected, and is not offered again before the list has come', async () => {
  twoCustomers();
  await open();
  fireEvent.press(screen.getByRole('radio', { name: 'All (3)' }));
  select('LT 21');
  select('LT 22');
  server.reply('Airtime/commit', { success: false, msg: 'Not today' });
  await press('Record result (2)');
  type('SMS received', ' Crédit OK ');
  await press('Record as succeeded');
  expect(screen.getByText('Not today')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('SMS received').props.value).toBe(' Crédit OK ');
  server.reply('Airtime/commit', '_OK_');
  fireEvent.press(screen.getByRole('switch', { name: 'Succeeded' }));
  await press('Record as failed');
  expect(server.asked('Airtime/commit').at(-1)?.params).toMatchObject({
    selids: '21,22',
    success: 'false',
    msg: '',
    sms: 'Crédit OK',
    doemail: '0',
  });
  expect(screen.queryByText('Record result')).toBeNull();
});

test('what was ticked under another filter is named; a refill that is paid fails only after a question', async () => {
  twoCustomers();
  await open();
  select('LT 21');
  fireEvent.press(screen.getByRole('radio', { name: 'All (3)' }));
  select('LT 23');
  fireEvent.press(screen.getByRole('radio', { name: 'Failed (1)' }));
  await press('Remove');
  expect(screen.getByText(/^Beta 2 refill.* To execute: LT 21 Done: LT 23$/)).toBeTruthy();
  await press('Cancel', 'Record result (2)');
  fireEvent.press(screen.getByRole('switch', { name: 'Succeeded' }));
  await press('Record as failed');
  expect(screen.getByText(/dialled and paid again: LT 23$/)).toBeTruthy();
  await press('Cancel');
  expect(server.asked('Airtime/commit')).toEqual([]);
});

test('only what has left the queue counts as removed, in a queue of any length', async () => {
  await open('admin');
  expect(screen.getByText(/^Large Fleet · \d+$/)).toBeTruthy();
  expect(screen.getByRole('radio', { name: /^All \(\d{3}\)$/ })).toBeTruthy();
  const first = screen.getAllByRole('checkbox')[0]!;
  fireEvent.press(first);
  const name = String(first.props.accessibilityLabel).replace('Select: ', '');
  server.reply('Airtime/delete', { success: false, msg: 'Being dialled' });
  await press('Remove', 'Remove');
  expect(screen.getByText('Being dialled')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText(`Select: ${name}`)).toBeTruthy();
  server.reply('Airtime/delete', { success: true });
  await press('Remove', 'Remove');
  expect(screen.getByText('Nothing was removed.')).toBeTruthy();
});
