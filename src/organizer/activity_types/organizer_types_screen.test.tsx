/*
 * Drives the screen of activity types by its labels and buttons and looks at what reaches the demo
 * server. One test types amounts and checks what is sent, if anything; the other checks that the
 * types are still listed after two deletions that fail.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import { OrganizerTypesScreen } from './organizer_types_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open() {
  await server.signIn();
  await show(<OrganizerTypesScreen />);
  await wait(500);
}

test('an amount is stored as it was meant, or not at all', async () => {
  await open();
  // A comma groups thousands here, and an emptied field is stored as 0.
  for (const [typed, stored] of [
    ['12 500', '12500'],
    ['12,500', '12500'],
    ['', '0'],
    ['-5', '-5'],
  ] as const) {
    await press(/^Installation/);
    type('Amount', typed);
    await press('Save');
    expect(server.asked('ActivitiesTypes/update').at(-1)?.params).toMatchObject({
      id: '1',
      typename: 'Installation',
      category: '2',
      amount: stored,
    });
  }
  const before = server.requests.length;
  for (const typed of ['12.5', 'abc']) {
    await press(/^Quotation/);
    type('Amount', typed);
    // Save brings a message, which OK closes. Leaving then has to be confirmed, because the draft
    // has changed.
    await press('Save', 'OK', 'Back', 'Leave');
  }
  expect(server.requests.length).toBe(before);
});

test('a type that is in use stays, and a refused deletion removes nothing', async () => {
  await open();
  await press('Delete: Installation', 'Delete');
  expect(screen.getByText('Type is still in use')).toBeTruthy();
  await press('OK');
  // Here the server refuses outright, whereas the type above was kept because it is in use.
  server.reply('ActivitiesTypes/delete', '_NO_RIGHT_');
  await press('Delete: Trade fair', 'Delete');
  expect(screen.getByText('Permission denied')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Installation')).toBeTruthy();
  expect(screen.getByText('Trade fair')).toBeTruthy();
});
