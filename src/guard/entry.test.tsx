/*
 * Checks which tabs MainTabsSwitch draws as guardStatus changes. The tests write to that store
 * directly and move a fake clock, so neither a server's answer nor five real seconds are needed.
 */
import { act, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { show } from '@/kit/testing';

import { MainTabsSwitch } from './entry';
import { guardStatus, type GuardStatus } from './status';

jest.mock('./tabs', () => {
  const { createElement } = jest.requireActual<typeof import('react')>('react');
  return { GuardTabNavigator: () => createElement('Text', null, 'Guard tabs') };
});

const FleetTabs = () => <Text>Fleet tabs</Text>;
const turn = (status: GuardStatus) => act(async () => guardStatus.set(status));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the fleet waits five seconds for the answer whether the account is a guard, and gives way to a late one', async () => {
  await show(<MainTabsSwitch FleetTabs={FleetTabs} />);
  // Nobody was asked yet: the time does not run.
  await act(async () => jest.advanceTimersByTime(6000));
  await turn('checking');
  await act(async () => jest.advanceTimersByTime(4900));
  expect(screen.queryByText('Fleet tabs')).toBeNull();
  await act(async () => jest.advanceTimersByTime(200));
  expect(screen.getByText('Fleet tabs')).toBeTruthy();
  await turn('guard');
  expect(await screen.findByText('Guard tabs')).toBeTruthy();
  // The wait has run out once in this mounted switch and stays over, so a new check shows the
  // fleet at once and no spinner.
  await turn('checking');
  expect(screen.getByText('Fleet tabs')).toBeTruthy();
});

test('who is no guard keeps the fleet while the server is asked about the next account', async () => {
  // Set before the first drawing, so that the switch remembers the fleet from the start. The test
  // moves no time forward itself: the fleet doesn't depend on the wait here.
  guardStatus.set('not_guard');
  await show(<MainTabsSwitch FleetTabs={FleetTabs} />);
  await turn('checking');
  expect(screen.getByText('Fleet tabs')).toBeTruthy();
});
