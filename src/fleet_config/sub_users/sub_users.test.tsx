import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { SubUsersScreen } from './sub_users_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open() {
  await server.signIn();
  await show(<SubUsersScreen />);
  await wait(500);
}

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
