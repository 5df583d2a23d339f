import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { addDays, formatDate } from '@/core/time/days';
import { VehicleProvider } from '@/fleet/shared/vehicle_provider';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listSubUsers, updateSubUser } from '../api/sub_users';
import { SubUsersScreen } from './sub_users_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open() {
  await server.signIn();
  await show(
    <VehicleProvider>
      <SubUsersScreen />
    </VehicleProvider>,
  );
  await wait(500);
}

test('list and form say which vehicles a login sees', async () => {
  await open();
  expect(screen.getByText(/^p.njoya • Standard • Trucks/)).toBeTruthy();
  await press(/Chantal Mbarga/);
  expect(screen.getByText('Whole fleet')).toBeTruthy();
});

test('a login whose last day has passed does not look active', async () => {
  const until = (days: number) => ({ active: 1, is_expire: '1', expire: formatDate(addDays(new Date(), days)) });
  server.reply(({ params }: DemoRequest) => params.frm === 'SubUsers', {
    rows: [
      { id: 1, fullname: 'Gone', ...until(-1) },
      { id: 2, fullname: 'Last day', ...until(0) },
      { id: 3, fullname: 'Unlimited', ...until(-1), is_expire: '0' },
    ],
  });
  await open();
  expect(screen.getAllByText('Expired')).toHaveLength(1);
});

test('the answer to the last text that was searched stays, whichever comes last', async () => {
  await open();
  const release = server.hold(({ params }: DemoRequest) => params.query === 'pierre');
  type('Search...', 'pierre');
  await wait(500);
  type('Search...', 'chantal');
  await wait(500);
  release();
  await wait(500);
  expect(screen.getByText('Chantal Mbarga')).toBeTruthy();
  expect(screen.queryByText('Pierre Njoya')).toBeNull();
});

test('a corrected phone number gives back no rights, though the search no longer finds her', async () => {
  await open();
  type('Search...', 'pierre');
  await wait(500);
  await press(/Pierre Njoya/);
  const pierre = async () => (await listSubUsers()).find(({ user }) => user === 'p.njoya')!;
  const before = await pierre();
  const now = { ...before, fullname: 'P. Njoya', level: 0, active: false };
  await updateSubUser(before, now);
  type('Phone', '+237 1');
  await press('Save');
  expect(await pierre()).toEqual({ ...now, phoneno: '+237 1' });
});

test('a new password that never arrived is not taken for stored', async () => {
  await open();
  await press(/Pierre Njoya/);
  type('New password (optional)', 'secret');
  server.demo.faults.calls['SubUsers/update'] = 'dropping';
  await press('Save');
  await wait(3000);
  expect(screen.getByText(/The server did not answer/)).toBeTruthy();
});

test('a new password is sent once and kept nowhere; without one the old one stays', async () => {
  await open();
  const sent = () => server.asked(({ params }) => params.task === 'update').at(-1)?.params;
  await press(/Pierre Njoya/);
  type('New password (optional)', 'ab');
  await press('Save');
  expect(sent()).toMatchObject({ user: 'p.njoya', xkey: 'ab' });
  await press(/Pierre Njoya/);
  expect(screen.getByLabelText('New password (optional)')).toHaveDisplayValue('');
  type('Phone', ' +237 1 ');
  await press('Save');
  expect(sent()).toMatchObject({ phoneno: '+237 1', xkey: '' });
});
