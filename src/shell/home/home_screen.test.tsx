import { act, fireEvent, screen } from '@testing-library/react-native';
import { useEffect } from 'react';

import { useAuth, type Session } from '@/core/session/session';
import { useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';

import { AppNavigator } from '../navigator/app_navigator';

const server = useDemoServer();
let session: Session;

function Watch() {
  const auth = useAuth();
  useEffect(() => {
    session = auth;
  });
  return null;
}

const open = () =>
  show(
    <>
      <Watch />
      <AppNavigator />
    </>,
  );

async function pass(milliseconds: number) {
  act(() => jest.advanceTimersByTime(milliseconds));
  await settle();
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('after a switch nothing of the former account shows, not even what comes late', async () => {
  await server.signIn('partner');
  server.reply('TaxiHomeFeed', {
    success: true,
    user_first_name: 'Ann',
    active_ride: { status_label: 'Ann is driven' },
  });
  await open();
  await settle();
  expect(screen.getByText('Ann')).toBeTruthy();
  expect(screen.getByText('Ann is driven')).toBeTruthy();

  // Asked for as the partner, answered when the client is on screen.
  const release = server.hold('TaxiHomeFeed');
  fireEvent.press(screen.getByRole('tab', { name: 'More' }));
  fireEvent.press(screen.getByRole('tab', { name: 'Home' }));
  await settle();
  server.reply('TaxiHomeFeed', { success: false });
  await act(() => session.switchAccount(1003, 'Bakery'));
  await settle();
  release();
  await settle();
  expect(screen.queryByText('Ann')).toBeNull();
  expect(screen.queryByText('Ann is driven')).toBeNull();
  expect(screen.getByText('Hello,')).toBeTruthy();
});

test('the mode switch changes cards and tabs together, and a card opens its tab at once', async () => {
  await server.signIn('demo');
  await open();
  await pass(1000);
  expect(screen.getByRole('button', { name: 'My fleet (60)' })).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Switch to public mode' }));
  await pass(1000);
  fireEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await pass(1000);
  expect(screen.getByRole('button', { name: 'Order' })).toBeTruthy();
  expect(screen.getByText('Discover Torvane')).toBeTruthy();
  expect(screen.queryByRole('tab', { name: 'Map' })).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Switch to Pro mode' }));
  await pass(1000);
  fireEvent.press(screen.getByRole('button', { name: 'My fleet (60)' }));
  await settle();
  expect(screen.getByRole('tab', { name: 'Map', selected: true })).toBeTruthy();
});

test('when the feed moves the cards they rest for a moment, but the mode switch takes its press', async () => {
  await server.signIn('demo');
  server.reply('TaxiHomeFeed', { success: true, active_ride: { status_label: 'On the way' } });
  const release = server.hold('TaxiHomeFeed');
  await open();
  await pass(1000);
  await pass(1000);
  release();
  await settle();
  expect(screen.getByText('On the way')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'My fleet (60)' }));
  await settle();
  expect(screen.getByRole('tab', { name: 'Home', selected: true })).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Switch to public mode' }));
  await pass(1000);
  fireEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await pass(1000);
  expect(screen.getByRole('button', { name: 'Switch to Pro mode' })).toBeTruthy();
});
