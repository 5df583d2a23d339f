import { act, screen, within } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';

import { navigate, navigationRef } from '../navigation';
import { settle, show } from '../testing';
import { AppNavigator } from './app_navigator';

const server = useDemoServer();

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const tabs = () => screen.getAllByRole('tab').map((tab) => within(tab).getAllByText(/^[A-Z]/)[0]?.props.children);

async function pass(milliseconds: number) {
  act(() => jest.advanceTimersByTime(milliseconds));
  await settle();
}

test('nobody is signed in: the sign-in page, and screens of users stay shut', async () => {
  await show(<AppNavigator />);
  expect(screen.getByText('Sign in')).toBeTruthy();
  navigate('Calendar');
  await settle();
  expect(screen.getByText('Sign in')).toBeTruthy();
});

test('an account without vehicles sees the public tabs with its alerts, and is asked for its phone number', async () => {
  await server.signIn('public');
  server.reply('GetAlertsInfos', { rows: [{ total: 90 }, { total: '60' }, { name: 'no total' }] });
  await show(<AppNavigator />);
  await settle();
  expect(tabs()).toEqual(['Home', 'Drive', 'Alerts', 'More']);
  expect(screen.getByRole('tab', { name: 'Alerts (150)' })).toBeTruthy();
  expect(screen.queryAllByText('99+', { includeHiddenElements: true })).not.toHaveLength(0);
  await pass(700);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Home');
  await pass(200);
  expect(navigationRef.getCurrentRoute()?.name).toBe('PhoneVerification');
});

test('an account with vehicles sees the tabs of a fleet', async () => {
  await server.signIn('demo');
  await show(<AppNavigator />);
  await settle();
  expect(tabs()).toEqual(['Home', 'Map', 'Vehicles', 'Drive', 'More']);
});
